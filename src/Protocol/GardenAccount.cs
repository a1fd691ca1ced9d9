namespace Hedgerow;

/// <summary>Signs in with a server account, with which a player can continue on any device.</summary>
public sealed class Proto_GardenAccountReq() : ProtoReqBase<Proto_GardenAccountResp>("garden_account")
{
    public const int MinNameLength = 4, MaxNameLength = 16, MinPasswordLength = 8, MaxPasswordLength = 100;

    public string? name, password;

    /// <summary>Whether to create the account. It then belongs to this device's player.</summary>
    public bool is_new;
}

public sealed class Proto_GardenAccountResp : ProtoResponseBase
{
    /// <summary>The statuses of a failed sign-in.</summary>
    public const int WrongPassword = 1, NameTaken = 2, TooManyTries = 3;

    /// <summary>The account's public id.</summary>
    public string? social_id;

    /// <summary>Proves in each request that the account is the player's. It must never be logged.</summary>
    public string? social_token;
}

/// <summary>Requests the friends of a player: the other accounts in the team, all others if there are only a few, and some animals of the garden.</summary>
public sealed class Proto_GardenFriendsReq() : ProtoReqBase<Proto_GardenFriendsResp>("garden_friends");

public sealed class Proto_GardenFriendsResp : ProtoResponseBase
{
    public List<string> friends = [];
}
