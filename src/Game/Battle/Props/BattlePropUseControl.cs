using MatchThree;

namespace Hedgerow;

/// <summary>Uses the props that were taken into the level: extra moves, special pieces, and the goldfish, which doubles all fish.</summary>
public sealed partial class BattlePropUseControl : BattleSingletonControlBase<BattlePropUseControl>
{
    /// <summary>Seconds from the flash on a cell until its new special piece is shown.</summary>
    const float AppearTime = 0.5f;

    static readonly Dictionary<string, int> movesOfProp = new() { ["Prop_10"] = 1, ["Prop_11"] = 2, ["Prop_8"] = 3, ["Prop_9"] = 4, ["Prop_2"] = 5 };

    /// <summary>The special pieces made by each prop. A vertical line piece may also become a horizontal one.</summary>
    static readonly Dictionary<string, PiecesEffectType[]> piecesOfProp = new()
    {
        ["Prop_1"] = [PiecesEffect_Color],
        ["Prop_3"] = [PiecesEffect_Bomb, PiecesEffect_Vertical],
        ["Prop_12"] = [PiecesEffect_Bomb], ["Prop_13"] = [PiecesEffect_Vertical],
        ["Prop_16"] = [PiecesEffect_Fish, PiecesEffect_Bomb], ["Prop_17"] = [PiecesEffect_Fish, PiecesEffect_Vertical],
        ["Prop_18"] = [PiecesEffect_Fish], ["Prop_19"] = [PiecesEffect_Bomb], ["Prop_20"] = [PiecesEffect_Vertical],
    };

    /// <summary>Special pieces that were requested, and those that have been created since.</summary>
    readonly List<(PiecesEffectType effectType, int count)> _recordEffectList = [], _alreadyUsedEffectList = [];

    /// <summary>Calls that continue the game after the props that are being shown. Several props may be shown at the same time.</summary>
    readonly List<Tween> arrivals = [];

    /// <summary>Number of props used in this game.</summary>
    public int PropUseCount { get; private set; }

    /// <summary>Gets the number of extra moves of a prop, or 0 if it has another effect.</summary>
    public static int MovesOf(string id) => movesOfProp.GetValueOrDefault(id);

    /// <summary>Gets the number of plain pieces that a prop makes special.</summary>
    public static int PiecesOf(string id) => piecesOfProp.GetValueOrDefault(ItemId.Counted(id), []).Length;

    static BattleManager Battle => BattleManager.instance;

    static GameDirector Director => GameDirector.getInstance();

    /// <summary>Uses props that need no target. Timed props have the same effect as counted ones.</summary>
    /// <param name="onComplete">Called once for each prop; for the goldfish, after its animation.</param>
    public void UsePropBeforeLevel(IReadOnlyCollection<string> ids, Action? onComplete = null)
    {
        _recordEffectList.Clear();
        _alreadyUsedEffectList.Clear();
        Dictionary<string, List<CoordinateInt>> places = GetLimitPosList();
        List<(PiecesEffectType, int)> placed = [], anywhere = [];
        List<CoordinateInt> cells = [];
        foreach (string id in ids)
        {
            string prop = ItemId.Counted(id);
            if (prop == ItemId.Goldfish)
            {
                Director.useDoubleFishProp();
                UseFlyProp(onComplete);
            }
            else if (movesOfProp.TryGetValue(prop, out int moves)) AddStep(moves, showEffect: true);
            else if (piecesOfProp.TryGetValue(prop, out PiecesEffectType[]? pieces))
            {
                // The first prop of each kind uses the cells that the level reserves for it.
                bool hasPlace = places.Remove(prop, out List<CoordinateInt>? own);
                if (hasPlace) cells.AddRange(own!);
                (hasPlace ? placed : anywhere).AddRange(pieces.Select(piece => (InRandomDirection(piece), 1)));
            }
            else
            {
                LogUtil.LogError($"'{id}' is not a helper for the start of a level");
                continue;
            }
            PropUseCount++;
            if (prop != ItemId.Goldfish) onComplete?.Invoke();
        }
        // The rules remove the pieces that they have placed from the list. Those without a free cell stay in it.
        if (placed.Count > 0) Director.fixedPosChangeToEffectPieces(placed, cells);
        _recordEffectList.AddRange([.. placed, .. anywhere]);
        if (_recordEffectList.Count > 0) Director.randomChangeToEffectPieces([.. _recordEffectList], null);
    }

