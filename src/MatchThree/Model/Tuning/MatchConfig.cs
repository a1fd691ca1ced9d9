using System.Globalization;

namespace MatchThree;

/// <summary>
/// All numbers and switches of the rules that can be tuned without changing code, with the values that apply until the tuning
/// file is read. The values are read in the order below, and the key before each value is its name in the file.
/// </summary>
public static class MatchConfig
{
    public static readonly List<int> Cof_ExcludePiecesType = [];

    /// <summary>Seconds that the game waits after a goal was met. Goals that are not listed use the default time.</summary>
    public static readonly OrderedDictionary<int, float> Cof_CompleteMissionDelayTimeInfo = [];

    /// <summary>The weights with which a leftover move becomes a fish (1), a vertical line (2), a horizontal line (3) or a bomb (4).</summary>
    public static readonly OrderedDictionary<int, int> Cof_StepToEffectWeight = [];

    // The cells of a blast as pairs of offsets: column, row, column, row, ...
    public static readonly List<int> Cof_Match_Bomb_Range = [];
    public static readonly List<int> Cof_Match_BombWithBomb_Range = [];

    // 1: pieces fall in columns, slide diagonally and pass portals. Otherwise, they follow the move lines of the board.
    [Rule("Option_DropModel")] public static int Cof_DropModel = 2;
    // 1: swaps are only possible while the board is at rest. 2: also while other parts of it are matching and falling.
    [Rule("Option_SwapInMatching")] public static int Cof_SwapInMatching = 2;
    // 2: lines, bombs and fish have no colour, and any swap fires them. Otherwise they keep their colour; with 1, a double click can't fire them.
    [Rule("Option_EffectWithColor")] public static int Cof_EffectWithColor = 2;
    // 2: a square of four is a match and makes a fish.
    [Rule("Option_MatchSquare")] public static int Cof_MatchSquare = 2;
    // 2: the starting board must offer a move.
    [Rule("Option_MustSolutionGameStart")] public static int Cof_MustSolutionGameStart = 2;
    // The show at the end of a level: 1 uses only the colours of the level, 2 uses all colours.
    [Rule("Option_MaxColorWhenComplete")] public static int Cof_MaxColorWhenComplete = 2;
    // Whether a chain waits until all its pieces have landed.
    [Rule("Option_NormalMatchWaitDrop")] public static bool Cof_NormalMatchWaitDrop = true;
    // Whether the targets of a colour piece can match again just before they disappear.
    [Rule("Option_ColorEffectMatchCombineEnable")] public static bool Cof_ColorEffectMatchCombineEnable = true;
    // Whether the targets of a colour piece are protected from all other hits.
    [Rule("Option_ColorEffectMatchForbidTargetBeMatch")] public static bool Cof_ColorEffectMatchForbidTargetBeMatch = true;
    // Colour piece with special piece: whether a covered target only loses its cover and doesn't become special.
    [Rule("Option_ColorWithNormalEffectBreakWithTopEle")] public static bool Cof_ColorWithNormalEffectBreakWithTopEle = true;
    // Whether matches break fences. A level can override this.
    [Rule("Option_FenceMatchEnable")] public static bool Cof_FenceMatchEnable = true;
    // Whether fences protect a cell from hits in the neighbouring cell. A level can override this.
    [Rule("Option_FenceBreakNormalRoundMatch")] public static bool Cof_FenceBreakNormalRoundMatch = true;
    // 1: a connected group of black candy breaks at once. Otherwise, it breaks in waves.
    [Rule("Option_BlackCandyMatchMode")] public static int Cof_BlackCandyMatchMode = 1;
    // Whether all honey breaks when the goals are met.
    [Rule("Option_HoneyBearClearWhenComplete")] public static bool Cof_HoneyBearClearWhenComplete = true;
    // Whether bears under ice, jelly bombs and mushrooms act immediately, not at the end of the turn.
    [Rule("Option_IceBearCollectImmediately")] public static bool Cof_IceBearCollectImmediately = true;
    [Rule("Option_JellyBombTriggerImmediately")] public static bool Cof_JellyBombTriggerImmediately = false;
    [Rule("Option_MushroomCollectImmediately")] public static bool Cof_MushroomCollectImmediately = false;
    // Whether a piece can be swapped into an empty cell.
    [Rule("Option_SwapWithEmptyPosEnable")] public static bool Cof_SwapWithEmptyPosEnable = false;
    // Whether eggs hatch immediately, not at the end of the turn.
    [Rule("Option_EggBroodImmediately")] public static bool Cof_EggBroodImmediately = false;
    // 1: no new liquorice drops in a turn whose first match has hit some.
    [Rule("Option_ObstacleControl")] public static int Cof_ObstacleControl = 1;
    // 1: chameleon pieces alternate between two colours. Otherwise, they can take any other colour.
    [Rule("Option_ChameleonType")] public static int Cof_ChameleonType = 2;
    // Refilling after a vertical line: 1 opens all its cells at once; 0 opens them one by one, from the line piece outwards.
    [Rule("Option_VerticalMatchUnlock")] public static int Cof_VerticalMatchUnlockType = 1;
    // 1: a bomb hits all cells of its range at once. 0: it hits them ring by ring.
    [Rule("Option_BombMatchHandleType")] public static int Cof_BombMatchHandleType = 0;
    // The same setting for the bomb prop.
    [Rule("Option_BombPropMatchHandleType")] public static int Cof_BombPropMatchHandleType = 1;
    // The same setting for two swapped bombs.
    [Rule("Option_BombWithBombHandleType")] public static int Cof_BombWithBombHandleType = 0;
    // 2: two colour pieces clear the whole board at once. Otherwise, they clear it in growing rings.
    [Rule("Option_ColorWithColorMatchModel")] public static int Cof_ColorWithColorMatchModel = 1;
    // Whether liquorice stops the lines of the cross prop.
    [Rule("Option_CrossMatchBreakEnable")] public static bool Cof_CrossMatchBreakEnable = false;
    // Whether pieces fly into the special piece that they make.
    [Rule("Option_NeedCombineProcess")] public static bool Cof_NeedCombineProcess = true;
    // Whether a colour piece also hits what is beside its targets.
    [Rule("Option_EnhanceColourEffectRoundMatch")] public static bool Cof_EnhanceColourEffectRoundMatch = true;
    // The weights with which a leftover move becomes each special piece.
    [Rule("Option_StepToEffectHorizontal")] public static int Cof_StepToEffectHorizontal = 5;
    [Rule("Option_StepToEffectVertical")] public static int Cof_StepToEffectVertical = 5;
    [Rule("Option_StepToEffectBomb")] public static int Cof_StepToEffectBomb = 10;
    [Rule("Option_StepToEffectFish")] public static int Cof_StepToEffectFish = 10;

