namespace Hedgerow;

/// <summary>The common part of both pages of a collection: background, title, remaining time, and the bar of the current stage.</summary>
public abstract class CollectionPage : PopupPage
{
    [Node("SafePanel/Frame")] Image Frame = null!;
    [Node("SafePanel/Frame/Tran_Purple")] Node Tran_Purple = null!;
    [Node("SafePanel/Frame/Tran_Red")] Node Tran_Red = null!;
    [Node("SafePanel/Frame/Img_Title")] Label Img_Title = null!;
    [Node("SafePanel/Frame/ProgressSlider")] CollectionBar ProgressSlider = null!;
    [Node("SafePanel/Frame/LeftTime")] protected Countdown LeftTime = null!;

    protected CollectionPage() => IsHandleShadeClick = true;

    /// <summary>The collection that the page was opened for. It may end while the page is open.</summary>
    protected Collection Collection { get; private set; } = null!;

    public override void InitData(object?[]? args)
    {
        if (TimedEvents.instance.Collection is not { } running)
        {
            ReturnBack();
            return;
        }
        Collection = running;
        SpriteLoader.instance.LoadSprite(Frame, $"collect_frame_{running.Look.Colour}");
        Tran_Purple.IsActive = running.Look.Colour == "purple";
        Tran_Red.IsActive = !Tran_Purple.IsActive;
        Img_Title.SetStr(running.Look.Title);
        ProgressSlider.Show(running, running.Count);
        Show();
    }

    /// <summary>Shows the content specific to the derived page.</summary>
    protected abstract void Show();
}
