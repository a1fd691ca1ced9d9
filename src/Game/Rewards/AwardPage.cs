using System.Numerics;

namespace Hedgerow;

/// <summary>A page that shows awards over a dark backdrop. It can't be cancelled:
/// a tap anywhere, or the back key, runs the action named at the bottom of the page. All other windows wait until it closes, other awards too.</summary>
public abstract class AwardPage : MyUIBase
{
    /// <summary>Time in which everything but the awards disappears, in seconds.</summary>
    protected const float LeaveTime = 0.15f;

    const float InviteTime = 0.2f;

    /// <summary>Time that the awards stay visible for a player who has tapped early, in seconds.</summary>
    const float LookTime = 0.3f;

    Sol_Continue prompt = null!;
    Action? invited;

    /// <summary>Whether the player has been invited to continue, and whether the player has tapped before that.</summary>
    bool hasInvited, hasTappedEarly;

    [Node("SafePanel/Tran_Spine_Congratulations")] protected AwardRibbon Tran_Spine_Congratulations = null!;
    [Node("SafePanel/Txt_SpecialTitle")] protected Label Txt_SpecialTitle = null!;
    [Node("SafePanel/Txt_Des")] protected Label Txt_Des = null!;
    [Node("SafePanel/Tran_Continue")] protected Node Tran_Continue = null!;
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
        prompt = Sol_Continue.Initialization(Tran_Continue)!;
        prompt.Node.Name = "Btn_Continue";
        prompt.HandleClick = GoOn;
        Tran_Spine_Congratulations.Node.IsActive = Tran_Continue.IsActive = false;
        Tran_Continue.Scale = Vector2.Zero;
        Util.SetCanvasSortingOrder(backdrop, SortingOrder - 24);
    }

    protected override void HandleOnShadeClick() => GoOn();

    protected override void OnSystemBack() => GoOn();

    /// <summary>Shows a localised text with a pulse animation. Hides the label if the key is empty.</summary>
    protected static void ShowWords(Label label, string key)
    {
        label.Node.IsActive = key.Length > 0;
        if (key.Length == 0) return;
        label.SetStr(key);
        label.Node.Get<MotionPlayer>()!.Play("pulse");
    }

    /// <summary>Invites the player to tap, and runs an action once when that happens. If the player has tapped early, runs it without an invitation.</summary>
    protected void Invite(string words, Action then)
    {
        hasInvited = true;
        if (hasTappedEarly)
        {
            hasTappedEarly = false;
            Delay(LookTime, then);
            return;
        }
        invited = then;
        Tran_Continue.IsActive = true;
        prompt.InitData(SortingOrder, words, canClick: true);
        Tran_Continue.ScaleTo(1, InviteTime).Ease(Eases.OutBack);
    }

    /// <summary>Removes everything but the awards.</summary>
    protected void Clear()
    {
        Tran_Spine_Congratulations.Leave();
        foreach (Node node in (Node[])[Tran_Continue, Txt_SpecialTitle.Node, Txt_Des.Node]) node.ScaleTo(0, LeaveTime);
        ClearBackdrop();
    }

    protected void ClearBackdrop() => backdrop.FadeTo(0, LeaveTime);

    void GoOn()
    {
        // Remember only a press before the first invitation. Between two invitations, ignore it, so that the result of the first is never skipped.
        hasTappedEarly = !hasInvited;
        if (invited is not { } then) return;
        invited = null;
        // The prompt may still be growing. It would reappear after it has vanished.
        Node.World.Tweens.KillAll(Tran_Continue);
        then();
    }
}