    // The size of a cell in board space, and the number of columns and rows that are in play on an oversized board.
    [Key("Base_TileWidth")] public static float Cof_TileWidth = 0.71f;
    [Key("Base_TileHeight")] public static float Cof_TileHeight = 0.71f;
    [Key("Base_ColumnNum")] public static int Cof_ColumnNum = 0;
    [Key("Base_RowNum")] public static int Cof_RowNum = 0;

    // Falling speeds. Vertical speeds are in units per frame in the first drop model, and in units per second in the second.
    [Rule("Base_SlantDropSpeed", OnlyInModelA = true)] public static float Cof_SlantDropSpeed = 3.32f;
    [Rule("Base_SlantDropGapWithNeighbor", OnlyInModelA = true)] public static float Cof_SlantDropGapWithNeighbor = 0.1704f;
    [Rule("Base_TransDropSpeedStart", OnlyInModelA = true)] public static float Cof_TransDropSpeedStart = 0.0284f;
    [Rule("Base_VerticalDropSpeedStart")] public static float Cof_VerticalDropSpeedStart = 0.049f;
    [Rule("Base_VerticalDropSpeedUp")] public static float Cof_VerticalDropSpeedUp = 0.284f;
    [Rule("Base_VerticalDropMaxSpeed")] public static float Cof_VerticalDropMaxSpeed = 0.1775f;

