namespace Hedgerow;

/// <summary>A gift for a film: the button, or why there is none just now.</summary>
public sealed class FreeGiftRow : Component
{
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Btn_PlayAds")] MyButton Btn_PlayAds = null!;
    [Node("Loading")] Node Loading = null!;
    [Node("Countdown")] Countdown Countdown = null!;
    [Node("Txt_Note")] Label Txt_Note = null!;

    /// <summary>Called when the player wants to see the film.</summary>
    public Action? Clicked { set => Btn_PlayAds.Clicked = value; }

    /// <param name="award">What a film brings, as text.</param>
    /// <param name="pause">A countdown by its name, until which there are no films.</param>
    /// <param name="note">Why there are none at all, as a text key.</param>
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
