namespace Hedgerow;

/// <summary>Signs in with an account of the server, which leads to the same player on every machine.</summary>
public sealed class Proto_GardenAccountReq() : ProtoReqBase<Proto_GardenAccountResp>("garden_account")
{
    public const int ShortestName = 4, LongestName = 16, ShortestPassword = 8, LongestPassword = 100;

    public string? name, password;

    /// <summary>Whether to make it. Then it belongs to this machine's player.</summary>
    public bool is_new;
}

public sealed class Proto_GardenAccountResp : ProtoResponseBase
{
    /// <summary>Why the player is not let in.</summary>
    public const int WrongPassword = 1, NameTaken = 2, TooManyTries = 3;

    /// <summary>The account as others may know it.</summary>
    public string? social_id;

    /// <summary>Shows in each request whose account it is. It must never be logged.</summary>
    public string? social_token;
}

/// <summary>Asks for the friends of whoever has an account: all others who have one, and some animals of the garden.</summary>
public sealed class Proto_GardenFriendsReq() : ProtoReqBase<Proto_GardenFriendsResp>("garden_friends");

public sealed class Proto_GardenFriendsResp : ProtoResponseBase
{
    public List<string> friends = [];
}