    // All times are in seconds. The flow of a turn.
    [Key("Time_CompleteMissionDefault")] public static float Cof_CompleteMissionDefault = 0.2f;
    [Key("Time_AutoMatchTimeGap")] public static float Cof_AutoMatchTimeGap = 0.256f;
    [Key("Time_StepToEffectOverWait")] public static float Cof_Time_StepToEffectOverWait = 0.8f;
    [Key("Time_DropOverDelay")] public static float Cof_Time_DropOverDelay = 0.2f;
    [Key("Time_DelayIntoAllComplete")] public static float Cof_Time_DelayIntoAllComplete = 0.2f;
    [Key("Time_HoneyAutoMatchDelay")] public static float Cof_Time_HoneyAutoMatchDelay = 0;

    // Swaps and shuffles.
    [Key("Time_SwapPieces")] public static float Cof_SwapPiecesTime = 0.3f;
    [Key("Time_SwapBackPieces")] public static float Cof_SwapBackPiecesTime = 0.4f;
    [Key("Time_ForceSwap")] public static float Cof_ForceSwapTime = 0.3f;
    [Key("Time_ShuffleWait")] public static float Cof_ShuffleWaitTime = 0.5f;
    [Key("Time_UseItemShuffleWait")] public static float Cof_UseItemShuffleWaitTime = 5.5f;
    [Key("Time_RandomChangeToEffect")] public static float Cof_RandomChangeToEffectWaitTime = 1f;

    // Matches and the pieces that they make.
    [Key("Time_PiecesMatchNeed")] public static float Cof_PiecesMatchNeedTime = 0.2f;
    [Key("Time_PiecesCombine")] public static float Cof_PiecesCombineTime = 0.28f;

    // Special pieces.
    [Key("Time_FishRoundWaitTime")] public static float Cof_FishRoundWaitTime = 0.016f;
    [Key("Time_FishRoundLockFill")] public static float Cof_FishRoundLockFillTime = 0.2f;
    [Key("Time_FishFlyWaitTime")] public static float Cof_FishFlyWaitTime = 0.6f;
    [Key("Time_HorizontalMatchWait_1")] public static float Cof_HorizontalMatchWaitTime_1 = 0.033f;
    [Key("Time_HorizontalMatchWait_2")] public static float Cof_HorizontalMatchWaitTime_2 = 0.2f;
    [Key("Time_HorizontalMatchGap")] public static float Cof_HorizontalMatchGapTime = 0.01f;
    [Key("Time_VerticalMatchWait_1")] public static float Cof_VerticalMatchWaitTime_1 = 0.033f;
    [Key("Time_VerticalMatchWait_2")] public static float Cof_VerticalMatchWaitTime_2 = 0;
    [Key("Time_VerticalMatchGap")] public static float Cof_VerticalMatchGapTime = 0.01f;
    [Key("Time_BombMatchWait_1")] public static float Cof_BombMatchWaitTime_1 = 0.06f;
    [Key("Time_BombMatchWait_2")] public static float Cof_BombMatchWaitTime_2 = 0.3f;
    [Key("Time_BombMatchGap")] public static float Cof_BombMatchGapTime = 0.033f;
    [Key("Time_BombPropMatchWait_1")] public static float Cof_BombPropMatchWaitTime_1 = 0;
    [Key("Time_BombPropMatchWait_2")] public static float Cof_BombPropMatchWaitTime_2 = 0.2f;
    [Key("Time_BombPropMatchGap")] public static float Cof_BombPropMatchGapTime = 0;

