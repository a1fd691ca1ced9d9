namespace MatchThree;

/// <summary>The goals that a level can set.</summary>
public enum MissionTypeEnum
{
    Mission_None = 0,
    Mission_ColorA = 1,
    Mission_ColorB = 2,
    Mission_ColorC = 3,
    Mission_ColorD = 4,
    Mission_ColorE = 5,
    Mission_ColorF = 6,
    Mission_CollectA = 7,
    Mission_CollectB = 8,
    Mission_Ice = 9,
    Mission_Snow = 10,

    /// <summary>Brown and white chocolate.</summary>
    Mission_Chocolate = 11,

    // Special pieces fired one by one.
    Mission_EffectHorVer = 12,
    Mission_EffectBomb = 13,
    Mission_EffectColor = 14,

    // Pairs of special pieces swapped with each other.
    Mission_SwapHorVer = 15,
    Mission_SwapBombHorVer = 16,
    Mission_SwapBombBomb = 17,
    Mission_SwapColorHorVer = 18,
    Mission_SwapColorBomb = 19,
    Mission_SwapColorColor = 20,

    Mission_SecondLevelFly = 21,
    Mission_FirstLevelFly = 22,
    Mission_ColourStone = 23,
    Mission_BearBottomIce = 24,

    /// <summary>Cells covered with jam, including those of the starting board.</summary>
    Mission_Jam = 25,
    Mission_Marshmallow = 26,
    Mission_PoppingCandy = 27,
    Mission_BearInHoney = 28,
    Mission_HardStone = 29,
    Mission_Liquorice = 30,
    Mission_Walnut = 31,
    Mission_Lamp = 32,
    Mission_FruitDish = 33,

    Mission_SwapFishHorVer = 34,
    Mission_SwapFishBomb = 35,
    Mission_SwapFishFish = 36,
    Mission_SwapColorFish = 37,

    Mission_Balloon = 38,
    Mission_Cat = 39,
    Mission_Mail = 40,

    /// <summary>Shell pieces.</summary>
    Mission_Pearl = 41,
    Mission_SafeBox = 42,
    Mission_Potion = 43,
    Mission_Coin = 44,
}

/// <summary>The limit that ends a level if it is not won before.</summary>
public enum MissionLimitTypeEnum
{
    MissionLimit_None = 0,
    MissionLimit_Step = 1,
    MissionLimit_Time = 2,
}
