namespace MatchThree;

/// <summary>Defines what hits on one kind of item count towards.</summary>
/// <param name="Mission">The goal that the item counts towards.</param>
/// <param name="Statistic">The player statistic that the item counts towards.</param>
/// <param name="OnlyWhenGone">Whether only the last hit counts.</param>
/// <param name="EachLevel">Whether every level removed by a hit counts.</param>
/// <param name="NotByHits">Whether hits on the item don't count towards the goal.</param>
readonly record struct ItemGoal(
    MissionTypeEnum Mission,
    StatisticTypeEnum Statistic = Statistic_None,
    bool OnlyWhenGone = false,
    bool EachLevel = false,
    bool NotByHits = false)
{
    const int BigFlyLevel = 2;

    public static readonly Dictionary<ItemTypeEnum, ItemGoal> Goals = new()
    {
        [ItemType_IceCake] = new(Mission_Ice, Statistic_Ice, OnlyWhenGone: true),
        [ItemType_Snow] = new(Mission_Snow, Statistic_Snow, OnlyWhenGone: true),
        [ItemType_Chocolate] = new(Mission_Chocolate, Statistic_Chocolate),
        [ItemType_WhiteChoc] = new(Mission_Chocolate, Statistic_Chocolate, OnlyWhenGone: true),
        [ItemType_Fly] = new(Mission_FirstLevelFly),
        [ItemType_ColourStone] = new(Mission_ColourStone, Statistic_ColorStone, OnlyWhenGone: true),
        [ItemType_BearBottomIce] = new(Mission_BearBottomIce, Statistic_CollectBear),
        [ItemType_Jam] = new(Mission_Jam, NotByHits: true),
        [ItemType_Marshmallow_Lump] = new(Mission_Marshmallow, Statistic_Marshmallow, OnlyWhenGone: true),
        [ItemType_Marshmallow_Net] = new(Mission_Marshmallow, NotByHits: true),
        [ItemType_PoppingCandy] = new(Mission_PoppingCandy, EachLevel: true),
        [ItemType_BearInHoney] = new(Mission_BearInHoney),
        [ItemType_HardStone] = new(Mission_HardStone, OnlyWhenGone: true),
        [ItemType_Lamp] = new(Mission_Lamp, OnlyWhenGone: true),
        [ItemType_FruitDish] = new(Mission_FruitDish, EachLevel: true),
        [ItemType_Cat] = new(Mission_Cat),
        [ItemType_MailBox] = new(Mission_Mail),
        [ItemType_SafeBox] = new(Mission_SafeBox, Statistic_SafeBox, OnlyWhenGone: true),
        [ItemType_Potion] = new(Mission_Potion, Statistic_Potion),
    };

    public static ItemGoal Of(ItemTypeEnum itemType) => Goals.GetValueOrDefault(itemType);

    /// <summary>
    /// Finds the goal for a hit on the item. Big flies have their own, as they keep their level until they split at the end of the turn.
    /// </summary>
    public static bool TryGetForHit(ItemBase item, out ItemGoal goal)
    {
        goal = item is ItemFly { ItemLevel: BigFlyLevel } ? new(Mission_SecondLevelFly) : Of(item.ItemType);
        return goal is { Mission: not Mission_None, NotByHits: false };
    }

    /// <summary>The details that the host needs to draw the element flying to the goal.</summary>
    public static (int option_1, int option_2) OptionsOf(ItemBase item) => item switch
    {
        ItemColourStone stone => ((int)stone.MatchPiecesType, 0),
        ItemBearBottomIce bear => (bear.ItemLevel, bear.Rotate ? 1 : 0),
        ItemFruitDish dish => (dish.ItemLevel + 1, 0),
        _ => (0, 0),
    };
}