    // Pairs of special pieces.
    [Key("Time_LineWithLineWait_1")] public static float Cof_LineWithLineWaitTime_1 = 0;
    [Key("Time_BombWithLineCenterBombWait")] public static float Cof_BombWithLineCenterBombWaitTime = 0;
    [Key("Time_BombWithLineWait_1")] public static float Cof_BombWithLineWaitTime_1 = 0;
    [Key("Time_BombWithLineWait_2")] public static float Cof_BombWithLineWaitTime_2 = 0;
    [Key("Time_BombWithBombWait_1")] public static float Cof_BombWithBombWaitTime_1 = 0.06f;
    [Key("Time_BombWithBombWait_2")] public static float Cof_BombWithBombWaitTime_2 = 0.3f;
    [Key("Time_BombWithBombGap")] public static float Cof_BombWithBombGapTime = 0.03f;
    [Key("Time_FishWithLineWait_1")] public static float Cof_FishWithLineWaitTime_1 = 0.44f;
    [Key("Time_FishWithFishWait_1")] public static float Cof_FishWithFishWaitTime_1 = 0.44f;
    [Key("Time_FishWithBombWait_1")] public static float Cof_FishWithBombWaitTime_1 = 0.44f;
    [Key("Time_FishWithFishFly")] public static float Cof_FishWithFishFlyTime = 0.6f;
    [Key("Time_EffectColorWithEffectEachWait")] public static float Cof_EffectColorWithEffectEachWaitTime = 0;
    [Key("Time_EffectColorWithEffectWait_1")] public static float Cof_EffectColorWithEffectWaitTime_1 = 0;
    [Key("Time_EffectColorWithEffectWait_2")] public static float Cof_EffectColorWithEffectWaitTime_2 = 1f;

    // Colour pieces.
    [Key("Time_ColorEffectMatchEachWait")] public static float Cof_ColorEffectMatchEachWaitTime = 0;
    [Key("Time_ColorEffectMatchWait_1")] public static float Cof_ColorEffectMatchWaitTime_1 = 0;
    [Key("Time_ColorEffectMatchWait_2")] public static float Cof_ColorEffectMatchWaitTime_2 = 0;
    [Key("Time_ColorWithColorMatchGap")] public static float Cof_ColorWithColorMatchGapTime = 0.032f;
    [Key("Time_ColorWithColorMatchWait")] public static float Cof_ColorWithColorMatchWaitTime = 0.5f;
    [Key("Time_ColorWithColorMatch")] public static float Cof_ColorWithColorMatchTime = 0.6f;

    // Props.
    [Key("Time_UsePropRandomMatchWait")] public static float Cof_UsePropRandomMatchWaitTime = 0;
    [Key("Time_UsePropCrossMatchWait")] public static float Cof_UsePropCrossMatchWaitTime = 0;
    [Key("Time_UsePropBombMatchWait")] public static float Cof_UsePropBombMatchWaitTime = 0;
    [Key("Time_UsePropSingleMatchWait")] public static float Cof_UsePropSingleMatchWaitTime = 0;

    // The end of a level, and hints.
    [Key("Time_ShowAllComplete")] public static float Cof_ShowAllCompleteTime = 1f;
    [Key("Time_StepToEffectGap")] public static float Cof_StepToEffectGapTime = 0.2f;
    [Key("Time_StepToEffectFly")] public static float Cof_StepToEffectFlyTime = 0.5f;
    [Key("Time_MoveLineTipsGapTime")] public static float Cof_MoveLineTipsGapTime = 0.048f;

    // Obstacles that act.
    [Key("Time_FlyJumpWait")] public static float Cof_FlyJumpWaitTime = 0.25f;
    [Key("Time_FlyBreakDown")] public static float Cof_Time_FlyBreakDown = 0.36f;
    [Key("Time_TransBoardWait")] public static float Cof_TransBoardWaitTime = 0.8f;
    [Key("Time_JellyCakeBombMatchWait")] public static float Cof_JellyCakeBombMatchWaitTime = 1f;
    [Key("Time_JellyCakeBombMatchGap")] public static float Cof_JellyCakeBombMatchGapTime = 0.032f;
    [Key("Time_MagicStoneMatchWait")] public static float Cof_MagicStoneMatchWaitTime = 0.4f;
    [Key("Time_MagicStoneBombGap")] public static float Cof_MagicStoneBombGapTime = 1f;
    [Key("Time_MagicBoxWaitStrike")] public static float Cof_MagicBoxWaitStrikeTime = 0.1f;
    [Key("Time_MagicBoxHandleMatch")] public static float Cof_MagicBoxHandleMatchTime = 0.6f;
    [Key("Time_MagicBoxRecover")] public static float Cof_MagicBoxRecoverTime = 0.4f;
    [Key("Time_BalloonCombineToStart")] public static float Cof_BalloonCombineToStartTime = 0.16f;
    [Key("Time_BalloonStartToBomb")] public static float Cof_BalloonStartToBombTime = 0.16f;
    [Key("Time_BalloonBombToEnd")] public static float Cof_BalloonBombToEndTime = 0.2f;
    [Key("Time_PoppingCandyRecover")] public static float Cof_PoppingCandyRecoverTime = 0.4f;
    [Key("Time_EggBroodWait")] public static float Cof_EggBroodWaitTime = 0.8f;
    [Key("Time_RocketShellWaitLuanch")] public static float Cof_RocketShellWaitLuanchTime = 0.1f;
    [Key("Time_RocketShellRecover")] public static float Cof_RocketShellRecoverTime = 0.5f;
    [Key("Time_RocketGapEachSpread")] public static float Cof_RocketGapTimeEachSpread = 0.04f;

