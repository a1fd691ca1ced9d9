/*
 * Finds the goal, picture or sound of a piece by going from the most specific property to the most
 * general: the element first, then the effect, then the type or colour. Short overloads fill in
 * neutral values and pass on to one full overload, which holds the rules. Many names are built
 * from the names of enum members, so renaming a member also changes the sprite that is looked for.
 * If nothing fits, the result is a None value, an empty string or null, depending on the method,
 * and some of the picture lookups also log an error.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Maps pieces and elements to their goals, sprites and sounds.</summary>
public static partial class BattleHelper
{
    /// <summary>Sprites of goals that don't follow the naming rule, by which <see cref="Mission_HardStone"/> uses "target_HardStone".</summary>
    static readonly Dictionary<MissionTypeEnum, string> targetSprites = new()
    {
        [Mission_ColorA] = "target_Pieces_A", [Mission_ColorB] = "target_Pieces_B", [Mission_ColorC] = "target_Pieces_C",
        [Mission_ColorD] = "target_Pieces_D", [Mission_ColorE] = "target_Pieces_E", [Mission_ColorF] = "target_Pieces_F",
        [Mission_CollectA] = "target_CollectionA", [Mission_CollectB] = "target_CollectionB", [Mission_Ice] = "target_IceCake",
        [Mission_ColourStone] = "target_ColorStone", [Mission_Jam] = "target_jam", [Mission_Mail] = "target_mail", [Mission_Pearl] = "target_Shell",
    };

    /// <summary>
    /// Asks for the goal of an element alone. If it has none, the lookup still goes on to
    /// PiecesEffect_None and PiecesType_None.
    /// </summary>
    public static MissionTypeEnum GetPiecesMissionType(ItemTypeEnum item) => GetPiecesMissionType(PiecesType_None, PiecesEffect_None, item);

    /// <summary>Gets the goal that a piece or element counts for. The element's goal comes first, then the effect's, then the colour's.</summary>
    public static MissionTypeEnum GetPiecesMissionType(PiecesType pieces, PiecesEffectType effect, ItemTypeEnum item)
    {
        // Ladybirds are a goal in the rules, but they don't lower its counter.
        MissionTypeEnum goal = item == ItemType_Fly ? Mission_None : MissionControl.goalOf(item);
        // Reached with Mission_None if the element has no goal or is ItemType_Fly. A bomb of
        // colour A then counts for the bomb's goal if there is one, and otherwise for colour A.
        if (goal == Mission_None) goal = MissionControl.goalOf(effect);
        return goal == Mission_None ? MissionControl.goalOf(pieces) : goal;
    }

    /// <summary>Gets the sprite of a goal. For chocolate, it depends on the kinds of chocolate in the level.</summary>
    public static string? GetTargetSpriteName(MissionTypeEnum missionType, int levelId)
    {
        // The table wins over the naming rule. The rule cuts off the prefix by its length, so it
        // needs a value with a member name; a number without one is too short and would throw.
        string? name = targetSprites.GetValueOrDefault(missionType) ?? $"target_{missionType.ToString()["Mission_".Length..]}";
        if (missionType == Mission_Chocolate && (IsInBattle ? GetCurrentLevelRuntimeData() : GetLevelRuntimeData(levelId)) is { } level)
        {
            // During a level, the running level decides and levelId is ignored. If the level can't
            // be read, the name from the rule, "target_Chocolate", stays. A level with neither
            // kind gives null, which is logged below.
            name = (level.ExistBlackChocolate, level.ExistWhiteChocolate) switch
            {
                (true, true) => "target_chocolate",
                (true, false) => "target_BlackChocolate",
                (false, true) => "target_WhiteChocolate",
                _ => null,
            };
        }
        // Checks that the sprite exists, so that callers get null and not a name that can't be
        // loaded.
        if (name is not null && HasSprite(name)) return name;
        LogUtil.LogError($"The picture '{name}' for the goal {missionType} is missing");
        return null;
    }

    public static string GetPiecesSpriteName(PiecesType pieces, int level) => GetPiecesSpriteName(pieces, PiecesEffect_None, ItemType_None, level);

    /// <summary>
    /// Without a piece there is no colour, so ItemType_ColourStone gives an empty name and an error
    /// here.
    /// </summary>
    public static string GetPiecesSpriteName(ItemTypeEnum item, int level) => GetPiecesSpriteName(PiecesType_None, PiecesEffect_None, item, level);

    /// <summary>
    /// Describes the piece itself: an element in the same cell is left out by passing
    /// ItemType_None.
    /// </summary>
    public static string GetPiecesSpriteName(Pieces pieces) => GetPiecesSpriteName(pieces.PiecesType, pieces.EffectType, ItemType_None, pieces.ItemLevel);

    /// <summary>
    /// Magic stones need their direction as well, as in "Item_MagicStone_Top_2". Other elements are
    /// found by type and level.
    /// </summary>
    public static string GetPiecesSpriteName(ItemBase item) => item is ItemMagicStone stone
        ? $"Item_MagicStone_{NameOf(stone.Direction)}_{stone.ItemLevel}"
        : GetPiecesSpriteName(item.ItemType, item.ItemLevel);

    /// <summary>The name of a direction in sprite names: Top, Right, Down or Left.</summary>
    public static string NameOf(DirectionTypeEnum direction) => direction.ToString()["Direction_".Length..];

    /// <summary>
    /// Picks the overload by the runtime type. The typed variables matter: passing on the block
    /// itself would call this same method without end. Other blocks give an empty name, with no
    /// error.
    /// </summary>
    public static string GetPiecesSpriteName(BlockBase block) => block switch
    {
        Pieces pieces => GetPiecesSpriteName(pieces),
        ItemBase item => GetPiecesSpriteName(item),
        _ => "",
    };

    /// <summary>
    /// Holds the rules for the other overloads. The result is never null; an empty name means that
    /// there is no picture.
    /// </summary>
    public static string GetPiecesSpriteName(PiecesType pieces, PiecesEffectType effect, ItemTypeEnum item, int level)
    {
        bool isColoured = pieces is >= PiecesType_A and <= PiecesType_F;
        // Null from ItemSpriteName means that the element doesn't decide. A gift of PiecesType_C
        // then gives "Effect_Gift_C", but with a colour stone it skips that case and gives
        // "Item_ColourStone_C". Fish, line, bomb and colour effects come before the colour stone.
        // Liquorice outside levels 1 to 3 ends up empty.
        string name = ItemSpriteName(item, level) ?? effect switch
        {
            PiecesEffect_Gift or PiecesEffect_Chameleon when isColoured && item != ItemType_ColourStone =>
                $"Effect_{(effect == PiecesEffect_Gift ? "Gift" : "Chameleon")}_{Letter(pieces)}",
            PiecesEffect_Fish => "Effect_Fish1A",
            PiecesEffect_Vertical or PiecesEffect_Horizontal => "Effect_Vertical",
            PiecesEffect_Bomb => "Effect_Bomb",
            PiecesEffect_Color => "Effect_Color",
            _ => pieces switch
            {
                >= PiecesType_A and <= PiecesType_F => (item == ItemType_ColourStone ? "Item_ColourStone_" : "Pieces_") + Letter(pieces),
                PiecesType_CollectA => "Pieces_CollectA",
                PiecesType_CollectB => "Pieces_CollectB",
                PiecesType_Liquorice when level is >= 1 and <= 3 => $"Pieces_Liquorice_{level}",
                PiecesType_Walnut => $"Pieces_Walnut_{level}",
                PiecesType_Balloon => "Item_balloon",
                PiecesType_Shell => "Pieces_Shell",
                PiecesType_Coin => "Pieces_Coin",
                _ => "",
            },
        };
        if (name.Length == 0) LogUtil.LogError($"There is no picture for the piece {pieces} with {effect}, {item} and level {level}");
        return name;
    }

    /// <summary>Gets the icon of the pieces that charge the mascot's skill.</summary>
    public static string GetBattleSkillIcon(PiecesType pieces)
    {
        // The range check also protects Letter, which has meaningful results only for the six
        // colours.
        if (pieces is >= PiecesType_A and <= PiecesType_F) return "icon_bg4_" + Letter(pieces);
        LogUtil.LogError($"There is no skill icon for the colour {pieces}");
        return "";
    }

    /// <summary>
    /// Fish, lines and bombs come first because their outlines don't depend on a colour. The range
    /// check must stay above the cases that call Letter. GetEffectPiecesOutline takes an empty name
    /// to mean no outline.
    /// </summary>
    public static string GetPiecesOutlineSpriteName(Pieces pieces) => pieces.EffectType switch
    {
        PiecesEffect_Fish => "Effect_Fish_Outline",
        PiecesEffect_Vertical or PiecesEffect_Horizontal => "Effect_Vertical_Outline",
        PiecesEffect_Bomb => "Effect_Bomb_Outline",
        _ when pieces.PiecesType is < PiecesType_A or > PiecesType_F => "",
        PiecesEffect_Chameleon => $"Effect_Chameleon_{Letter(pieces.PiecesType)}_Outline",
        PiecesEffect_Gift => $"Effect_Gift_{Letter(pieces.PiecesType)}_Outline",
        _ => $"Pieces_{Letter(pieces.PiecesType)}_Outline",
    };

    /// <summary>Gets the sprite of a flying fish, including what it carries.</summary>
    public static string GetPiecesOutlineSpriteName(FishFlyInfo flight)
    {
        string name = flight.fishMixType switch
        {
            FishMix_None or FishMix_FishFish => "Effect_Fish",
            FishMix_LineVertical or FishMix_LineHorizontal => "Effect_Fish_Line",
            FishMix_Bomb => "Effect_Fish_Bomb",
            _ => "",
        };
        // An empty name stays empty, so that "_Jam" alone is never returned. A fish with a bomb
        // and jam gives "Effect_Fish_Bomb_Jam".
        return name.Length > 0 && flight.attachJam ? name + "_Jam" : name;
    }

    /// <summary>
    /// Gifts are the only effect with a glow of their own; a fish or bomb of PiecesType_B glows as
    /// "Pieces_B_Glow".
    /// </summary>
    public static string GetPiecesGlowSpriteName(Pieces pieces) => pieces.PiecesType is < PiecesType_A or > PiecesType_F
        ? ""
        : $"{(pieces.EffectType == PiecesEffect_Gift ? "Effect_Gift" : "Pieces")}_{Letter(pieces.PiecesType)}_Glow";

    public static string? GetPieceAudioName(ItemTypeEnum item) => GetPieceAudioName(PiecesType_None, PiecesEffect_None, item, 0);

    /// <summary>
    /// Null means no special sound, as for a plain coloured piece. A listed element is heard
    /// instead of the gift or piece that it is with.
    /// </summary>
    public static string? GetPieceAudioName(PiecesType pieces, PiecesEffectType effect, ItemTypeEnum item, int level) => item switch
    {
        ItemType_IceCake => "sfx_ice",
        ItemType_Vine => "sfx_cirrus",
        ItemType_JellyCake or ItemType_JellyBomb => "sfx_jellycake_match",
        ItemType_Jam => "sfx_jam_grow",
        _ when effect == PiecesEffect_Gift => "sfx_giftbox_match",
        _ => pieces switch
        {
            PiecesType_Walnut => "sfx_pieces_walnut",
            PiecesType_Liquorice => "sfx_obstruct",
            PiecesType_Coin => "sfx_coin_collect",
            _ => null,
        },
    };

    /// <summary>
    /// Counts from A, so PiecesType_C gives 'A' + 2 = 'C'. This needs the six colours to have
    /// consecutive values in the enum, and callers check the range first.
    /// </summary>
    static char Letter(PiecesType pieces) => (char)('A' + (int)pieces - (int)PiecesType_A);

    /// <summary>Gets the sprite of an element: a single one, like "Item_Vine", or one for each level, like "Item_Snow_2".</summary>
    static string? ItemSpriteName(ItemTypeEnum item, int level)
    {
        // Colour stones have one sprite per colour. White chocolate has a sprite only at level 2.
        if (item is ItemType_None or ItemType_ColourStone) return null;
        // At other levels, null lets GetPiecesSpriteName go on with the effect and the piece.
        if (item == ItemType_WhiteChoc) return level == 2 ? "Item_WhiteChoc_B" : null;
        if (item == ItemType_Potion) return "target_Potion";
        // The numbered pictures of jam are the corners between its cells.
        if (item == ItemType_Jam) return "Item_Jam";
        string name = $"Item_{item.ToString()["ItemType_".Length..]}";
        // A sprite without a number is preferred if it exists. The numbered name is returned
        // unchecked, so a missing picture is not noticed here.
        return HasSprite(name) ? name : $"{name}_{level}";
    }

    /// <summary>
    /// Also false while there is no ResourceManager; elements then get their numbered names, and
    /// goals get no picture.
    /// </summary>
    static bool HasSprite(string name) => ResourceManager.instance is { } resources && resources.Exists(name);
}
