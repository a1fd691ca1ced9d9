namespace Hedgerow;

/// <summary>One reward: an item and its amount. Items that last for a limited time are counted in hours.</summary>
public sealed class Award
{
    /// <summary>A key of the item table.</summary>
    public string Id = "";
    public float Count;

    public Award() { }

    public Award(string id, float count) => (Id, Count) = (id, count);

    public override string ToString() => $"{Id}={AwardText.Count(Count)}";
}

/// <summary>Rewards that are given together.</summary>
public sealed class Awards
{
    public List<Award> awards = [];

    public Awards() { }

    public Awards(IEnumerable<Award> list) => awards = [.. list];
}

/// <summary>The awards attached to a letter from the server.</summary>
public sealed class AwardInfo
{
    public string? id;

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string? award;

    /// <summary>The id with which the game confirms that the awards were given.</summary>
    public string? ap_id;
    public string? appversion;
    public long created_at;
}

/// <summary>Confirms the awards that the game has given. The reply lists those that are still due.</summary>
public sealed class Proto_AwardSyncReq() : ProtoReqBase<Proto_AwardSyncResp>("sync_award_payback")
{
    public List<AwardSyncReqData> clist = [];
}

public sealed class Proto_AwardSyncResp : ProtoResponseBase
{
    public List<AwardSyncRespData> slist = [];
}

/// <summary>An award that was given.</summary>
public sealed class AwardSyncReqData
{
    public string? id;
}

/// <summary>The server's record of an award.</summary>
public sealed class AwardSyncRespData
{
    public string? id;

    /// <summary>0 until the player has received it.</summary>
    public int status;

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string? award;

    /// <summary>The kind of gift that it comes from, like "letter" or "code".</summary>
    public string? from;

    /// <summary>For awards from letters, the time at which the letter was written, in seconds since 1970. Otherwise 0.</summary>
    public long created_at;
}
