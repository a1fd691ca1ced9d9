using System.Globalization;

namespace Hedgerow;

/// <summary>An ingredient, and the number of pieces of one colour that it costs.</summary>
public sealed record DessertFood(string Id, string Colour, int Pieces, string Picture)
{
    /// <summary>The icon of a piece of that colour.</summary>
    public string PieceIcon => Colour switch
    {
        "Red" => "taget_qizi_A",
        "Yellow" => "taget_qizi_F",
        _ => "taget_qizi_D",
    };
}

/// <summary>A dessert that can be ordered.</summary>
/// <param name="Needs">Required pieces by colour. Empty for a dessert that can't be made.</param>
public sealed record DessertRecipe(int Id, int Score, string Reward, string Picture, IReadOnlyList<string> Foods, IReadOnlyDictionary<string, int> Needs)
{
    public int Coins { get; } = (int)CommonHelper.ConvertAwards(Reward).Where(award => award.Id == ItemId.Gold).Sum(award => award.Count);
}

/// <summary>The desserts of the kitchen and their ingredients.</summary>
public sealed class DessertCookbook
{
    static readonly string[]
        Desserts = ["tp_icon_01hfb", "tp_icon_02bd", "tp_icon_03qq", "tp_icon_04mkl", "tp_icon_05ttq", "tp_icon_06qfdg", "tp_icon_07nydg", "tp_icon_08tlms"],
        ChristmasDesserts = ["ct_gift_1", "ct_gift_2", "ct_gift_3", "ct_gift_4", "ct_gift_5", "ct_gift_6", "ct_gift_7", "ct_gift_8"];

    /// <param name="theme">The theme's name as sent by the server. Empty for the normal look.</param>
    public DessertCookbook(DessertActivityConfig config, string theme = "")
    {
        Theme = theme switch
        {
            "" => EDessertActivityTheme.Normal,
            "christmas" => EDessertActivityTheme.Christmas,
            _ => EDessertActivityTheme.None,
        };
        Foods = [.. from row in config.chess_change
                    from pieces in Amounts(row.change).Take(1)
                    from food in Amounts(row.raw).Take(1)
                    select new DessertFood(food.Id, pieces.Id, pieces.Count, PictureOf(food.Id))];
        Recipes = [.. config.order_config.Select(Read)];
        Boxes = config.normal_reward;
    }

    public EDessertActivityTheme Theme { get; }

    public IReadOnlyList<DessertFood> Foods { get; }

    public IReadOnlyList<DessertRecipe> Recipes { get; }

    public List<DessertActivityConfig_Reward> Boxes { get; }

    bool IsChristmas => Theme == EDessertActivityTheme.Christmas;

    public DessertRecipe? Find(int id) => Recipes.FirstOrDefault(recipe => recipe.Id == id);

    /// <summary>Finds the next order for a place where a dessert was just made: the next recipe in the book, or the first one after the last.</summary>
    public DessertRecipe After(DessertRecipe made) => Recipes.SkipWhile(recipe => recipe != made).Skip(1).FirstOrDefault() ?? Recipes[0];

    /// <summary>Returns one order for each place. Keeps existing orders and replaces missing or unknown ones
    /// with consecutive recipes from the book.</summary>
    public List<int> Fill(IReadOnlyList<int> orders, int places, int first) =>
        [.. Enumerable.Range(0, places)
            .Select(place => place < orders.Count && Find(orders[place]) is { } known ? known.Id : Recipes[(first + place) % Recipes.Count].Id)];

    /// <summary>Adds up the required pieces of each colour. If an ingredient is unknown, the dessert has no needs and can't be made.</summary>
    DessertRecipe Read(DessertActivityConfig_Order order)
    {
        (string Id, int Count)[] parts = [.. Amounts(order.raw)];
        Dictionary<string, int> needs = [];
        foreach ((string id, int count) in parts)
        {
            if (Foods.FirstOrDefault(food => food.Id == id) is not { } food)
            {
                LogUtil.LogError($"The dessert {order.order_id} needs '{id}', which has no recipe");
                needs.Clear();
                break;
            }
            needs[food.Colour] = needs.GetValueOrDefault(food.Colour) + count * food.Pieces;
        }
        string[] pictures = IsChristmas ? ChristmasDesserts : Desserts;
        return new DessertRecipe(order.order_id, order.score, order.reward,
            pictures[Math.Clamp(order.order_id, 1, pictures.Length) - 1], [.. parts.Select(part => part.Id)], needs);
    }

    string PictureOf(string food) => food switch
    {
        "Flour" => IsChristmas ? "ct_bg_9" : "bql_cailiao_qiaokeli",
        "Egg" => IsChristmas ? "ct_bg_8" : "bql_cailiao_naiyou",
        _ => IsChristmas ? "ct_bg_7" : "bql_cailiao_niunai",
    };

    /// <summary>Parses a list such as "Flour=2+Egg=1". Entries without a valid amount are skipped.</summary>
    static IEnumerable<(string Id, int Count)> Amounts(string text)
    {
        foreach (string part in text.Split('+'))
            if (part.Split('=') is [var id, var amount, ..] && int.TryParse(amount, CultureInfo.InvariantCulture, out int count) && count > 0)
                yield return (id, count);
    }
}
