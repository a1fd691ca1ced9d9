using System.Numerics;

namespace Hedgerow;

/// <summary>How awards come to their page: one of them from where it was won, or all in their places.</summary>
public enum EGeneralAwardShowType { FlyIn, InPlace }

/// <summary>Where things stand on the award page for some number of awards, from its middle.</summary>
public sealed record GeneralAwardPageLayoutData(IReadOnlyList<Vector2> AwardPos,
    Vector2 TitlePos, Vector2 SpecialTitlePos, Vector2 DesPos, Vector2 ContinuePos);

/// <summary>
/// Awards that a page shows and then lets fly home, and what follows. It gives nothing to the player:
/// whoever opens the page has done so before, so that nothing is lost when the game ends on the way.
/// </summary>
public class GeneralAwardData
{
    /// <summary>One column aside of the middle, and half of that for the last two.</summary>
    const float Column = 328.7f, HalfColumn = 168;

    /// <summary>How large a single award is, one of a few in a row, and one of many.</summary>
    const float SingleSize = 1.5f, FewSize = 1.25f, ManySize = 1.1f;

    /// <summary>For up to three awards, six, nine, twelve, fifteen: the heights of their rows,
    /// then those of the title, the second title, the line below and the invitation to go on.</summary>
    static readonly (float[] Rows, float Title, float SpecialTitle, float Des, float Continue)[] Heights =
    [
        ([128], 640, 475, -190, -590),
        ([245, -37.3f], 640, 540, -265, -590),
        ([407.4f, 125.5f, -142.6f], 730, 650, -370, -590),
        ([436.3f, 153.8f, -116, -371.6f], 760, 720, -565, -675),
        ([510, 275, 40, -195, -430], 790, 750, -600, -690),
    ];

    public GeneralAwardData()
    {
    }

    /// <summary>As most awards are celebrated: all in their places, and nobody plays on before they are home.</summary>
    public GeneralAwardData(List<Award> awards) => (Awards, ShowType, IsBlockInteract) = (awards, EGeneralAwardShowType.InPlace, true);

    public List<Award> Awards { get; set; } = [];

    /// <summary>Called when all has landed and its counters have come to rest.</summary>
    public Action? HandleOnAllAniComplete { get; set; }

    /// <summary>Called when all awards stand on the page.</summary>
    public Action? HandleOnAwardFlyInComplete { get; set; }

    /// <summary>Called when the player sends them home.</summary>
    public Action? HandleOnAwardStarFly { get; set; }

    public EGeneralAwardShowType ShowType { get; set; }

    /// <summary>Where an award comes from that flies in, in the world, and how large it is there and in the end.</summary>
    public Vector2 FlyInStartPos { get; set; }

    public float FlyInStartScale { get; set; } = 0.7f;
    public float FlyInEndScale { get; set; } = SingleSize;

    /// <summary>How large awards are that appear in their places.</summary>
    public float EndScaleCoefficient { get; set; } = 1;

    /// <summary>Whether the player has to wait until everything is home. Helpers are always waited for.</summary>
    public bool IsBlockInteract { get; set; }

    /// <summary>Whether the awards fly to the counters of the home page.</summary>
    public bool IsFlyInPageCity { get; set; } = true;

    /// <summary>Called when the page has closed.</summary>
    public Action? HandleOnCloseAction { get; set; }

    /// <summary>Called when the last award has landed.</summary>
    public Action? HandleOnCityAwardFlyComplete { get; set; }

    /// <summary>Awards that the player was given together with these, and that have their page when these are home.
    /// The counter shows their coins no earlier.</summary>
    public GeneralAwardData? Next { get; set; }

    /// <summary>What flies home.</summary>
    public List<AwardObjBase> AwardObjList { get; set; } = [];

    /// <summary>Keys of the title, of the line below the awards, and of a second title. Without any the page congratulates.</summary>
    public string Title { get; set; } = "";

    public string Des { get; set; } = "";
    public string SpecialTitle { get; set; } = "";

    /// <summary>Where things stand for one award, for two, and so on.</summary>
    public virtual IReadOnlyList<GeneralAwardPageLayoutData> PageLayoutDatas => [.. Enumerable.Range(1, Heights.Length * 3).Select(LayoutOf)];

    /// <summary>Makes the widget of one of so many awards.</summary>
    public virtual AwardObjBase? CreateAwardObj(Award award, Node parent, int awards)
    {
        if (Sol_Award.Initialization(parent) is not { } widget) return null;
        Place(widget, ShowType == EGeneralAwardShowType.FlyIn ? 1 : awards switch { 1 => SingleSize, <= 3 => FewSize, <= 12 => ManySize, _ => 1 });
        widget.LoadData(award);
        return widget;
    }

    /// <summary>Opens the award page for them.</summary>
    public void Show() => GameManager.instance.Window.ShowWindow(nameof(Page_AwardGeneral), [this]);

    /// <summary>Hands the widgets over to the home page, which flies them to their counters.
    /// Where the player is elsewhere nothing has to fly, and neither has a widget without an award.</summary>
    /// <param name="message">How they fly: as awards of a page, or as things that were bought.</param>
    public void FlyHome(string message = DispatcherName.FLY_PROPS_INHOMEPAGE)
    {
        bool isHome = GameManager.instance.Window.GetUIBase<Page_City>() is { Node.IsActiveInTree: true };
        foreach (AwardObjBase widget in AwardObjList.Where(widget => !isHome || widget.Config is null).ToArray())
        {
            AwardObjList.Remove(widget);
            widget.Node.Destroy();
        }
        foreach (AwardObjBase widget in AwardObjList)
        {
            widget.Node.SetParent(GameManager.instance.RootCanvas!.Node);
            widget.FadeEffect();
        }
        if (isHome)
        {
            MessageDispatcher.SendMessage(null, message, this);
            return;
        }
        HandleOnCityAwardFlyComplete?.Invoke();
        End();
    }

    /// <summary>Goes on with what follows when these awards are home.</summary>
    public void End()
    {
        HandleOnAllAniComplete?.Invoke();
        Next?.Show();
    }

    /// <summary>Puts a widget where it comes in, as large as it is there.</summary>
    protected void Place(AwardObjBase widget, float size)
    {
        if (ShowType == EGeneralAwardShowType.FlyIn)
        {
            widget.Node.WorldPosition = FlyInStartPos;
            widget.Node.Scale = new Vector2(size * FlyInStartScale);
            return;
        }
        widget.Node.Scale = new Vector2(size * EndScaleCoefficient);
        if (widget.GetAnimationTransform() is { } growing) growing.Scale = Vector2.Zero;
    }

    static GeneralAwardPageLayoutData LayoutOf(int awards)
    {
        (float[] rows, float title, float specialTitle, float des, float goOn) = Heights[(awards - 1) / 3];
        return new([.. Enumerable.Range(0, awards).Select(PlaceOf)], new(0, title), new(0, specialTitle), new(0, des), new(0, goOn));

        Vector2 PlaceOf(int index)
        {
            (int row, int column) = Math.DivRem(index, 3);
            float x = (awards - row * 3) switch
            {
                1 => 0,
                2 => (column * 2 - 1) * HalfColumn,
                _ => (column - 1) * Column,
            };
            return new(x, rows[row]);
        }
    }
}
