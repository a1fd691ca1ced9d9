using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The collection's bar across the home page.
/// New items from levels drop into it, and the awards of all stages that become full are shown.</summary>
public sealed class CollectionEntrance : HomeEntrance<Page_CollectionActivity>
{
    const float RestTime = 0.15f, LeaveTime = 0.4f;

    /// <summary>Time to look at awards that have no page, in seconds, and the horizontal distance between them in world units.</summary>
    const float GlanceTime = 0.3f, GlanceGap = 2.1f;

    /// <summary>Where new items appear, relative to the left end of the bar: below its countdown, beside the items that drop into the column there.</summary>
    static readonly Vector2 below = new(215, -250);

    /// <summary>Stages whose progress is still to be animated.</summary>
    List<CollectionStep> steps = [];

    bool isFilling, isLeaving;

    /// <summary>The collection whose bar the player has seen since the home page was opened.</summary>
    Collection? shown;

    [Node("")] MotionPlayer banner = null!;
    [Node("Bar")] CollectionBar Bar = null!;
    [Node("Time")] Countdown Time = null!;

    static Collection? Running => TimedEvents.instance.Collection;

    static bool IsNew => Running is { State: ECollectionActivityTimeState.NoJoin, IsExplained: false };

    protected override bool IsOpen => isFilling || Running is not null;

    protected override bool IsOfEvent => true;

