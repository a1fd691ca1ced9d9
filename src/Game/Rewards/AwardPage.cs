using System.Numerics;

namespace Hedgerow;

/// <summary>A page that hands out awards over a dark shade. There is no way out of it but on:
/// a tap anywhere, or the back key, does what the words at its foot invite to. Whatever else wants to open waits, other awards too.</summary>
public abstract class AwardPage : MyUIBase
{
    /// <summary>How long everything but the awards takes to go.</summary>
    protected const float LeaveTime = 0.15f;

    const float InviteTime = 0.2f;

    /// <summary>What a hasty player has to see before it goes on.</summary>
    const float LookTime = 0.3f;

    Action? invited;

    /// <summary>Whether the player has been invited to go on, or has pressed before that.</summary>
    bool hasInvited, isWanted;

    [Node("SafePanel/Tran_Spine_Congratulations")] protected AwardRibbon Tran_Spine_Congratulations = null!;
    [Node("SafePanel/Txt_SpecialTitle")] protected Label Txt_SpecialTitle = null!;
    [Node("SafePanel/Txt_Des")] protected Label Txt_Des = null!;
    [Node("SafePanel/Tran_Continue")] protected Node Tran_Continue = null!;
    [Node("SafePanel/Tran_Continue/Btn_Continue")] MyButton Btn_Continue = null!;
    [Node("SafePanel/Tran_Continue/Btn_Continue/Txt_Continue")] Label Txt_Continue = null!;
    [Node("Backdrop")] Node backdrop = null!;

    protected AwardPage()
    {
        IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = IsHandleShadeClick = IsCallSystemBack = IsBlockOpenWindow = true;
        IsHideSameWindowTypeWindow = false;
        AlphaBelow = 0;
    }

    public override EWindowType WindowType => EWindowType.Popup;

    protected override void OnLoadedUIObj()
    {
        Tran_Spine_Congratulations.Node.IsActive = Tran_Continue.IsActive = false;
        Btn_Continue.Clicked += GoOn;
        Util.SetCanvasSortingOrder(backdrop, SortingOrder - 24);
    }

    protected override void HandleOnShadeClick() => GoOn();

    protected override void OnSystemBack() => GoOn();

    /// <summary>Shows words by their key, with a pulse. Without a key there are none.</summary>
    protected static void ShowWords(Label label, string key)
    {
        label.Node.IsActive = key.Length > 0;
        if (key.Length == 0) return;
        label.SetStr(key);
        label.Node.Get<MotionPlayer>()!.Play("pulse");
    }

    /// <summary>Invites the player to tap, and does something once when that happens. Who has tapped before that needs no invitation.</summary>
    protected void Invite(string words, Action then)
    {
        hasInvited = true;
        if (isWanted)
        {
            isWanted = false;
            Delay(LookTime, then);
            return;
        }
        invited = then;
        Txt_Continue.SetStr(words);
        Tran_Continue.IsActive = true;
        Tran_Continue.Scale = Vector2.Zero;
        Tran_Continue.ScaleTo(1, InviteTime).Ease(Eases.OutBack);
    }

    /// <summary>Takes everything away but the awards.</summary>
    protected void Clear()
    {
        Tran_Spine_Congratulations.Leave();
        foreach (Node node in (Node[])[Tran_Continue, Txt_SpecialTitle.Node, Txt_Des.Node]) node.ScaleTo(0, LeaveTime);
        backdrop.FadeTo(0, LeaveTime);
    }

    void GoOn()
    {
        // Between two invitations a press belongs to the first: what that has brought is never passed over.
        isWanted = !hasInvited;
        if (invited is not { } then) return;
        invited = null;
        then();
    }
}
