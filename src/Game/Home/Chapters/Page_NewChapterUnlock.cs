using System.Numerics;

namespace Hedgerow;

/// <summary>Celebrates a new chapter and shows its card.</summary>
public sealed class Page_NewChapterUnlock : MyUIBase
{
    const float ScaleTime = 0.3f;

    /// <summary>Seconds until the padlock opens in the animation of the page.</summary>
    const float OpenTime = 0.86f;

    /// <summary>Minimum time in seconds that the page stays open. Otherwise hasty players would leave while the chapter still looks locked.</summary>
    const float SeenTime = 1.5f;

    [Node("SafePanel/Tran_Center/Tran_Effect")] Node Tran_Effect = null!;
    [Node("SafePanel/Tran_Center/Tran_Item")] Node Tran_Item = null!;
    [Node("SafePanel/Tran_Center/Lock")] Figure Lock = null!;
    [Node("SafePanel/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_NewChapterUnlock()
    {
        IsShowShade = IsPlayShadeInAnimation = true;
        ShadeOutTime = ScaleTime;
    }

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        int chapterId = UserDataManager.instance.GetMaxUnlockChapterId();
        if (Sol_ChapterItem.Initialization(Tran_Item) is { } card
            && ConfigUtil.ConfigChapterData.TryGetValue(chapterId, out ConfigChapter? chapter))
        {
            card.InitData(chapter);
            card.Open(OpenTime);
        }
        Delay(OpenTime, () => Lock.Play("open"));
        Node.Scale = Vector2.Zero;
        Node.ScaleTo(1, ScaleTime).Ease(Eases.OutBack);
        GameManager.instance.Audio.PlayAudio("sfx_Chapter_Unlock");
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Continue.Clicked += OnContinueBtnClick;
        ResourceManager.instance.LoadEffect("fx_ui_continue", Btn_Continue.Node, SortingOrder - 1);
        ResourceManager.instance.LoadEffect("fx_UI_unlock_backglow", Tran_Effect, SortingOrder - 1);
    }

    void OnContinueBtnClick()
    {
        Btn_Continue.IsInteractable = false;
        Delay((float)Math.Max(0, SeenSince + SeenTime - Node.World.RealTime), Leave);
    }

    /// <summary>Shrinks the page and closes it. The shade disappears with its bright rays, because the garden would look dark after them.</summary>
    void Leave()
    {
        Permanent_Shade.instance.Close(playAnim: true, null, Node.Name);
        Node.World.Tweens.KillAll(Node);
        Node.ScaleTo(0, ScaleTime).Ease(Eases.InBack).OnDone(() => ReturnBack());
    }
}
