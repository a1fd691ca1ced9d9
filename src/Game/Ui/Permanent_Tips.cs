using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The message box: a text, a title if wanted, and one button or two. A second message takes the place of the first.</summary>
public sealed class Permanent_Tips : SingletonWindow<Permanent_Tips>
{
    const float FrameWidth = 1056, LowestFrame = 900, RoomAroundText = 660;
    const string UsualTitle = "common_notice";

    [Node("Tran_Frame")] Node Tran_Frame = null!;
    [Node("Tran_Frame/Btn_Close")] MyButton Btn_Close = null!;
    [Node("Tran_Frame/Tran_Title")] Node Tran_Title = null!;
    [Node("Tran_Frame/Tran_Title/Txt_Title")] Label Txt_Title = null!;
    [Node("Tran_Frame/Tran_TwoBtn")] Node Tran_TwoBtn = null!;
    [Node("Tran_Frame/Tran_TwoBtn/Btn_Left")] MyButton Btn_Left = null!;
    [Node("Tran_Frame/Tran_TwoBtn/Btn_Left/Txt_LeftBtn")] Label Txt_LeftBtn = null!;
    [Node("Tran_Frame/Tran_TwoBtn/Btn_Right")] MyButton Btn_Right = null!;
    [Node("Tran_Frame/Tran_TwoBtn/Btn_Right/Txt_RightBtn")] Label Txt_RightBtn = null!;
    [Node("Tran_Frame/Tran_OneBtn")] Node Tran_OneBtn = null!;
    [Node("Tran_Frame/Tran_OneBtn/Btn_Center")] MyButton Btn_Center = null!;
    [Node("Tran_Frame/Tran_OneBtn/Btn_Center/Txt_Center")] Label Txt_Center = null!;
    [Node("Tran_Frame/Txt_TipsContent")] Label Txt_TipsContent = null!;

    Action? _handleLeft, _handleRight, _handleCnter, handleBack;
    IDisposable? block;
    int messages;

    public override EWindowType WindowType => EWindowType.Tips;
    public override bool IsCallSystemBack => true;
    public override bool IsBlockSystemBack => true;
    public override bool IsBlockOpenWindow => true;

    /// <summary>Shows a message with one button. All texts are keys.</summary>
    /// <param name="onBack">What the key that leads back does besides closing the box; usually nothing.</param>
    public void Show(string title, string tips, Action? handleCenter = null, string center = "common_ok", Action? onBack = null)
    {
        Begin(Tran_OneBtn, tips);
        Txt_Center.SetStr(center);
        (_handleCnter, handleBack) = (handleCenter, onBack);
        PlayAnimation(isIn: true);
        SetTitle(title);
    }

    public void Show(string tips, Action? handleCenter = null, string center = "common_ok") => Show(UsualTitle, tips, handleCenter, center);

    /// <summary>Shows a question with two buttons.</summary>
    public void Show(string title, string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel")
    {
        Begin(Tran_TwoBtn, tips);
        (_handleLeft, _handleRight) = (handleLeft, handleRight);
        Txt_LeftBtn.SetStr(left);
        Txt_RightBtn.SetStr(right);
        PlayAnimation(isIn: true);
        SetTitle(title);
    }

    public void Show(string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel") =>
        Show(UsualTitle, tips, handleLeft, handleRight, left, right);

    /// <summary>Shows or hides the cross in the corner, for this message and all after it. Without it the player can't go back either.</summary>
    public void ShowCloseBtn(bool isTrue) => Btn_Close.Node.IsActive = isTrue;

    protected override void Created()
    {
        base.Created();
        Btn_Left.Clicked += () => Answer(_handleLeft);
        Btn_Right.Clicked += () => Answer(_handleRight);
        Btn_Center.Clicked += () => Answer(_handleCnter);
        Btn_Close.Clicked += OnCloseBtnClick;
    }

    protected override void OnClose()
    {
        ClearHandlers();
        // A box that is closed on its way in or out never hears the end of its motion.
        EndBlock();
    }

    protected override void OnSystemBack()
    {
        if (!Btn_Close.Node.IsActive) return;
        Action? back = handleBack;
        Close();
        back?.Invoke();
    }

    protected override void PlayAnimation(bool isIn, Action? onComplete = null)
    {
        block ??= GameManager.instance.Window.Block(this);
        GameManager.instance.Audio.PlayAudio(isIn ? "sfx_ShowPopup" : "sfx_ClosePopup");
        Util.PlayAnimation(Tran_Frame, isIn ? "Commonpanel_in_Anim" : "Commonpanel_out_Anim", () =>
        {
            EndBlock();
            onComplete?.Invoke();
        });
    }

    void Begin(Node buttons, string tips)
    {
        messages++;
        ClearHandlers();
        Show();
        Tran_OneBtn.IsActive = buttons == Tran_OneBtn;
        Tran_TwoBtn.IsActive = buttons == Tran_TwoBtn;
        Tran_Title.IsActive = false;
        LoadDialogInfo(tips);
    }

    void LoadDialogInfo(string tips)
    {
        if (string.IsNullOrEmpty(tips)) return;
        // Some messages come with their values put in already.
        if (GameManager.instance.Localize.ExistKey(tips)) Txt_TipsContent.SetStr(tips);
        else Txt_TipsContent.SetSimpleStr(tips);
        Util.RefreshImmediately(Txt_TipsContent.Node);
        Run(UpdateDialogFrame());
    }

    IEnumerator UpdateDialogFrame()
    {
        yield return Wait.EndOfFrame;
        Tran_Frame.Box!.Size = new Vector2(FrameWidth, MathF.Max(Txt_TipsContent.Node.Box!.Height + RoomAroundText, LowestFrame));
    }

    void SetTitle(string title)
    {
        if (string.IsNullOrEmpty(title)) return;
        Tran_Title.IsActive = true;
        Txt_Title.SetStr(title);
    }

    void Answer(Action? handler) => PlayAnimation(isIn: false, () =>
    {
        Close();
        handler?.Invoke();
    });

    void OnCloseBtnClick() => PlayAnimation(isIn: false, () =>
    {
        int answered = messages;
        _handleCnter?.Invoke();
        // The answer may have been another message.
        if (answered == messages) Close();
    });

    void ClearHandlers() => _handleLeft = _handleRight = _handleCnter = handleBack = null;

    void EndBlock()
    {
        block?.Dispose();
        block = null;
    }
}
