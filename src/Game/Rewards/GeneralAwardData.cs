using System.Numerics;

namespace Hedgerow;

/// <summary>How awards appear on their page: a single one flies in from where it was won, or all appear in place.</summary>
public enum EGeneralAwardShowType { FlyIn, InPlace }

/// <summary>Positions on the award page for a certain number of awards, relative to the page's centre, and the scale of each award.</summary>
public sealed record GeneralAwardPageLayoutData(IReadOnlyList<Vector2> AwardPos, float AwardScale,
    Vector2 TitlePos, Vector2 SpecialTitlePos, Vector2 DesPos, Vector2 ContinuePos);

/// <summary>
/// Awards that a page shows and then sends to the home page, and what happens next. Doesn't grant anything:
/// the caller must grant the awards before opening the page, so that nothing is lost if the game is closed in the meantime.
/// </summary>
public class GeneralAwardData
{
    /// <summary>Horizontal distance of the outer columns from the centre, in a row of three and in a row of two.</summary>
    const float Column = 328.7f, HalfColumn = 168;

    /// <summary>Scale of a single award, of one of a few, and of one of many.</summary>
    const float SingleSize = 1.5f, FewSize = 1.25f, ManySize = 1.1f;

    /// <summary>Vertical positions for up to 3, 6, 9, 12 and 15 awards: of the rows,
    /// then of the title, the second title, the text below the awards and the invitation to continue.</summary>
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

    /// <summary>Creates the usual presentation: all awards appear in place, and input is blocked until they have reached the home page.</summary>
    public GeneralAwardData(List<Award> awards) => (Awards, ShowType, IsBlockInteract) = (awards, EGeneralAwardShowType.InPlace, true);

    public List<Award> Awards { get; set; } = [];

    /// <summary>Called when all awards have landed and their counters have stopped.</summary>
    public Action? HandleOnAllAniComplete { get; set; }

    /// <summary>Called when all awards have appeared on the page.</summary>
    public Action? HandleOnAwardFlyInComplete { get; set; }

    /// <summary>Called when the player sends the awards to the home page.</summary>
    public Action? HandleOnAwardStarFly { get; set; }

    public EGeneralAwardShowType ShowType { get; set; }

    /// <summary>World position from which an award flies in, and its scale at the start and at the end.</summary>
    public Vector2 FlyInStartPos { get; set; }

    public float FlyInStartScale { get; set; } = 0.7f;
    public float FlyInEndScale { get; set; } = SingleSize;

    /// <summary>Scale factor of awards that appear in place.</summary>
    public float EndScaleCoefficient { get; set; } = 1;

    /// <summary>Whether input is blocked until all awards have reached the home page. Props always block it.</summary>
    public bool IsBlockInteract { get; set; }

    /// <summary>Whether the awards fly to the counters of the home page.</summary>
    public bool IsFlyInPageCity { get; set; } = true;

    /// <summary>Called when the page has closed.</summary>
    public Action? HandleOnCloseAction { get; set; }

    /// <summary>Called when the last award has landed.</summary>
    public Action? HandleOnCityAwardFlyComplete { get; set; }

    /// <summary>Awards granted together with these, which are shown on a page of their own when these have reached the home page.
    /// Their coins aren't included in the counter until then.</summary>
    public GeneralAwardData? Next { get; set; }

    /// <summary>The widgets that fly to the home page.</summary>
    public List<AwardObjBase> AwardObjList { get; set; } = [];

    /// <summary>Localisation keys of the title, the text below the awards, and a second title. Without a title, the page congratulates the player.</summary>
    public string Title { get; set; } = "";

    public string Des { get; set; } = "";
    public string SpecialTitle { get; set; } = "";

    /// <summary>The page layouts for one award, for two awards, and so on.</summary>
    public virtual IReadOnlyList<GeneralAwardPageLayoutData> PageLayoutDatas => [.. Enumerable.Range(1, Heights.Length * 3).Select(LayoutOf)];

    /// <summary>Creates the widget for one of a given number of awards.</summary>
    /// <param name="scale">Its scale when it appears in place. Awards that fly in have their own scales.</param>
    public virtual AwardObjBase? CreateAwardObj(Award award, Node parent, float scale, int awards)
    {
        if (Sol_Award.Initialization(parent) is not { } widget) return null;
        Place(widget, scale);
        widget.LoadData(award);
        return widget;
    }

    /// <summary>Opens the award page with these awards.</summary>
    public void Show() => GameManager.instance.Window.ShowWindow(nameof(Page_AwardGeneral), [this]);

    /// <summary>Passes the widgets to the home page, which lets them fly to their counters.
    /// Removes widgets without an award, and all widgets if the home page isn't visible.</summary>
    /// <param name="message">The message that starts the flight. There is one for awards of a page and one for purchased items.</param>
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

    /// <summary>Continues with what follows when these awards have reached the home page.</summary>
    public void End()
    {
        HandleOnAllAniComplete?.Invoke();
        Next?.Show();
    }

    /// <summary>Moves a widget to its starting position and gives it its initial scale.</summary>
    /// <param name="scale">The scale of an award that appears in place.</param>
    protected void Place(AwardObjBase widget, float scale)
    {
        if (ShowType == EGeneralAwardShowType.FlyIn)
        {
            widget.Node.WorldPosition = FlyInStartPos;
            widget.Node.Scale = new Vector2(FlyInStartScale);
            return;
        }
        widget.Node.Scale = new Vector2(scale * EndScaleCoefficient);
        if (widget.GetAnimationTransform() is { } growing) growing.Scale = Vector2.Zero;
    }

    static GeneralAwardPageLayoutData LayoutOf(int awards)
    {
        (float[] rows, float title, float specialTitle, float des, float goOn) = Heights[(awards - 1) / 3];
        float scale = awards switch { 1 => SingleSize, <= 3 => FewSize, <= 12 => ManySize, _ => 1 };
        return new([.. Enumerable.Range(0, awards).Select(PlaceOf)], scale, new(0, title), new(0, specialTitle), new(0, des), new(0, goOn));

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