    /// <summary>Continues the game while props are still being shown. Any press by the player skips them.</summary>
    public void SkipPropAnimation()
    {
        Tween[] shown = [.. arrivals];
        arrivals.Clear();
        foreach (Tween arrival in shown) arrival.Complete();
    }

    /// <summary>Requests the special pieces again that could not be placed before.</summary>
    public void DoPrelevelPropContinueUseCheck()
    {
        if (_alreadyUsedEffectList.Count >= _recordEffectList.Count) return;
        Director.randomChangeToEffectPieces(_recordEffectList[_alreadyUsedEffectList.Count..], null);
    }

    /// <summary>Gives the player more moves.</summary>
    public void AddStep(int step, bool showEffect)
    {
        Director.increaseStep(step);
        Battle.RemainStep = Director.getRemainStep();
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_UPDATE);
        if (showEffect) MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_ADD, $"{step}");
    }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        if (msgType == Msg_RandomChangeToEffectPieces) ShowNewPieces(((MsgRandomChangeToEffectPieces)msg).effectPiecesList);
    }

    /// <summary>Deselects the current prop, so that it isn't still selected when the level is restarted.</summary>
    protected override void OnGameOver() => ResetPropUseState();

    protected override void OnGameRestart()
    {
        PropUseCount = 0;
        HasUsedContinuousVictoryProp = false;
        arrivals.Clear();
        _recordEffectList.Clear();
        _alreadyUsedEffectList.Clear();
    }

    /// <summary>Shows props to the player before the game continues, for some seconds or until a press.</summary>
    void ContinueAfterProps(float seconds, Action then) => arrivals.Add(Tween.Delay(Battle.Attempt, seconds, () =>
    {
        Director.skipDelay();
        then();
    }));

    /// <summary>Gets the cells that the level reserves for the pieces of a prop, written as "Prop_1=(2,3)+Prop_3=(4,5)|(6,7)".</summary>
    static Dictionary<string, List<CoordinateInt>> GetLimitPosList()
    {
        var places = new Dictionary<string, List<CoordinateInt>>();
        string info = ConfigUtil.ConfigLevelData.GetValueOrDefault(Battle.CurrentLevelId)?.ReleasePropInfo ?? "";
        foreach (string part in info.Split('+', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = part.Split('=');
            places[words[0]] = BattleHelper.ReadCells(words[^1], '|', $"ConfigLevel {Battle.CurrentLevelId}: ReleasePropInfo");
        }
        return places;
    }

    static PiecesEffectType InRandomDirection(PiecesEffectType piece) =>
        piece == PiecesEffect_Vertical && Util.Random.Next(2) == 1 ? PiecesEffect_Horizontal : piece;

    void ShowNewPieces(List<Pieces> changed)
    {
        if (_recordEffectList.Count > 0) _alreadyUsedEffectList.AddRange(changed.Select(static pieces => (pieces.EffectType, 1)));
        if (_isUsingContinuousProp)
        {
            Battle.PlayContinuousPlaneOutAni(changed);
            return;
        }
        foreach (Pieces pieces in changed)
            Battle.PlayParticles(BattleHelper.GetPos(pieces.Column, pieces.Row), EBattleParticleType.Effect_PropThrow);
        ContinueAfterProps(AppearTime, () => changed.ForEach(Battle.UpdatePiecesSprite));
        GameManager.instance.Audio.PlayAudio("sfx_pre_drop");
    }
}
