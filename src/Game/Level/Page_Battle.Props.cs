namespace Hedgerow;

/// <summary>Props that came along go onto the board as soon as there are enough pieces that can become special.</summary>
public sealed partial class Page_Battle
{
    /// <summary>Plain pieces that a prop needs. Those that are not here need none.</summary>
    static readonly Dictionary<string, int> piecesNeeded = new()
    {
        ["Prop_1"] = 1, ["InfiniteProp_1"] = 1, ["Prop_12"] = 1, ["Prop_13"] = 1, ["Prop_3"] = 2, ["InfiniteProp_3"] = 2,
    };

    /// <summary>Takes the props that fit out of a list, the last one first. The others wait.</summary>
    internal static List<string> GetPreLevelProps(List<string> waiting, int pieces)
    {
        var taken = new List<string>();
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            int needed = piecesNeeded.GetValueOrDefault(waiting[i]);
            if (needed > pieces) continue;
            pieces -= needed;
            taken.Add(waiting[i]);
            waiting.RemoveAt(i);
        }
        return taken;
    }

    void DoPreBattlePropUseCheck()
    {
        if (Director.m_MatchState != GameState_WaitSwap || _battleData.PreLevelProps.Count == 0) return;
        List<string> props = GetPreLevelProps(_battleData.PreLevelProps, Director.getCouldChangeToEffectPiecesCount());
        if (props.Count > 0) BattlePropUseControl.instance.UsePropBeforeLevel(props);
    }
}