    // Obstacles that break.
    [Key("Time_MatchItemIceCake")] public static float Cof_MatchTime_ItemIceCake = 0.25f;
    [Key("Time_MatchItemSnowCake")] public static float Cof_MatchTime_ItemSnowCake = 0.25f;
    [Key("Time_MatchItemLamp")] public static float Cof_MatchTime_ItemLamp = 0.25f;
    [Key("Time_MatchItemChocolate")] public static float Cof_MatchTime_ItemChocolate = 0.25f;
    [Key("Time_MatchItemColourStone")] public static float Cof_MatchTime_ItemColourStone = 0.25f;
    [Key("Time_MatchItemIceBrick")] public static float Cof_MatchTime_ItemIceBrick = 0.25f;
    [Key("Time_MatchItemBlackCandy")] public static float Cof_MatchTime_ItemBlackCandy = 0.25f;
    [Key("Time_MatchItemBlackCandyGap")] public static float Cof_MatchTime_ItemBlackCandyGap = 0.23f;
    [Key("Time_MatchItemHardStone")] public static float Cof_MatchTime_ItemHardStone = 0.25f;
    [Key("Time_MatchItemVine")] public static float Cof_MatchTime_ItemVine = 0.25f;
    [Key("Time_MatchItemHoney")] public static float Cof_MatchTime_ItemHoney = 0.25f;
    [Key("Time_MatchItemFly")] public static float Cof_MatchTime_ItemFly = 0.25f;
    [Key("Time_MatchItemMarshmallow_Lump")] public static float Cof_MatchTime_ItemMarshmallow_Lump = 0.25f;
    [Key("Time_MatchItemMarshmallow_Net")] public static float Cof_MatchTime_ItemMarshmallow_Net = 0.25f;
    [Key("Time_MatchItemFence")] public static float Cof_MatchTime_ItemFence = 0.25f;
    [Key("Time_MatchItemFruitDish")] public static float Cof_MatchTime_ItemFruitDish = 0.5f;
    [Key("Time_MatchItemMushroom")] public static float Cof_MatchTime_ItemMushroom = 0.5f;
    [Key("Time_MatchItemIceBox")] public static float Cof_MatchTime_ItemIceBox = 0.25f;
    [Key("Time_MatchTimeBearBottomIce")] public static float Cof_MatchTime_ItemBearBottomIce = 0;
    [Key("Time_MatchTimeItemSafeBox")] public static float Cof_MatchTime_ItemSafeBox = 0.25f;
    [Key("Time_MatchTimeItemCatNest")] public static float Cof_MatchTime_ItemCatNest = 0.25f;
    [Key("Time_MatchTimeItemCat")] public static float Cof_MatchTime_ItemCat = 0.25f;
    [Key("Time_MatchTimeMailBox")] public static float Cof_MatchTime_ItemMailBox = 0.25f;
    [Key("Time_MatchTimeCurtain")] public static float Cof_MatchTime_ItemCurtain = 1f;
    [Key("Time_MatchTimePotion")] public static float Cof_MatchTime_ItemPotion = 0.5f;
    [Key("Time_MatchItemCollectionCreate")] public static float Cof_MatchTime_ItemCollectionCreate = 0.25f;
    [Key("Time_MatchItemDrill")] public static float Cof_MatchTime_ItemDrill = 0.25f;