    bool IsInSight => Node.IsActiveInTree && Home.IsFocusWindow;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA];

    /// <summary>Rearranges the button columns at the sides, which make room for the bar.</summary>
    protected override void OnBegin() =>
        this.Subscribe(DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA, static () => MessageDispatcher.SendMessage(DispatcherName.UPDATE_CITY_HOME_BTNPOS));

    protected internal override void OnClick()
    {
        if (Running is { } collection)
            GameManager.instance.Window.ShowWindow(collection.State == ECollectionActivityTimeState.NoJoin ? nameof(Page_CollectionActivityOpen) : Page);
    }

    protected override void OnLoad()
    {
        if (isFilling || isLeaving || Running is not { } collection) return;
        if (shown is not null && shown != collection && IsInSight)
        {
            Leave();
            return;
        }
        shown = collection;
        Bar.Show(collection, collection.Count);
        Time.Show(collection.Countdown);
        if (IsNew) OpenInTurn(ECityActionId.ShowCollectActivityOpen, nameof(Page_CollectionActivityOpen), static () => IsNew);
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowCollectionProgressAni,
            Count = collection.NewCount,
            Sprite = collection.Look.Icon,
            Into = (Bar.Target, below),
            Take = Take,
            Then = done => Run(Fill(done)),
            OpensPage = collection.NewSteps.Any(OpensPage),
        });
    }

    /// <summary>Lets the bar leave if the player can see it. The columns below it stay where they are until then.</summary>
    protected override void Hide()
    {
        if (isLeaving) return;
        if (shown is not null && IsInSight) Leave();
        else base.Hide();
    }

    void Leave()
    {
        (isLeaving, shown) = (true, null);
        banner.Play("leave");
        Delay(LeaveTime, () =>
        {
            isLeaving = Node.IsActive = false;
            banner.Reset();
            // The next collection may have started in the meantime.
            Load();
            Home.LoadBtnBarPosAni();
        });
    }

    bool Take(bool isDoubled)
    {
        if (Running is not { NewCount: > 0 } collection) return false;
        isFilling = true;
        steps = collection.TakeGain(isDoubled);
        return true;
    }

    IEnumerator Fill(Action done)
    {
        // Show all awards on a single page, so that the player is interrupted only once.
        List<CollectionStep> won = steps.FindAll(OpensPage);
        int last = won.Count > 0 ? steps.IndexOf(won[^1]) : -1, lastFull = steps.FindLastIndex(static step => step.IsFull);
        try
        {
            for (int i = 0; i < steps.Count; i++)
            {
                CollectionStep step = steps[i];
                // Block the player while an award page is still to come. Otherwise it would open on top of whatever page the player goes to.
                bool isHeld = i <= last;
                if (isHeld) yield return Wait.Until(() => Home.IsFocusWindow);
                else if (i > lastFull) done();
                using (isHeld ? GameManager.instance.Window.Block(this) : null)
                {
                    yield return Wait.Real(Bar.Fill(step) + RestTime, () => Home.IsLevelAwaited);
                    // The previous award would hide the next one.
                    if (step.IsFull) yield return Wait.Until(() => !Home.IsPlayingFlyAnimation || (i != last && Home.IsLevelAwaited));
                }
                if (!step.IsFull) continue;
                // Don't let awards fly while another page covers the home page, because that would bring back the home page's buttons.
                if (Home.IsFocusWindow && SingleAwardOf(step.Stage) is { } award) FlyHome(award);
                // Floating awards would stay in front of the next level's page.
                if (i < last && step.Stage.award_type.Length > 0 && !Home.IsLevelAwaited) FloatContents(step.Stage);
                Bar.GiveAward();
                if (i != last) continue;
                List<AwardBoxBaseData> prizes = [.. won.Select(static each => each.Stage)];
                List<Award> awards = CommonHelper.MergeAwards([.. prizes.SelectMany(static prize => CommonHelper.ConvertAwards(prize.award))]);
                yield return Home.IsLevelAwaited ? ShowBriefly(awards) : HandOut(prizes, awards);
            }
            GameManager.instance.Audio.PlayAudio("sfx_peice_fly");
        }
        finally
        {
            isFilling = false;
            done();
        }
        Load();
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_CITY_HOME_BTNPOS);
    }

    /// <summary>Whether a stage is full and shows its award on a page. A single award without a box needs no page.</summary>
    static bool OpensPage(CollectionStep step) => step.IsFull && SingleAwardOf(step.Stage) is null;

    static Award? SingleAwardOf(AwardBoxBaseData prize) => prize.award_type.Length == 0
        && CommonHelper.ConvertAwards(prize.award) is [var award] ? award : null;

    /// <summary>Lets an award fly from the bar directly to its counter.</summary>
    void FlyHome(Award award) => CreateFlight([award]).FlyHome();

    GeneralAwardData CreateFlight(List<Award> awards)
    {
        var flight = new GeneralAwardData { ShowType = EGeneralAwardShowType.FlyIn, FlyInStartPos = Bar.AwardPlace };
        flight.AwardObjList = [.. awards.Select(award => flight.CreateAwardObj(award, Home.Node, scale: 1, awards: 1)).OfType<AwardObjBase>()];
        return flight;
    }

    /// <summary>Shows awards side by side below the bar, without a page, to a player who is waiting for the next level.</summary>
    IEnumerator ShowBriefly(List<Award> awards)
    {
        using IDisposable blocked = GameManager.instance.Window.Block(this);
        GeneralAwardData flight = CreateFlight(awards);
        float x = -(flight.AwardObjList.Count - 1) * GlanceGap / 2;
        foreach (AwardObjBase widget in flight.AwardObjList)
        {
            // When they leave the page to fade out, they must not disappear behind it.
            Util.SetCanvasSortingOrder(widget.Node, Home.SortingOrder + 1);
            widget.Node.MoveToWorld(new Vector2(x, Bar.AwardPlace.Y - GlanceGap), GlanceTime / 2).Ease(Eases.OutBack);
            x += GlanceGap;
        }
        yield return Wait.Real(GlanceTime);
        flight.FlyHome();
    }

    /// <summary>Shows what is in the box of a stage while the next stage fills. The page with all awards comes at the end.</summary>
    void FloatContents(AwardBoxBaseData prize) => Permanent_FloatAwards.instance.ShowFloatAwards(
        [.. CommonHelper.ConvertAwards(prize.award).Select(award => new FloatAwardData { Award = award, Pos = Bar.AwardPlace })], new Vector2(0.5f, 0), 0.2f);

    /// <summary>Shows awards that have already been granted. A single one flies out of the bar or comes in its box;
    /// those of several stages are shown together.</summary>
    IEnumerator HandOut(List<AwardBoxBaseData> prizes, List<Award> awards)
    {
        bool isClosed = false;
        (string page, object shown) = prizes is [{ award_type.Length: > 0 } only]
            ? (nameof(Page_AwardBoxOpenNew), (object)BoxOf(only.award_type, awards))
            : (nameof(Page_AwardGeneral), new GeneralAwardData_Collection(awards)
            {
                ShowType = awards.Count == 1 ? EGeneralAwardShowType.FlyIn : EGeneralAwardShowType.InPlace, FlyInStartPos = Bar.AwardPlace,
            });
        GameManager.instance.Window.ShowWindow(page, [shown], onClosed: () => isClosed = true);
        yield return Wait.Until(() => isClosed);
    }

    /// <summary>Returns the opening of a stage's box, with the same look as on the bar.</summary>
    CollectionAwardBoxOpenDataBase BoxOf(string type, List<Award> awards)
    {
        AwardBoxSpineData look = CommonHelper.GetAwardBoxOrGift(type);
        CollectionAwardBoxOpenDataBase box =
            look.SpineName == CollectionAwardBoxOpenDataBox.Chest ? new CollectionAwardBoxOpenDataBox() : new CollectionAwardBoxOpenDataGift();
        (box.Awards, box.SkinName, box.FromePage, box.BoxFlyStartPos) = (awards, look.SkinName, "city_collection", Bar.AwardPlace);
        return box;
    }
}
