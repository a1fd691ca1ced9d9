using MatchThree;

namespace Hedgerow;

/// <summary>Base class of controls that show board elements. Creates their views and handles hits on them.</summary>
public abstract class BattleElementControlBase : BattleControlBase, IBattleElementControl
{
    protected BattleElementControlBase()
    {
        MissionType = BattleHelper.GetPiecesMissionType(ItemType);
        if (IsTiledElement) TiledBlockArray = new Node?[MatchDataPool.TotalNumRows + 1, MatchDataPool.TotalNumColumns + 1];
    }

    /// <summary>The goal that this element counts for.</summary>
    public MissionTypeEnum MissionType { get; }

    /// <summary>Views of the corner tiles, by row and column. Null unless <see cref="IsTiledElement"/>.</summary>
    public Node?[,]? TiledBlockArray { get; }

    public virtual ItemTypeEnum ItemType => ItemType_None;

    /// <summary>Whether neighbouring elements merge into one shape.</summary>
    public virtual bool IsTiledElement => false;

    protected virtual bool IsSetDefaultPos => true;
    protected virtual bool IsSetDefaultParent => true;

    public virtual Node? Create(ItemBase item)
    {
        if (DoCreate(item) is not { } node) return null;
        if (IsSetDefaultParent) node.SetParent(BattleManager.instance.ElementRootObject, keepPlace: false);
        BattleManager.instance.AddElementObject(item.ObjUUID, node);
        if (IsSetDefaultPos) SetDefaultPos(node, item);
        return node;
    }

    public virtual void OnClick(ItemBase item) { }

    /// <summary>Whether this element is a goal of the level.</summary>
    public virtual bool IsMission() => GameDirector.getInstance().getMissionTarget().ContainsKey(MissionType);

    public void SetDefaultPos(Node node, ItemBase item) => node.Position = BattleHelper.GetPos(item.Column, item.Row);

    public void PlayAudio()
    {
        if (BattleHelper.GetPieceAudioName(ItemType) is { } sound) GameManager.instance.Audio.PlayAudio(sound);
    }

    /// <summary>Creates the view of an element. Returns null if it has no view of its own.</summary>
    protected virtual Node? DoCreate(ItemBase item) => null;

    /// <summary>Called when an element of this type is hit.</summary>
    protected virtual void Clear(MsgItemMatch msg) { }

    /// <summary>Receives every message, including hits.</summary>
    protected virtual void OnReceiveOtherMsg(MsgDispatchType msgType, MsgBase msg) { }

    protected virtual void DoGameRestart() { }

    protected override void OnGameRestart()
    {
        if (TiledBlockArray is not null) Array.Clear(TiledBlockArray);
        DoGameRestart();
    }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        if (msgType == Msg_ItemMatch && msg is MsgItemMatch { matchItem: { } item } hit && item.ItemType == ItemType) Clear(hit);
        OnReceiveOtherMsg(msgType, msg);
    }
}
