using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Tells the server something that happened in the game. Each kind has members of its own.</summary>
public sealed class Proto_RecordReq() : ProtoReqBase<ProtoResponseBase>("background_log")
{
    /// <summary>The kind, like "level_start".</summary>
    public string id = "";

    [JsonExtensionData]
    public Dictionary<string, object?>? More { get; set; }
}
