using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The message box: a text, a title if wanted, and one button or two.
/// A question stays until it is answered; a notice makes room for what comes next.</summary>
public sealed class Permanent_Tips : SingletonWindow<Permanent_Tips>
{
    const float FrameWidth = 1056, LowestFrame = 900, RoomAroundText = 660;
    const string UsualTitle = "common_notice";

    [Node("Img_Shade")] MyButton Img_Shade = null!;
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

    readonly Queue<Message> waiting = [];

    Message? shown;
    Action? answer;
    IDisposable? block;
    Tween? dimming;

    public override EWindowType WindowType => EWindowType.Tips;
    public override bool IsCallSystemBack => true;
    public override bool IsBlockSystemBack => true;
    public override bool IsBlockOpenWindow => true;

    /// <summary>Shows a message with one button. All texts are keys.</summary>
    /// <param name="onBack">What the back key does besides closing the box; usually nothing.</param>
    public void Show(string title, string tips, Action? handleCenter = null, string center = "common_ok", Action? onBack = null) =>
        Show(new Message(title, tips, [(center, handleCenter)], onBack));

    public void Show(string tips, Action? handleCenter = null, string center = "common_ok") => Show(UsualTitle, tips, handleCenter, center);

    /// <summary>Shows a question with two buttons.</summary>
    public void Show(string title, string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel") =>
        Show(new Message(title, tips, [(left, handleLeft), (right, handleRight)]));

    public void Show(string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel") =>
        Show(UsualTitle, tips, handleLeft, handleRight, left, right);

    /// <summary>Shows or hides the cross in the corner, for this message and all after it. Without it the player can't go back either.</summary>
    public void ShowCloseBtn(bool isTrue) => Btn_Close.Node.IsActive = isTrue;

    protected override void Created()
    {
        base.Created();
        Btn_Left.Clicked += () => Leave(shown?.Buttons[0].Answer);
        Btn_Right.Clicked += () => Leave(shown?.Buttons[1].Answer);
        Btn_Center.Clicked += () => Leave(shown?.Buttons[0].Answer);
        // A click beside a notice puts it away; questions wait for their answer.
        (Img_Shade.Sound, Img_Shade.ClickAnimationType) = ("", EClickAnimationType.None);
        Img_Shade.Clicked += () =>
        {
            if (shown is { IsQuestion: false } && Btn_Close.Node.IsActive) Leave(null);
        };
        // The cross is the only button of a notice, and no answer to a question with two.
        Btn_Close.Clicked += () => Leave(shown is { Buttons: [var only] } ? only.Answer : null);
    }

    protected override void OnClose()
    {
        // A box that is closed on its way in or out never hears the end of its motion.
        EndBlock();
        dimming?.Kill();
        Img_Shade.Node.Alpha = 0;
        Action? given = answer;
        answer = null;
        shown = null;
        if (given is not null) World.Guard(given, "The answer to a message");
        if (shown is null && waiting.TryDequeue(out Message? next)) Show(next);
    }

    protected override void OnSystemBack()
    {
        if (!Btn_Close.Node.IsActive) return;
        // An answer that was given stands.
        answer ??= shown?.Back;
        Close();
    }

    protected override void PlayAnimation(bool isIn, Action? onComplete = null)
    {
        EndBlock();
        IDisposable mine = block = GameManager.instance.Window.Block(this);
        GameManager.instance.Audio.PlayAudio(isIn ? "sfx_ShowPopup" : "sfx_ClosePopup");
        dimming?.Kill();
        dimming = Img_Shade.Node.FadeTo(isIn ? 1 : 0, isIn ? Permanent_Shade.UsualInTime : Permanent_Shade.UsualOutTime)
            .Ease(isIn ? Eases.OutQuad : Eases.InQuad);
        Util.PlayAnimation(Tran_Frame, isIn ? "Commonpanel_in_Anim" : "Commonpanel_out_Anim", () =>
        {
            // Another motion may have taken over.
            if (mine != block) return;
            EndBlock();
            onComplete?.Invoke();
        });
    }

    void Show(Message message)
    {
        if (shown is { IsQuestion: true })
        {
            waiting.Enqueue(message);
            return;
        }
        shown = message;
        Show();
        bool isOne = message.Buttons.Length == 1;
        Tran_OneBtn.IsActive = isOne;
        Tran_TwoBtn.IsActive = !isOne;
        Txt_Center.SetStr(message.Buttons[0].Text);
        Txt_LeftBtn.SetStr(message.Buttons[0].Text);
        Txt_RightBtn.SetStr(message.Buttons[^1].Text);
        Tran_Title.IsActive = message.Title.Length > 0;
        if (Tran_Title.IsActive) Txt_Title.SetStr(message.Title);
        LoadDialogInfo(message.Tips);
        PlayAnimation(isIn: true);
    }

    void Leave(Action? given)
    {
        answer = given;
        PlayAnimation(isIn: false, Close);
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

    void EndBlock()
    {
        block?.Dispose();
        block = null;
    }

    sealed record Message(string Title, string Tips, (string Text, Action? Answer)[] Buttons, Action? Back = null)
    {
        public bool IsQuestion => Back is not null || Array.Exists(Buttons, static button => button.Answer is not null);
    }
}
