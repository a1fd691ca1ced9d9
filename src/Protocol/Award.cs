namespace Hedgerow;

/// <summary>One reward: an item and how much of it. Items that last for a time count in hours.</summary>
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

/// <summary>What is attached to a letter from the server.</summary>
public sealed class AwardInfo
{
    public string? id;

    /// <summary>Awards as text.</summary>
    public string? award;

    /// <summary>What the server is told once the award was given.</summary>
    public string? ap_id;
    public string? appversion;
    public long created_at;
}

/// <summary>Tells the server which awards were given.</summary>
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

/// <summary>What the server knows of an award.</summary>
public sealed class AwardSyncRespData
{
    public string? id;

    /// <summary>0 while the player has not had it.</summary>
    public int status;

    /// <summary>Awards as text.</summary>
    public string? award;

    /// <summary>Where it comes from.</summary>
    public string? from;
}
