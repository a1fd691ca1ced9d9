/*
 * Provides pages that write down what the window system does to them, so that tests can check the
 * order of events. A test calls TestPage.Start once on a fresh TestGame; it puts templates for the
 * page classes into a bundle of their own, boots the game and halts it at a message. When a test
 * then opens or closes pages, the overridden lifecycle methods pass a word to Record, which
 * appends to the static Calls and then runs Reaction. The sealed classes differ just in window
 * type, in flags set by their constructors, or in methods that throw or open a further page.
 */
using System.Text;

namespace Hedgerow.Tests;

/// <summary>Base class of pages that record their lifecycle events. Also adds their templates to the game.</summary>
abstract class TestPage : MyUIBase
{
    /// <summary>
    /// Entries read like "A.load": the class name without "Page_Test", a dot and the event. The
    /// list is static and outlives a game, so Start empties it.
    /// </summary>
    public static readonly List<string> Calls = [];

    /// <summary>Called after each event, for pages that react to it.</summary>
    public static Action<TestPage, string>? Reaction { get; set; }

    public override EWindowType WindowType => EWindowType.Popup;

    string Short => GetType().Name["Page_Test".Length..];

    /// <summary>Starts the game only up to its overlays, so that all pages come from the test.</summary>
    public static void Start(TestGame game)
    {
        // Calls and Reaction are reset before the boot, so that nothing from an earlier test is
        // counted or runs while this game starts.
        Elements.Use(typeof(TestPage).Assembly);
        Calls.Clear();
        Reaction = null;
        // IsSubclassOf leaves out TestPage itself, and a new page class is picked up without being
        // listed here. The appended name gets a template although no class bears it.
        AddTemplates(typeof(TestPage).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TestPage)))
            .Select(type => type.Name).Append("Page_TestWithoutClass"));
        // A game that requires an update stops at a message.
        GameManager.Boot(game.World).IsEnableAssetBundleUpdate = true;
        // These are set before RunUntil takes its first step, so the start sequence meets them
        // when it goes on.
        MemoryHelper.SetForceUpdate(true);
        MemoryHelper.SetForceUpdateAppVersion(GameConfig.Current.VersionName);
        // The box may not exist during the first steps, hence the null pattern before IsShow.
        game.RunUntil(() => Permanent_Tips.instance is { } box && box.IsShow());
        Permanent_Tips.instance.ShowCloseBtn(true);
        // Closing directly instead of pressing a button runs no answer of the message. Tests use
        // this same box, so it must have its cross and be gone before they begin.
        Permanent_Tips.instance.Close();
    }

    /// <summary>Adds templates with these names to the game, in a downloaded bundle that takes precedence over the shipped ones.</summary>
    static void AddTemplates(IEnumerable<string> names)
    {
        const string own = "testpages.ab", mapFile = "asset2abmap.ab";
        string folder = Directory.CreateDirectory(PathTool.DownloadAssetBundlePath_Save).FullName;
        DataAsset shippedMap = Bundle.Open(Path.Combine(PathTool.AssetBundlePath, mapFile)).Load<DataAsset>(PathTool.Asset2abMapName)!;
        // Starting from the shipped map keeps shipped assets findable, because the new map is
        // saved whole and not as a difference.
        var map = JsonHelper.DeserializeObject<Dictionary<string, string>>(shippedMap.Text)!;
        var templates = new BundleWriter();
        foreach (string name in names)
        {
            using var data = new MemoryStream();
            // The inner using ends the writer, and so flushes it, before ToArray reads the bytes;
            // leaveOpen keeps the stream for that.
            using (var to = new BinaryWriter(data, Encoding.UTF8, leaveOpen: true)) Element.Parse($"<Page name=\"{name}\"/>", name).Write(to);
            templates.Add(AssetKind.Template, name, data.ToArray());
            map[name] = own;
        }
        templates.Save(Path.Combine(folder, own));
        var newMap = new BundleWriter();
        newMap.Add(AssetKind.Data, PathTool.Asset2abMapName, Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(map)));
        newMap.Save(Path.Combine(folder, mapFile));

        var list = JsonHelper.DeserializeObject<ABConfig>(GameManager.BuiltIn.Load<DataAsset>(PathTool.ABConfigNameWithoutExtension)!.Text)!;
        // Both bundles need an entry in the list; the indexer replaces one that exists and adds
        // one that doesn't. The result goes to the persistent path, and the built-in list stays as
        // it is.
        foreach (string name in (string[])[own, mapFile]) list.BundleInfoList[name] = new SingleBundleInfo { bundleName = name, bundleHash128 = "test" };
        File.WriteAllText(PathTool.ABConfigPath_Persistent, JsonHelper.SerializeObject(list));
    }

    public override void InitData(object?[]? args) => Record("init", args);

    public override void LoseFocusAndNotHide() => Record("covered");

    protected override void OnLoadedUIObj() => Record("load");

    protected override void OnAllComeInAnimationComplete() => Record("in");

    protected override void OnReshow(object?[]? args) => Record("reshow", args);

    protected override void OnReshowAndRefocus(object?[]? args) => Record("reshow+focus", args);

    protected override void OnReshowAndNotRefocus(object?[]? args) => Record("reshow-focus", args);

    protected override void OnRefocusAndNotReshow(object?[]? args) => Record("uncovered", args);

    protected override void OnRefocus(object?[]? args) => Record("focus", args);

    protected override void OnHideAndLoseFocus() => Record("hide+focus");

    protected override void OnLoseFocus() => Record("lose");

    protected override void OnHide() => Record("hide");

    protected override void OnRelease() => Record("release");

    /// <summary>
    /// Arguments are joined to the event without a separator, and null ones add nothing: Page_TestA
    /// reshown with "x" and 1 gives "A.reshowx1". The entry is added before Reaction runs, so
    /// events that a reaction causes follow the one that caused them.
    /// </summary>
    void Record(string what, object?[]? args = null)
    {
        Calls.Add($"{Short}.{what}{string.Concat(args ?? [])}");
        Reaction?.Invoke(this, what);
    }
}

