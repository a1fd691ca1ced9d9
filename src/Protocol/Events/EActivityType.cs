namespace Hedgerow;

/// <summary>The kinds of time-limited events. The numbers are the server's event ids, and keys in the player's save data.</summary>
public enum EActivityType
{
    ContinueVictory = 1,
    FreeGift = 2,
    LimitPack = 3,
    RebornGift = 4,
    RebornAds = 5,
    PreBattleAds = 6,
    Task = 9,
    StarBox = 11,
    NoobLimit = 14,
    InterstitialAds = 15,
    Dessert = 18,
    Medal = 26,
    BattlePass = 28,
    Collection = 29,
    CommonConfig = 30,
    ChristmasGift = 32,
    NoobLimitPack = 33,
    TeamCollection = 34,
    EnergyStoreAds = 35,
    Wheel = 36,
    EndlessTreasure = 37,
    CollectionA = 38,
    CollectionB = 39,
    SpeedRace = 40,
    ShopSorting = 43,
    AnHourPK = 45,
    EndlessMode = 46,
}
