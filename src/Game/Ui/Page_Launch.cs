namespace Hedgerow;

/// <summary>Why the launch page is shown.</summary>
public enum ELaunchWindowType { None, Bg, Download, ResourcesLoading }

/// <summary>Covers the screen while the game starts and while the home page is made anew.
/// It stands outside the stack of pages, since it is there before them.</summary>
public sealed class Page_Launch : Component
{
    [Node("Tran_Spines/Tran_spine_ui_login")] Node login = null!;
    [Node("Tran_Spines/Tran_spine_ui_logo")] Node logo = null!;
    [Node("Tran_Update")] Node update = null!;
    [Node("Tran_Spines/Tran_spine_ui_Loading")] Node flower = null!;
    [Node("Tran_ResourcesLoad")] Node loading = null!;

    public void ShowUpdate(bool isTrue) => update.IsActive = isTrue;

    /// <summary>Shows or hides the words that say that the game is loading, and who waits there: while the player reads something it is not,
    /// and feet would look out below the page.</summary>
    public void ShowLoading(bool isTrue) => login.IsActive = flower.IsActive = loading.IsActive = isTrue;

    /// <summary>Lets the title scene and the logo come in; then both breathe.</summary>
    public void PlaySplashSpine()
    {
        logo.IsActive = true;
        foreach (Node node in (Node[])[login, logo])
            Util.PlaySpine(node, "in", onComplete: () => Util.PlaySpine(node, "breathe", loop: true));
    }
}
