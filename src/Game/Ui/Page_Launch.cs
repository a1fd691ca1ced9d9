namespace Hedgerow;

/// <summary>The reason for showing the launch page.</summary>
public enum ELaunchWindowType { None, Bg, Download, ResourcesLoading }

/// <summary>Covers the screen while the game starts and while the home page is rebuilt.
/// Not part of the page stack, because it exists before any page.</summary>
public sealed class Page_Launch : Component
{
    /// <summary>The shortest bar that still has round ends.</summary>
    const float MinProgress = 0.12f;

    const float FadeTime = 0.15f;

    [Node("Tran_Spines/Tran_spine_ui_login")] Node login = null!;
    [Node("Tran_Spines/Tran_spine_ui_logo")] Node logo = null!;
    [Node("Tran_Update")] Node update = null!;
    [Node("Tran_Update/Sld_DownloadingProgress")] ProgressBar Sld_DownloadingProgress = null!;
    [Node("Tran_Update/Txt_DownloadingProgress")] Label Txt_DownloadingProgress = null!;
    [Node("Tran_Spines/Tran_spine_ui_Loading")] Node flower = null!;
    [Node("Tran_ResourcesLoad")] Node loading = null!;
    [Node("Tran_ResourcesLoad/Sld_LoadProgress")] ProgressBar progress = null!;

    public void ShowUpdate(bool isTrue) => update.IsActive = isTrue;

    /// <summary>Shows the progress of a download, from 0 to 1, instead of the loading text.</summary>
    public void ShowDownload(float progress)
    {
        ShowUpdate(true);
        loading.IsActive = false;
        Sld_DownloadingProgress.Value = Math.Max(progress, MinProgress);
        Txt_DownloadingProgress.SetSimpleStr($"{progress * 100:0} %");
    }

    /// <summary>Shows or hides the loading text and the waiting characters. Hide them while the player has to read a page:
    /// the game isn't loading then, and the characters' feet would show below that page.</summary>
    public void ShowLoading(bool isTrue)
    {
        // Fade, as the page above does: otherwise they would vanish at once, and flash up before the first level covers them.
        foreach (Node node in (Node[])[login, flower, loading])
        {
            node.IsActive = true;
            node.FadeTo(isTrue ? 1 : 0, FadeTime).OnDone(() => node.IsActive = isTrue);
        }
    }

    /// <summary>Fades in above the pages that are open.</summary>
    public void Arrive()
    {
        Node.Alpha = 0;
        Node.FadeTo(1, FadeTime);
    }

    /// <summary>Fades out and removes the page.</summary>
    public void Leave() => Node.FadeTo(0, FadeTime).OnDone(Node.Destroy);

    /// <summary>Lets the bar grow to a share of its length.</summary>
    public void ShowProgress(float share, float seconds) => progress.GlideTo(share, seconds);

    /// <summary>Plays the entry animations of the title scene and the logo, then their idle animations.</summary>
    public void PlaySplashSpine()
    {
        logo.IsActive = true;
        foreach (Node node in (Node[])[login, logo])
            Util.PlaySpine(node, "in", onComplete: () => Util.PlaySpine(node, "breathe", loop: true));
    }
}