sealed class Page_TestHome : TestPage
{
    public override EWindowType WindowType => EWindowType.SceneBaseWindow;
}

sealed class Page_TestA : TestPage;

sealed class Page_TestB : TestPage;

/// <summary>Has all features of the game's popups.</summary>
sealed class Page_TestPopup : TestPage
{
    public Page_TestPopup() => IsCallSystemBack = IsShowShade = IsHandleShadeClick = IsPlayShadeInAnimation =
        IsPlayShadeOutAnimation = IsPlayCommonInAnimation = IsPlayCommonOutAnimation = true;
}

sealed class Page_TestShade : TestPage
{
    public Page_TestShade() => IsShowShade = true;
}

sealed class Page_TestFull : TestPage
{
    public override EWindowType WindowType => EWindowType.FullScreen;
}

/// <summary>Doesn't hide earlier pages of the same layer.</summary>
sealed class Page_TestBeside : TestPage
{
    public Page_TestBeside() => IsHideSameWindowTypeWindow = false;
}

/// <summary>Closes all earlier pages.</summary>
sealed class Page_TestAlone : TestPage
{
    public Page_TestAlone() => IsDestroyAllFormerWindow = true;
}

sealed class Page_TestInLevels : TestPage
{
    public Page_TestInLevels() => LoadScene = ESceneType.BattleScene;
}

/// <summary>Fails because a part is missing.</summary>
sealed class Page_TestBroken : TestPage
{
    /// <summary>
    /// Throws instead of recording, so Calls gets no "Broken.load" and Reaction isn't run for it.
    /// </summary>
    protected override void OnLoadedUIObj() => throw new InvalidOperationException("no button");
}

/// <summary>Fails whenever it loses or gets the focus.</summary>
sealed class Page_TestUnstable : TestPage
{
    /// <summary>
    /// Four events throw here; combined ones such as OnHideAndLoseFocus still record as in
    /// TestPage.
    /// </summary>
    protected override void OnHide() => Fail();

    protected override void OnLoseFocus() => Fail();

    protected override void OnRefocus(object?[]? args) => Fail();

    protected override void OnReshow(object?[]? args) => Fail();

    static void Fail() => throw new InvalidOperationException("no focus");
}

/// <summary>Opens another page during its own initialisation.</summary>
sealed class Page_TestNested : TestPage
{
    public override void InitData(object?[]? args)
    {
        // Recording first puts "Nested.init" ahead of whatever Page_TestA records, since that page
        // is opened while this call is still running.
        base.InitData(args);
        GameManager.instance.Window.ShowWindow("Page_TestA");
    }
}
