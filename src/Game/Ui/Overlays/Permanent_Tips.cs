using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The message box: a text, an optional title, and one or two buttons.
/// A question stays until it is answered; a notice is replaced by the next message.</summary>
public sealed class Permanent_Tips : SingletonWindow<Permanent_Tips>
{
    const float FrameWidth = 1056, LowestFrame = 900, RoomAroundText = 660;
    const string DefaultTitle = "common_notice";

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

    /// <summary>The questions that wait for the current one to be answered, and the latest notice.</summary>
    readonly List<Message> waiting = [];

    Message? shown;
    Action? answer;
    IDisposable? block;
    Tween? dimming;

    /// <summary>Whether the box is open and waits for the player. Popups below it are hidden: frames on top of each other are hard to read.</summary>
    public bool IsHidingPopups { get; private set; }

    public override EWindowType WindowType => EWindowType.Tips;
    public override bool IsCallSystemBack => true;
    public override bool IsBlockSystemBack => true;
    public override bool IsBlockOpenWindow => true;

    /// <summary>Shows a message with one button. All texts are given as keys.</summary>
    /// <param name="isRequired">Whether the player can't continue without the callback. The back key then counts as pressing the button.</param>
    public void Show(string title, string tips, Action? handleCenter = null, string center = "common_ok", bool isRequired = false) =>
        Show(new Message(title, tips, [(center, handleCenter)], isRequired));

    public void Show(string tips, Action? handleCenter = null, string center = "common_ok", bool isRequired = false) =>
        Show(DefaultTitle, tips, handleCenter, center, isRequired);

    /// <summary>Shows a question with two buttons.</summary>
    public void Show(string title, string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel") =>
        Show(new Message(title, tips, [(left, handleLeft), (right, handleRight)]));

    public void Show(string tips, Action? handleLeft, Action? handleRight, string left = "common_ok", string right = "common_cancel") =>
        Show(DefaultTitle, tips, handleLeft, handleRight, left, right);

    /// <summary>Shows or hides the close button, for this and all later messages. While it is hidden, the back key doesn't close the box either.</summary>
    public void ShowCloseBtn(bool isTrue) => Btn_Close.Node.IsActive = isTrue;

    protected override void Created()
    {
        base.Created();
        Btn_Left.Clicked += () => Leave(shown?.Buttons[0].Answer);
        Btn_Right.Clicked += () => Leave(shown?.Buttons[1].Answer);
        Btn_Center.Clicked += () => Leave(shown?.Buttons[0].Answer);
        // A click outside the box closes notices, but not questions.
        (Img_Shade.Sound, Img_Shade.ClickAnimationType) = ("", EClickAnimationType.None);
        Img_Shade.Clicked += () =>
        {
            if (shown is { IsQuestion: false } && Btn_Close.Node.IsActive) Leave(null);
        };
        // With a single button, closing the box counts as pressing it. With two, closing chooses neither.
        Btn_Close.Clicked += () => Leave(shown is { Buttons: [var only] } ? only.Answer : null);
    }

    protected override void OnClose()
    {
        // The callback of an animation never runs if the box closes during the animation.
        EndBlock();
        IsHidingPopups = false;
        dimming?.Kill();
        Img_Shade.Node.Alpha = 0;
        Action? given = answer;
        answer = null;
        shown = null;
        if (given is not null) World.Guard(given, "The callback of a message");
        if (shown is not null || waiting is not [var next, ..]) return;
        waiting.RemoveAt(0);
        Show(next);
    }

    protected override void OnSystemBack()
    {
        if (!Btn_Close.Node.IsActive) return;
        // Keep an answer that the player has already given.
        if (shown is { IsRequired: true }) answer ??= shown.Buttons[0].Answer;
        Close();
    }

    protected override void PlayAnimation(bool isIn, Action? onComplete = null)
    {
        EndBlock();
        IsHidingPopups = isIn;
        IDisposable mine = block = GameManager.instance.Window.Block(this);
        GameManager.instance.Audio.PlayAudio(isIn ? "sfx_ShowPopup" : "sfx_ClosePopup");
        dimming?.Kill();
        dimming = Img_Shade.Node.FadeTo(isIn ? 1 : 0, isIn ? Permanent_Shade.DefaultInTime : Permanent_Shade.DefaultOutTime)
            .Ease(isIn ? Eases.OutQuad : Eases.InQuad);
        Util.PlayAnimation(Tran_Frame, isIn ? "Commonpanel_in_Anim" : "Commonpanel_out_Anim", () =>
        {
            // Another animation may have replaced this one.
            if (mine != block) return;
            EndBlock();
            onComplete?.Invoke();
        });
    }

    void Show(Message message)
    {
        if (shown is { IsQuestion: true })
        {
            // An earlier notice would be outdated by the time it appeared.
            if (!message.IsQuestion) waiting.RemoveAll(static earlier => !earlier.IsQuestion);
            waiting.Add(message);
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
        // Some messages are given as finished text instead of a key.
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

    sealed record Message(string Title, string Tips, (string Text, Action? Answer)[] Buttons, bool IsRequired = false)
    {
        public bool IsQuestion => Array.Exists(Buttons, static button => button.Answer is not null);
    }
}
