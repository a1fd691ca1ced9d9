using MatchThree;

namespace Hedgerow;

/// <summary>A crystal whose arrow fills with light. When it is full, it blasts the cells that it points at, and stays on the board.</summary>
public sealed class ElementMagicStoneControl : ElementPictureControlBase
{
    /// <summary>Seconds at which the crystal flickers before a blast, at shorter and shorter intervals.</summary>
    static readonly float[] flickers = [0, 0.1f, 0.18f, 0.25f, 0.31f, 0.36f];

    public override ItemTypeEnum ItemType => ItemType_MagicStone;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    public override void OnClick(ItemBase item) => ViewOf(item)?.Get<BattlePieces>()?.PlayCommonAnimation("Ani_Item_Hit");

    protected override void Clear(MsgItemMatch msg)
    {
        if (((ItemMagicStone)msg.matchItem!).NeedShowMagic) return;
        ShowHit(msg.matchItem);
        Sound("sfx_magicstone_fill");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MagicStoneBombStart) return;
        var blast = (MsgMagicStoneBombStart)msg;
        if (ViewOf(blast.magicStone)?.Get<BattlePieces>() is not { } view) return;
        List<CoordinateInt> cells = [.. blast.willMatchList];
        string name = $"Item_MagicStone_{BattleHelper.NameOf(blast.magicStone.Direction)}_";
        for (int i = 0; i < flickers.Length; i++)
        {
            string picture = name + i % 2;
            After(flickers[i], () => view.LoadPiecesSprite(picture));
        }
        view.PlayCommonAnimation("pieces_shake");
        Battle.PlayNoticeParticle(cells);
        Sound("sfx_magicstone_charge");
        After(Cof_MagicStoneMatchWaitTime, () =>
        {
            view.PlayCommonAnimation("Ani_Item_Hit");
            Sound("sfx_magicstone_blast");
            foreach (CoordinateInt cell in cells) Battle.PlayParticles(BattleHelper.GetPos(cell.column, cell.row), EBattleParticleType.Effect_MagicStone);
        });
    }
}