    // Obstacles that recover from a hit.
    [Key("Time_CatHideTime")] public static float Cof_Time_CatHide = 0.25f;
    [Key("Time_CatAppearTime")] public static float Cof_Time_CatAppear = 0.25f;
    [Key("Time_MailBoxDelayClose")] public static float Cof_Time_MailBox_DelayClose = 0.25f;
    [Key("Time_MatchRecover_Walnut")] public static float Cof_MatchRecoverTime_Walnut = 0.25f;
    [Key("Time_MatchRecoverEgg")] public static float Cof_MatchRecoverTime_Egg = 0.25f;
    [Key("Time_MatchRecoverRocketShell")] public static float Cof_MatchRecoverTime_RocketShell = 0.25f;
    [Key("Time_MatchRecoverPoppingCandy")] public static float Cof_MatchRecoverTime_PoppingCandy = 0.25f;
    [Key("Time_MatchRecoverMagicStone")] public static float Cof_MatchRecoverTime_MagicStone = 0.25f;
    [Key("Time_MatchRecoverMagicBox")] public static float Cof_MatchRecoverTime_MagicBox = 0.25f;
    [Key("Time_MatchRecoverJellyCake")] public static float Cof_MatchRecoverTime_JellyCake = 0.25f;
    [Key("Time_MatchRecoverFruitDish")] public static float Cof_MatchRecoverTime_FruitDish = 0.25f;
    [Key("Time_MatchRecoverJellyBomb")] public static float Cof_MatchRecoverTime_JellyBomb = 0.25f;

    // Obstacles that grow, spread and strike.
    [Key("Time_PiecesChangeColor")] public static float Cof_Time_PiecesChangeColor = 0.36f;
    [Key("Time_ChocolateSpread")] public static float Cof_Time_ChocolateSpread = 0.36f;
    [Key("Time_ChocolateGrow")] public static float Cof_Time_ChocolateGrow = 0.36f;
    [Key("Time_MarshmallowSpread")] public static float Cof_Time_MarshmallowSpread = 0.36f;
    [Key("Time_LampAutoUpgrade")] public static float Cof_Time_LampAutoUpgrade = 0.36f;
    [Key("Time_CollectionCreateFly")] public static float Cof_Time_CollectionCreateFly = 0.5f;
    [Key("Time_DrillWaitStrike")] public static float Cof_Time_DrillWaitStrike = 0.5f;
    [Key("Time_DrillStrikeInterval")] public static float Cof_Time_DrillStrikeInterval = 0.064f;

