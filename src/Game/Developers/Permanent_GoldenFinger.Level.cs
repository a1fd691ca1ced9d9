using System.Collections;

namespace Hedgerow;

/// <summary>A level that lies somewhere on the web, or on the developer's own machine, played in place of all others.
/// Any address serves: <c>dotnet run --project tools/Levels -- convert FILE &gt; level.json</c>, then <c>python3 -m http.server</c> beside it.</summary>
public sealed partial class Permanent_GoldenFinger
{
    LevelRuntimeData? fetched;
    string levelUrl = GameConfig.Current.LevelUrl;

    /// <summary>Whether the level that was fetched is played wherever a level is. Without one, levels are their own.</summary>
    public bool IsRemoteLevelConfigOpen
    {
        get;
        private set
        {
            field = value;
            ChooseLevel();
        }
    }

    /// <summary>The level's text as it was fetched last; empty before.</summary>
    public string RemoteLevelConfig => fetched?.LevelJsonStr ?? "";

    void ChooseLevel() => BattleHelper.LevelInPlaceOfAll = IsRemoteLevelConfigOpen ? fetched : null;

    /// <summary>What is no level changes nothing.</summary>
    IEnumerator LoadRemoteLevel(string address) => HttpWrapper.instance.DoGetRequest(address, text =>
    {
        try
        {
            fetched = BattleHelper.GetLevelRuntimeData(text);
            ChooseLevel();
        }
        catch (InvalidDataException error)
        {
            LogUtil.LogWarning($"{address} is no level. {error.Message}");
        }
    });
}
