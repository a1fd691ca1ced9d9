namespace Levels.Text;

/// <summary>Which cells an element covers. Pictures mark all of them with the same symbol.</summary>
enum Shape
{
    Cell,

    /// <summary>Two by two.</summary>
    Square,

    /// <summary>As wide as its level and twice as high, or the same rotated by 90 degrees.</summary>
    Bear,

    /// <summary>Any rectangle.</summary>
    Curtain,
}

/// <summary>An element that can be named in a picture or the legend.</summary>
/// <param name="Options">The options that follow the level in the legend. See <see cref="LegendReader"/>.</param>
sealed record ElementWord(MyElement Id, Shape Shape = Shape.Cell, string Options = "");

/// <summary>A goal that a level can set.</summary>
/// <param name="PerElement">How much one element on the board adds to the goal "all", or 0 if a level can't use "all" with it.</param>
sealed record GoalWord(MissionTypeEnum Mission, int PerElement = 0);

/// <summary>The words of the level format.</summary>
static class Words
{
    public static readonly Dictionary<string, PiecesType> Colours = new()
    {
        ["A"] = PiecesType_A,
        ["B"] = PiecesType_B,
        ["C"] = PiecesType_C,
        ["D"] = PiecesType_D,
        ["E"] = PiecesType_E,
        ["F"] = PiecesType_F,
        ["balloon"] = PiecesType_Balloon,
    };

    /// <summary>Pieces that aren't colours. Most have a level.</summary>
    public static readonly Dictionary<string, PiecesType> Pieces = new()
    {
        ["collect A"] = PiecesType_CollectA,
        ["collect B"] = PiecesType_CollectB,
        ["liquorice"] = PiecesType_Liquorice,
        ["walnut"] = PiecesType_Walnut,
        ["shell"] = PiecesType_Shell,
        ["coin"] = PiecesType_Coin,
    };

    public static readonly Dictionary<string, PiecesEffectType> Effects = new()
    {
        ["fish"] = PiecesEffect_Fish,
        ["vertical"] = PiecesEffect_Vertical,
        ["horizontal"] = PiecesEffect_Horizontal,
        ["bomb"] = PiecesEffect_Bomb,
        ["rainbow"] = PiecesEffect_Color,
        ["chameleon"] = PiecesEffect_Chameleon,
        ["gift"] = PiecesEffect_Gift,
    };

    /// <summary>Symbols that have a meaning in every board picture without a legend.</summary>
    public static readonly Dictionary<char, string> BoardSymbols = new()
    {
        ['-'] = "hole",
        ['_'] = "empty",
        ['|'] = "vertical",
        ['='] = "horizontal",
        ['*'] = "bomb",
        ['~'] = "fish",
        ['@'] = "rainbow",
    };

    /// <summary>Symbols of the picture "fence": the side of the cell that has the fence.</summary>
    public static readonly Dictionary<char, string> FenceSymbols = new()
    {
        [']'] = "fence right",
        ['_'] = "fence bottom",
        ['['] = "fence left",
        ['^'] = "fence top",
    };

    public static readonly Dictionary<char, DirectionTypeEnum> Arrows = new()
    {
        ['^'] = Direction_Top,
        ['>'] = Direction_Right,
        ['v'] = Direction_Down,
        ['<'] = Direction_Left,
    };

    // Fences number the sides of a cell differently from everything else.
    public static readonly Dictionary<string, int> FenceSides = new() { ["right"] = 1, ["bottom"] = 2, ["left"] = 3, ["top"] = 4 };
    public static readonly Dictionary<string, int> Directions = new() { ["top"] = 1, ["right"] = 2, ["bottom"] = 3, ["left"] = 4 };

    public static readonly Dictionary<string, DropElementTypeEnum> Drops = new()
    {
        ["pieces"] = DropElementType_Pieces,
        ["collect"] = DropElementType_Collect,
        ["liquorice"] = DropElementType_Liquorice,
        ["chameleon"] = DropElementType_ChameleonPieces,
        ["walnut"] = DropElementType_Walnut,
        ["ice box"] = DropElementType_IceBox,
        ["coin"] = DropElementType_Coin,
        ["booster"] = DropElementType_Booster,
    };

