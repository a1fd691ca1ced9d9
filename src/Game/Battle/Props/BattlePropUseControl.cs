using MatchThree;

namespace Hedgerow;

/// <summary>Puts the props to use that came along into the level: more moves, special pieces, goldfish that come in twos.</summary>
public sealed partial class BattlePropUseControl : BattleSingletonControlBase<BattlePropUseControl>
{
    /// <summary>A piece that is thrown onto the board lights up before it is seen.</summary>
    const float AppearTime = 0.5f;

    static readonly Dictionary<string, int> movesOfProp = new() { ["Prop_10"] = 1, ["Prop_11"] = 2, ["Prop_8"] = 3, ["Prop_9"] = 4, ["Prop_2"] = 5 };

    /// <summary>The special pieces of each prop; a vertical one may also become horizontal.</summary>
    static readonly Dictionary<string, PiecesEffectType[]> piecesOfProp = new()
    {
        ["Prop_1"] = [PiecesEffect_Color],
        ["Prop_3"] = [PiecesEffect_Bomb, PiecesEffect_Vertical],
        ["Prop_12"] = [PiecesEffect_Bomb], ["Prop_13"] = [PiecesEffect_Vertical],
        ["Prop_16"] = [PiecesEffect_Fish, PiecesEffect_Bomb], ["Prop_17"] = [PiecesEffect_Fish, PiecesEffect_Vertical],
        ["Prop_18"] = [PiecesEffect_Fish], ["Prop_19"] = [PiecesEffect_Bomb], ["Prop_20"] = [PiecesEffect_Vertical],
    };

    /// <summary>Special pieces that were asked for, and those that have come since.</summary>
    readonly List<(PiecesEffectType effectType, int count)> _recordEffectList = [], _alreadyUsedEffectList = [];

    /// <summary>What follows helpers that are on their way; none when there are none.</summary>
    Action? afterHelpers;
    Tween? arrival;

    /// <summary>Props used in this game.</summary>
    public int PropUseCount { get; private set; }

    /// <summary>Moves that a prop brings; 0 for one that does something else.</summary>
    public static int MovesOf(string id) => movesOfProp.GetValueOrDefault(id);

    /// <summary>Plain pieces that a prop turns into special ones.</summary>
    public static int PiecesOf(string id) => piecesOfProp.GetValueOrDefault(ItemId.Counted(id), []).Length;

    static BattleManager Battle => BattleManager.instance;

    static GameDirector Director => GameDirector.getInstance();

    /// <summary>Puts props to use. Their twins that last for a time do the same.</summary>
    /// <param name="onComplete">Called for each prop, for the goldfish when they have flown.</param>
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
                // The first of its kind takes the cells that the level has for it.
                bool hasPlace = places.Remove(prop, out List<CoordinateInt>? own);
                if (hasPlace) cells.AddRange(own!);
                (hasPlace ? placed : anywhere).AddRange(pieces.Select(piece => (Turned(piece), 1)));
            }
            else
            {
                LogUtil.LogError($"'{id}' can't be taken into a level");
                continue;
            }
            PropUseCount++;
            if (prop != ItemId.Goldfish) onComplete?.Invoke();
        }
        // The rules empty the list that they are given. What found no place comes back in it.
        if (placed.Count > 0) Director.fixedPosChangeToEffectPieces(placed, cells);
        _recordEffectList.AddRange([.. placed, .. anywhere]);
        if (_recordEffectList.Count > 0) Director.randomChangeToEffectPieces([.. _recordEffectList], null);
    }

    /// <summary>Goes on while helpers are still on their way: whoever presses has seen them often enough.</summary>
    public void PassHelpers()
    {
        if (afterHelpers is not { } next) return;
        arrival!.Kill();
        afterHelpers = null;
        next();
    }

    /// <summary>Asks again for special pieces that found no place before.</summary>
    public void DoPrelevelPropContinueUseCheck()
    {
        if (_alreadyUsedEffectList.Count >= _recordEffectList.Count) return;
        Director.randomChangeToEffectPieces(_recordEffectList[_alreadyUsedEffectList.Count..], null);
    }

    /// <summary>Gives the player more moves.</summary>
    public void AddStep(int step, bool showEffect)
    {
        Director.increaseStep(step);
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_UPDATE);
        if (showEffect) MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_ADD, $"{step}");
    }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        if (msgType == Msg_RandomChangeToEffectPieces) ShowNewPieces(((MsgRandomChangeToEffectPieces)msg).effectPiecesList);
    }

    /// <summary>Who aims when the level ends has nothing in hand when it begins anew.</summary>
    protected override void OnGameOver() => ResetPropUseState();

    protected override void OnGameRestart()
    {
        PropUseCount = 0;
        HasUsedContinuousVictoryProp = false;
        afterHelpers = null;
        _recordEffectList.Clear();
        _alreadyUsedEffectList.Clear();
    }

    /// <summary>Lets the player watch helpers for some seconds, or until a press, before he goes on.</summary>
    void WatchHelpers(float seconds, Action then)
    {
        afterHelpers = then;
        arrival = Tween.Delay(Battle.Attempt, seconds, PassHelpers);
    }

    /// <summary>The cells that the level has for the pieces of a prop, written "Prop_1=(2,3)+Prop_3=(4,5)|(6,7)".</summary>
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

    static PiecesEffectType Turned(PiecesEffectType piece) =>
        piece == PiecesEffect_Vertical && Util.Random.Next(2) == 1 ? PiecesEffect_Horizontal : piece;

    void ShowNewPieces(List<Pieces> changed)
    {
        if (_recordEffectList.Count > 0) _alreadyUsedEffectList.AddRange(changed.Select(static pieces => (pieces.EffectType, 1)));
        if (broughtByPlane is not null)
        {
            broughtByPlane.AddRange(changed);
            return;
        }
        foreach (Pieces pieces in changed)
        {
            Battle.PlayParticles(BattleHelper.GetPos(pieces.Column, pieces.Row), EBattleParticleType.Effect_PropThrow);
            Tween.Delay(Battle.Attempt, AppearTime, () => Battle.UpdatePiecesSprite(pieces));
        }
        GameManager.instance.Audio.PlayAudio("sfx_pre_drop");
    }
}
