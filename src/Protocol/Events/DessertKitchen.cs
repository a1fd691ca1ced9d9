namespace Hedgerow;

/// <summary>The dessert kitchen event: pieces from levels are turned into ingredients, and these into the
/// desserts that are ordered. Each dessert earns a plate, and a number of plates opens the next box.</summary>
public sealed class Activity_Dessert : ActivityInfo
{
    public DessertActivityConfig cooking_config = new();

    /// <summary>The kitchen's decoration: "christmas", or empty for the usual look.</summary>
    public string theme = "";

    /// <summary>The player's progress as stored on the server.</summary>
    public DessertActivityData player_data = new();
}

public sealed class DessertActivityConfig
{
    public List<DessertActivityConfig_ChessChange> chess_change = [];
    public List<DessertActivityConfig_Order> order_config = [];

    /// <summary>The boxes, in ascending order of their plates.</summary>
    public List<DessertActivityConfig_Reward> normal_reward = [];
}

/// <summary>The pieces that an ingredient is made of.</summary>
public sealed class DessertActivityConfig_ChessChange
{
    /// <summary>The colour and number of the pieces, like "Red=6".</summary>
    public string change = "";

    /// <summary>The ingredient, like "Flour=1".</summary>
    public string raw = "";

    /// <summary>The name of the ingredient, for readers of the calendar.</summary>
    public string name = "";
}

/// <summary>A dessert that can be ordered.</summary>
public sealed class DessertActivityConfig_Order
{
    public int order_id, score;

    /// <summary>The ingredients, like "Flour=2+Egg=1".</summary>
    public string raw = "";
    public string reward = "";

    /// <summary>The name of the dessert, for readers of the calendar.</summary>
    public string name = "";
}

/// <summary>A box of awards, and the number of plates that opens it.</summary>
public sealed class DessertActivityConfig_Reward
{
    public int count;
    public string reward = "";
}

/// <summary>A player's progress in the kitchen.</summary>
public sealed class DessertActivityData
{
    /// <summary>Below 0 until the player has won a level that counts for the event.</summary>
    public int score = -100;
    public int cycling;

    /// <summary>The numbers of pieces, by colour, and of plates.</summary>
    public List<DessertActivityDataItem> items = [];

    /// <summary>The ids of the desserts that are ordered, one for each place.</summary>
    public List<int> Orders = [];
}

public sealed class DessertActivityDataItem
{
    public string id = "";
    public int count;
}

/// <summary>Sends the player's progress to the server.</summary>
public sealed class Proto_DessertActivityReq() : ProtoReqBase<Proto_DessertActivityResp>("dessert")
{
    public string action = "update_data";
    public int cycling;
    public DessertActivityData player_data = new();
}

public sealed class Proto_DessertActivityResp : ProtoResponseBase
{
    /// <summary>The progress as stored on the server.</summary>
    public DessertActivityData? player_data;
}