    // Skills.
    [Key("Time_Skill_Failed")] public static float Cof_Time_Skill_Failed = 0;
    [Key("Time_Skill_VineCreate")] public static float Cof_Time_Skill_VineCreate = 0.4f;
    [Key("Time_Skill_SnowCakeUpgrade")] public static float Cof_Time_Skill_SnowCakeUpgrade = 0.4f;
    [Key("Time_Skill_IceBrickUpgrade")] public static float Cof_Time_Skill_IceBrickUpgrade = 0.4f;
    [Key("Time_Skill_ChocolateCreate")] public static float Cof_Time_Skill_ChocolateCreate = 0.4f;
    [Key("Time_Skill_ColourStoneCreate")] public static float Cof_Time_Skill_ColourStoneCreate = 0.4f;
    [Key("Time_Skill_HoneyUpgrade")] public static float Cof_Time_Skill_HoneyUpgrade = 0.4f;
    [Key("Time_Skill_MushroomUpgrade")] public static float Cof_Time_Skill_MushroomUpgrade = 0.4f;
    [Key("Time_Skill_HardStoneUpgrade")] public static float Cof_Time_Skill_HardStoneUpgrade = 0.4f;
    [Key("Time_Skill_CollectionSwap")] public static float Cof_Time_Skill_CollectionSwap = 0.4f;
    [Key("Time_Skill_StealPieces")] public static float Cof_Time_Skill_StealPieces = 0.4f;
    [Key("Time_Skill_RepairFence")] public static float Cof_Time_Skill_RepairFence = 0.4f;
    [Key("Time_Skill_FreezeEgg")] public static float Cof_Time_Skill_FreezeEgg = 0.4f;
    [Key("Time_Skill_RestoreEgg")] public static float Cof_Time_Skill_RestoreEgg = 0.4f;
    [Key("Time_Skill_LampUpgrade")] public static float Cof_Time_Skill_LampUpgrade = 0.4f;
    [Key("Time_Skill_WipeOffJam")] public static float Cof_Time_Skill_WipeOffJam = 0.4f;
    [Key("Time_Skill_CreateHorVerEffect")] public static float Cof_Time_Skill_CreateHorVerEffect = 0.4f;
    [Key("Time_Skill_CreateBombEffect")] public static float Cof_Time_Skill_CreateBombEffect = 0.4f;
    [Key("Time_Skill_CreateColorEffect")] public static float Cof_Time_Skill_CreateColorEffect = 0.4f;
    [Key("Time_Skill_CreateBombLineEffect")] public static float Cof_Time_Skill_CreateBombLineEffect = 0.4f;
    [Key("Time_Skill_CreateFishEffect")] public static float Cof_Time_Skill_CreateFishEffect = 0.4f;
    [Key("Time_Skill_DelayWaitGameOver")] public static float Cof_Time_Skill_DelayWaitGameOver = 0.5f;

    // Points for a hit.
    [Key("Score_ItemSnowCake")] public static int Cof_Score_ItemSnowCake = 100;
    [Key("Score_ItemHardStone")] public static int Cof_Score_ItemHardStone = 100;
    [Key("Score_ItemLamp")] public static int Cof_Score_ItemLamp = 100;
    [Key("Score_ItemVine")] public static int Cof_Score_ItemVine = 100;
    [Key("Score_ItemIceBrick")] public static int Cof_Score_ItemIceBrick = 100;
    [Key("Score_ItemChocolate")] public static int Cof_Score_ItemChocolate = 100;
    [Key("Score_ItemFly")] public static int Cof_Score_ItemFly = 100;
    [Key("Score_ItemIceBox")] public static int Cof_Score_ItemIceBox = 100;
    [Key("Score_ItemIceCake")] public static int Cof_Score_ItemIceCake = 1000;
    [Key("Score_ItemEgg")] public static int Cof_Score_ItemEgg = 400;
    [Key("Score_ItemColourStone")] public static int Cof_Score_ItemColourStone = 100;
    [Key("Score_ItemBearBottomIce")] public static int Cof_Score_ItemBearBottomIce = 10000;
    [Key("Score_BearInHoney")] public static int Cof_Score_BearInHoney = 1000;
    [Key("Score_ItemJellyCake")] public static int Cof_Score_ItemJellyCake = 100;
    [Key("Score_ItemMagicBox")] public static int Cof_Score_ItemMagicBox = 400;
    [Key("Score_ItemMarshmallow")] public static int Cof_Score_ItemMarshmallow = 100;
    [Key("Score_ItemMailBox")] public static int Cof_Score_ItemMailBox = 100;
    [Key("Score_ItemSafeBox")] public static int Cof_Score_ItemSafeBox = 100;
    [Key("Score_ItemPotion")] public static int Cof_Score_ItemPotion = 100;
    [Key("Score_ItemCatNest")] public static int Cof_Score_ItemCatNest = 100;
    [Key("Score_ItemCat")] public static int Cof_Score_ItemCat = 10000;
    [Key("Score_ItemCollectionCreate")] public static int Cof_Score_ItemCollectionCreate = 100;

    /// <summary>Reads the tuning file. If a key is missing, throws an error that names it.</summary>
    public static void Cof_SetConfigData(TextReader input) => new TuningFile(input).Apply();

    public static int intParse(string? value) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int result) ? result : 0;

    public static float floatParse(string? value) =>
        float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float result) && float.IsFinite(result) ? result : 0;

    public static bool boolParse(string? value) => bool.TryParse(value, out bool result) && result;
}
