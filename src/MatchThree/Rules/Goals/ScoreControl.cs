namespace MatchThree;

/// <summary>What the rules report when something is worth points. This one gives none.</summary>
public class ScoreControl
{
    /// <summary>A chain has matched, as number matchBonus of the running cascade.</summary>
    public virtual void normalMatchGetScore(int matchBonus, MatchChain chain, List<ItemBase> matchItems) { }

    /// <summary>A hit has taken levels off an item.</summary>
    public virtual void itemMatchGetScore(MatchInfoDef matchInfo, ItemBase item, int column, int row, int matchDecreaseLevel) { }

    /// <summary>A piece was hit by something other than its own chain.</summary>
    public virtual void singlePiecesMatchGetScore(MatchInfoDef matchInfo, Pieces pieces) { }

    /// <summary>Two pieces were swapped that make an effect together.</summary>
    public virtual void swapEffectGetScore(EffectSwapEnum effectSwapType, Pieces? piecesA, Pieces? piecesB) { }

    /// <summary>A move that was left over has become a special piece.</summary>
    public virtual void clearStepGetScore(int column, int row) { }
}
