using System.Collections;

namespace Hedgerow;

/// <summary>Downloads a level from the web, or from the developer's own machine, and plays it in place of all others.
/// To serve one, run <c>dotnet run --project tools/Levels -- convert FILE &gt; level.json</c>, then <c>python3 -m http.server</c> in the same folder.</summary>
public sealed partial class Permanent_GoldenFinger
{
    LevelRuntimeData? fetched;
    string levelUrl = GameConfig.Current.LevelUrl;

    /// <summary>Whether the downloaded level replaces all others. Has no effect before one is downloaded.</summary>
    public bool IsRemoteLevelConfigOpen
    {
        get;
        private set
        {
            field = value;
            ChooseLevel();
        }
    }

    /// <summary>The JSON text of the downloaded level; empty if there is none.</summary>
    public string RemoteLevelConfig => fetched?.LevelJsonStr ?? "";

    void ChooseLevel() => BattleHelper.LevelOverride = IsRemoteLevelConfigOpen ? fetched : null;

    /// <summary>Downloads a level. If the file is not a valid level, nothing changes.</summary>
    IEnumerator LoadRemoteLevel(string address) => HttpWrapper.instance.DoGetRequest(address, text =>
    {
        try
        {
            LevelRuntimeData level = BattleHelper.GetLevelRuntimeData(text);
            if (level.MissionDatas.Count == 0) throw new InvalidDataException("It has no goals");
            fetched = level;
            ChooseLevel();
        }
        catch (InvalidDataException error)
        {
            LogUtil.LogWarning($"{address} is not a level. {error.Message}");
        }
    });
}
