namespace Hedgerow;

/// <summary>A gift for watching a film: the button, or the reason why no film is available.</summary>
public sealed class FreeGiftRow : Component
{
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Btn_PlayAds")] MyButton Btn_PlayAds = null!;
    [Node("Loading")] Node Loading = null!;
    [Node("Countdown")] Countdown Countdown = null!;
    [Node("Txt_Note")] Label Txt_Note = null!;

    /// <summary>Called when the player presses the button to watch the film.</summary>
    public Action? Clicked { set => Btn_PlayAds.Clicked = value; }

    /// <param name="award">The award for a film, as text.</param>
    /// <param name="pause">Name of a countdown during which no films are available, or null.</param>
    /// <param name="note">Localisation key of the reason why no films are available at all, or null.</param>
    /// <param name="whenOver">Called when the countdown has run out.</param>
    public void Show(string award, string? pause, string? note, Action whenOver)
    {
        if (CommonHelper.ConvertAwards(award) is [var first, ..]) Txt_Count.SetPropStr(first);
        bool isPaused = pause is not null && Countdowns.Running(pause) is not null, isOffered = !isPaused && note is null;
        bool isReady = AdsSDKManager.instance.IsPreloadRewardAds();
        Btn_PlayAds.Node.IsActive = isOffered && isReady;
        Loading.IsActive = isOffered && !isReady;
        Countdown.Node.IsActive = isPaused;
        Txt_Note.Node.IsActive = !isPaused && note is not null;
        if (isPaused) Countdown.Show(pause!, whenOver);
        else if (note is not null) Txt_Note.SetStr(note);
    }
}
