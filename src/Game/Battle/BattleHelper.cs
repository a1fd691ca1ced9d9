using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Data from a level file that is needed before the level is played.</summary>
public sealed class LevelRuntimeData
{
    public required string LevelJsonStr { get; init; }

    /// <summary>Number of elements in the level, by type.</summary>
    public required Dictionary<MyElement, int> ElementDatas { get; init; }

    /// <summary>The goals and their target counts.</summary>
    public required OrderedDictionary<MissionTypeEnum, int> MissionDatas { get; init; }

    public bool ExistBlackChocolate => ElementDatas.ContainsKey(Ele_Chocolate);
    public bool ExistWhiteChocolate => ElementDatas.ContainsKey(Ele_WhiteChoc);
}

/// <summary>Helpers for levels: level files, positions, sorting orders and names.</summary>
public static partial class BattleHelper
{
    internal static readonly Dictionary<string, LevelRuntimeData> levelRuntimeDatas = [];
    static FishMovingData? fishMovingData;

    /// <summary>A level that a developer is testing. If set, it is played instead of any other level.</summary>
    public static LevelRuntimeData? LevelOverride { get; set; }

    public static bool IsInBattle => BattleManager.instance is not null;

    /// <summary>Whether the player has run out of moves and may still continue the level.</summary>
    public static bool CanContinueLevel => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_WaitForReborn };

    public static string GetLevelIdStr(int levelId) => $"Level_{levelId}";

    public static LevelRuntimeData? GetLevelRuntimeData(int levelId)
    {
        if (LevelOverride is { } tried) return tried;
        string name = GetLevelIdStr(levelId);
        if (levelRuntimeDatas.TryGetValue(name, out LevelRuntimeData? known)) return known;
        if (ResourceManager.instance.LoadAsset<DataAsset>(name) is not { } file)
        {
            LogUtil.LogError($"Level {levelId} has no file '{name}'");
            return null;
        }
        try
        {
            return levelRuntimeDatas[name] = GetLevelRuntimeData(file.Text);
        }
        catch (InvalidDataException error)
        {
            LogUtil.LogError($"'{name}' can't be played. {error.Message}");
            return null;
        }
    }

    /// <summary>Replaces the text of a level, for tools and tests.</summary>
    public static void SetLevelText(int levelId, string levelFile) => levelRuntimeDatas[GetLevelIdStr(levelId)] = GetLevelRuntimeData(levelFile);

    public static LevelRuntimeData GetLevelRuntimeData(string levelFile)
    {
        var elements = new Dictionary<MyElement, int>();
        GameDirector.getInstance().loadElementTypeWithData(levelFile, elements);
        return new LevelRuntimeData
        {
            LevelJsonStr = levelFile,
            ElementDatas = elements,
            MissionDatas = GameDirector.getInstance().loadMissionWithData(levelFile),
        };
    }

    /// <summary>Preloads a level file on a worker thread.</summary>
    public static void PreloadLevelRuntimeData(int levelId)
    {
        string name = GetLevelIdStr(levelId);
        if (levelRuntimeDatas.ContainsKey(name)) return;
        ResourceManager.instance.LoadAssetAsync(name, asset =>
        {
            if (asset is not DataAsset file) return;
            Loom.RunWorkThreadThenMainThread(() => _ = file.Text, () => GetLevelRuntimeData(levelId));
        });
    }

    public static LevelRuntimeData? GetCurrentLevelRuntimeData()
    {
        if (IsInBattle) return GetLevelRuntimeData(BattleManager.instance.CurrentLevelId);
        LogUtil.LogError("No level is running");
        return null;
    }

    /// <summary>Loads the configuration of the rules. Must run before any level is read.</summary>
    public static void PreloadMatchThreeConfig()
    {
        MatchLog.Receiver = LogUtil.LogWarning;
        if (ResourceManager.instance.LoadAsset<DataAsset>("MatchThreeConfig") is { } tuning)
        {
            using var text = new StringReader(tuning.Text);
            MatchConfig.Cof_SetConfigData(text);
        }
    }

    /// <summary>Parses cells written as "(2,3)", column first.</summary>
    /// <param name="source">Where the text comes from, for error messages.</param>
    public static List<CoordinateInt> ReadCells(string text, char separator, string source)
    {
        var cells = new List<CoordinateInt>();
        foreach (string part in text.Split(separator))
        {
            string[] cell = part.Trim('(', ')').Split(',');
            if (cell.Length == 2 && int.TryParse(cell[0], out int column) && int.TryParse(cell[1], out int row)) cells.Add(new CoordinateInt(column, row));
            else LogUtil.LogError($"{source} '{part}' is not a cell like (2,3)");
        }
        return cells;
    }

    /// <summary>Gets the centre of a cell.</summary>
    public static Vector2 GetPos(int column, int row)
    {
        MatchVec2 point = GameDirector.getInstance().pointForColumnRow(column, row);
        return new Vector2(point.x, point.y);
    }

    /// <summary>Places a view in a cell. Uses the local position, so that it is also right while the board shakes.</summary>
    public static void SetPos(Node node, int column, int row) => node.Position = GetPos(column, row);

    /// <summary>Sets the sorting order of everything drawn under a node. Orders of the board are multiplied by ten.</summary>
    public static void SetRendererSortingOrder(Node node, int order, bool multiply = true) =>
        Util.SetRendererSortingOrder(node, multiply ? order * 10 : order, includeChildren: true, includeInactive: true);

    /// <summary>Draws each part of a view above the previous one, all within one layer of the board.</summary>
    public static void StackRenderers(Node node, int order, bool multiply = true)
    {
        int next = multiply ? order * 10 : order;
        foreach (Visual visual in node.GetAll<Visual>()) visual.Order = next++;
    }

    public static void SetParticleSortingOrder(Node node, int order, bool multiply = true) => Util.SetParticleSortingOrder(node, multiply ? order * 10 : order);

    public static bool IsTop(CoordinateInt direction) => direction.equal(CoorDirection_Top);
    public static bool IsTopLeft(CoordinateInt direction) => direction.equal(CoorDirection_TopLeft);
    public static bool IsTopRight(CoordinateInt direction) => direction.equal(CoorDirection_TopRight);
    public static bool IsDown(CoordinateInt direction) => direction.equal(CoorDirection_Bottom);
    public static bool IsDownLeft(CoordinateInt direction) => direction.equal(CoorDirection_BottomLeft);
    public static bool IsDownRight(CoordinateInt direction) => direction.equal(CoorDirection_BottomRight);
    public static bool IsLeft(CoordinateInt direction) => direction.equal(CoorDirection_Left);
    public static bool IsRight(CoordinateInt direction) => direction.equal(CoorDirection_Right);

    /// <summary>Gets the counter of a goal on the level page.</summary>
    public static Node? GetMissionNode(MissionTypeEnum missionType) => BattleManager.instance.CurrentBattleUIData.GetMissionObj(missionType);

    /// <summary>Gets the flight paths of fish.</summary>
    public static FishMovingData GetFishMovingData() => fishMovingData ??= ResourceManager.instance.LoadAsset<DataAsset>("fishMovingData") is { } file
        && JsonHelper.DeserializeObject<FishMovingData>(file.Text) is { } data ? data : new FishMovingData();

    /// <summary>Gets the number of stars for the current score.</summary>
    public static int GetStar()
    {
        GameDirector director = GameDirector.getInstance();
        int score = director.getCurrentScore();
        return score >= director.getThreeStarScore() ? 3 : score >= director.getTwoStarScore() ? 2 : score >= director.getOneStarScore() ? 1 : 0;
    }

    /// <summary>Gets the timed variant of a counted prop, or the counted variant of a timed one.</summary>
    public static string GetPropWithInfinitePropMapValue(string propId) => ConfigUtil.FindItem(propId) switch
    {
        null => "",
        { IsInfiniteProp: 1 } => ItemId.Counted(propId),
        _ => ItemId.Timed(propId),
    };
}
