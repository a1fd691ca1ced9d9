using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Reports something that happened in the game. Each kind of report has its own members.</summary>
public sealed class Proto_RecordReq() : ProtoReqBase<ProtoResponseBase>("background_log")
{
    /// <summary>The kind of report, like "level_start".</summary>
    public string id = "";

    [JsonExtensionData]
    public Dictionary<string, object?>? More { get; set; }
}
