namespace MatchThree;

/// <summary>The kind of a delayed blast. Only used for error messages: the class of the blast determines how it runs.</summary>
public enum DelayMatchTypeEnum
{
    DelayMatch_Single = 1,
    DelayMatch_Fish = 2,
    DelayMatch_FishRound = 3,
    DelayMatch_Vertical = 4,
    DelayMatch_Horizontal = 5,
    DelayMatch_Bomb = 6,
    DelayMatch_LineWithLine = 7,
    DelayMatch_BombWithLine = 8,
    DelayMatch_BombWithBomb = 9,
    DelayMatch_FishWithLine = 10,
    DelayMatch_FishWithFish = 11,
    DelayMatch_FishWithBomb = 12,
    DelayMatch_Color = 13,
    DelayMatch_ColorWithNormalEffect = 14,
    DelayMatch_ColorWithColor = 15,
    DelayMatch_JellyCakeBomb = 16,
    DelayMatch_JellyBombBomb = 17,
    DelayMatch_BalloonBomb = 18,
    DelayMatch_MagicStone = 19,
    DelayMatch_BombProp = 20,
    DelayMatch_RandomMatchProp = 21,

    /// <summary>Run by <see cref="DrillControl"/> instead of <see cref="MatchControl"/>.</summary>
    DelayMatch_Drill = 22,
}
