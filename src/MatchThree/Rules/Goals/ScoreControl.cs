namespace MatchThree;

/// <summary>Receives all events that are worth points. This base class awards none.</summary>
public class ScoreControl
{
    /// <summary>Called when a chain has matched. <paramref name="matchBonus"/> is its number in the current cascade.</summary>
    public virtual void normalMatchGetScore(int matchBonus, MatchChain chain, List<ItemBase> matchItems) { }

    /// <summary>Called when a hit has removed levels from an item.</summary>
    public virtual void itemMatchGetScore(MatchInfoDef matchInfo, ItemBase item, int column, int row, int matchDecreaseLevel) { }

    /// <summary>Called when a piece was hit by something other than its own chain.</summary>
    public virtual void singlePiecesMatchGetScore(MatchInfoDef matchInfo, Pieces pieces) { }

    /// <summary>Called when two pieces were swapped that trigger an effect together.</summary>
    public virtual void swapEffectGetScore(EffectSwapEnum effectSwapType, Pieces? piecesA, Pieces? piecesB) { }

    /// <summary>Called when a leftover move has become a special piece.</summary>
    public virtual void clearStepGetScore(int column, int row) { }
}