    public static readonly Dictionary<string, ElementWord> Elements = new()
    {
        // The board itself.
        ["hole"] = new(Ele_Hole),
        ["empty"] = new(Ele_Empty),
        ["spawner"] = new(Ele_PiecesCreate, Options: "drops"),
        ["exit"] = new(Ele_CollectOut),
        ["end"] = new(Ele_RoadFinal),
        ["fence"] = new(Ele_Fence, Options: "side"),
        ["double box"] = new(Ele_DoubleBox),
        ["curtain"] = new(Ele_Curtain, Shape.Curtain, "colour"),

        // Below the piece.
        ["ice"] = new(Ele_Ice),
        ["jam"] = new(Ele_Jam),
        ["marshmallow"] = new(Ele_Marshmallow_Lump),
        ["bear"] = new(Ele_BearBottomIce, Shape.Bear),
        ["bear place"] = new(Ele_RandomBearPos),

        // Above the piece.
        ["vine"] = new(Ele_Vine, Options: "unused"),
        ["ice brick"] = new(Ele_IceBrick),
        ["honey"] = new(Ele_Honey),
        ["ice box"] = new(Ele_IceBox),
        ["fly"] = new(Ele_Fly),

        // Instead of a piece.
        ["snow"] = new(Ele_Snow),
        ["chocolate"] = new(Ele_Chocolate),
        ["white chocolate"] = new(Ele_WhiteChoc),
        ["chocolate machine"] = new(Ele_ChocMachine),
        ["colour stone"] = new(Ele_ColourStone, Options: "colour"),
        ["hard stone"] = new(Ele_HardStone),
        ["popping candy"] = new(Ele_PoppingCandy),
        ["black candy"] = new(Ele_BlackCandy),
        ["honey bear"] = new(Ele_BearInHoney),
        ["egg"] = new(Ele_Egg),
        ["lamp"] = new(Ele_Lamp),
        ["mushroom"] = new(Ele_Mushroom),
        ["mail box"] = new(Ele_MailBox),
        ["cat nest"] = new(Ele_CatNest, Options: "cat"),
        ["magic stone"] = new(Ele_MagicStone, Options: "direction"),
        ["magic box"] = new(Ele_MagicBox),
        ["rocket shell"] = new(Ele_RocketShell, Options: "place"),
        ["drill"] = new(Ele_Drill, Options: "direction colour number number"),

        // Two by two cells instead of pieces.
        ["jelly cake"] = new(Ele_JellyCake, Shape.Square),
        ["jelly bomb"] = new(Ele_JellyBomb, Shape.Square),
        ["fruit dish"] = new(Ele_FruitDish, Shape.Square),
        ["safe box"] = new(Ele_SafeBox, Shape.Square),
        ["potion"] = new(Ele_Potion, Shape.Square, "colour colour colour colour"),
        ["collection creator"] = new(Ele_CollectionCreator, Shape.Square),
        ["creator place"] = new(Ele_CollectionCreatePos),
    };

    public static readonly Dictionary<string, GoalWord> Goals = new()
    {
        ["A"] = new(Mission_ColorA),
        ["B"] = new(Mission_ColorB),
        ["C"] = new(Mission_ColorC),
        ["D"] = new(Mission_ColorD),
        ["E"] = new(Mission_ColorE),
        ["F"] = new(Mission_ColorF),
        ["balloon"] = new(Mission_Balloon),
        ["collect A"] = new(Mission_CollectA),
        ["collect B"] = new(Mission_CollectB),
        ["liquorice"] = new(Mission_Liquorice),
        ["walnut"] = new(Mission_Walnut),
        ["shell"] = new(Mission_Pearl),
        ["coin"] = new(Mission_Coin),

        ["ice"] = new(Mission_Ice, PerElement: 1),
        ["jam"] = new(Mission_Jam),
        ["snow"] = new(Mission_Snow, PerElement: 1),
        ["chocolate"] = new(Mission_Chocolate, PerElement: 1),
        ["marshmallow"] = new(Mission_Marshmallow, PerElement: 1),
        ["colour stone"] = new(Mission_ColourStone, PerElement: 1),
        ["hard stone"] = new(Mission_HardStone, PerElement: 1),
        ["lamp"] = new(Mission_Lamp, PerElement: 1),
        ["bear"] = new(Mission_BearBottomIce, PerElement: 1),
        ["honey bear"] = new(Mission_BearInHoney),
        ["cat"] = new(Mission_Cat),
        ["mail"] = new(Mission_Mail),
        ["popping candy"] = new(Mission_PoppingCandy),
        ["safe box"] = new(Mission_SafeBox, PerElement: 1),
        ["fruit dish"] = new(Mission_FruitDish, PerElement: 8),
        ["potion"] = new(Mission_Potion, PerElement: 4),
        ["fly"] = new(Mission_FirstLevelFly),
        ["big fly"] = new(Mission_SecondLevelFly),

        // Special pieces fired, alone or combined.
        ["line"] = new(Mission_EffectHorVer),
        ["bomb"] = new(Mission_EffectBomb),
        ["rainbow"] = new(Mission_EffectColor),
        ["line + line"] = new(Mission_SwapHorVer),
        ["bomb + line"] = new(Mission_SwapBombHorVer),
        ["bomb + bomb"] = new(Mission_SwapBombBomb),
        ["rainbow + line"] = new(Mission_SwapColorHorVer),
        ["rainbow + bomb"] = new(Mission_SwapColorBomb),
        ["rainbow + rainbow"] = new(Mission_SwapColorColor),
        ["fish + line"] = new(Mission_SwapFishHorVer),
        ["fish + bomb"] = new(Mission_SwapFishBomb),
        ["fish + fish"] = new(Mission_SwapFishFish),
        ["rainbow + fish"] = new(Mission_SwapColorFish),
    };

    /// <summary>The special pieces that a charged helper makes.</summary>
    public static readonly Dictionary<string, SkillTypeEnum> Skills = new()
    {
        ["line"] = SkillType_Create_HorVerEffect,
        ["bomb"] = SkillType_Create_BombEffect,
        ["rainbow"] = SkillType_Create_ColorEffect,
        ["bomb + line"] = SkillType_Create_BombLineEffect,
        ["fish"] = SkillType_Create_FishEffect,
    };

    /// <summary>What a gift can turn into, in addition to the elements above.</summary>
    public static readonly Dictionary<string, MyElement> SpecialPieces = new()
    {
        ["horizontal"] = Ele_Horizontal,
        ["vertical"] = Ele_Vectical,
        ["bomb"] = Ele_Bomb,
        ["rainbow"] = Ele_Color,
        ["fish"] = Ele_Fish,
    };
}
