namespace Hedgerow;

/// <summary>The dessert kitchen: pieces from levels become foods, foods become the
/// desserts that are ordered, and each dessert is a plate more for the next box.</summary>
public sealed class Activity_Dessert : ActivityInfo
{
    public DessertActivityConfig cooking_config = new();

    /// <summary>How the kitchen is dressed: "christmas", or nothing for the usual look.</summary>
    public string theme = "";

    /// <summary>What the server knows of the player's kitchen.</summary>
    public DessertActivityData player_data = new();
}

public sealed class DessertActivityConfig
{
    public List<DessertActivityConfig_ChessChange> chess_change = [];
    public List<DessertActivityConfig_Order> order_config = [];

    /// <summary>The boxes, the one with the most plates last.</summary>
    public List<DessertActivityConfig_Reward> normal_reward = [];
}

/// <summary>What a food is made of.</summary>
public sealed class DessertActivityConfig_ChessChange
{
    /// <summary>The colour of its pieces and how many it takes: "Red=6".</summary>
    public string change = "";

    /// <summary>The food: "Flour=1".</summary>
    public string raw = "";
}

/// <summary>A dessert that can be ordered.</summary>
public sealed class DessertActivityConfig_Order
{
    public int order_id, score;

    /// <summary>Its foods: "Flour=2+Egg=1".</summary>
    public string raw = "";
    public string reward = "";
}

/// <summary>A box, and the plates that fill it.</summary>
public sealed class DessertActivityConfig_Reward
{
    public int count;
    public string reward = "";
}

/// <summary>How far a player is in the kitchen.</summary>
public sealed class DessertActivityData
{
    /// <summary>Below 0 until the player has won a level for it.</summary>
    public int score = -100;
    public int cycling;

    /// <summary>Pieces by their colour, and plates.</summary>
    public List<DessertActivityDataItem> items = [];

    /// <summary>The dessert that is ordered at each place.</summary>
    public List<int> Orders = [];
}

public sealed class DessertActivityDataItem
{
    public string id = "";
    public int count;
}

/// <summary>Tells the server how far the player is.</summary>
public sealed class Proto_DessertActivityReq() : ProtoReqBase<Proto_DessertActivityResp>("dessert")
{
    public string action = "update_data";
    public int cycling;
    public DessertActivityData player_data = new();
}

public sealed class Proto_DessertActivityResp : ProtoResponseBase;
