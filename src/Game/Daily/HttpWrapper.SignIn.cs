namespace Hedgerow;

/// <summary>The daily sign-in: the server knows when it is due and what is on the cards.</summary>
public sealed partial class HttpWrapper
{
    const string SignInCountdown = "SIGNIN_END_COUNTDOWN";

    /// <summary>Award texts of today's cards.</summary>
    public List<string> SignInAwardList { get; private set; } = [];

    /// <summary>Whether the cards wait for the player.</summary>
    public bool IsSignInDue { get; private set; }

    /// <summary>Asks how today's sign-in stands. It asks again by itself when the next one is due.</summary>
    public void RequestSignInInfo()
    {
        if (IsLogin) HttpRequest(new Proto_SignInReq(), OnReceiveSignInInfo, enqueue: true);
    }

    /// <summary>The player has turned a card: that was it for today.</summary>
    public void RequestSignIn()
    {
        MemoryHelper.SetIsSignIn(true);
        IsSignInDue = false;
        HttpRequest(new Proto_SignInReq { action = Proto_SignInReq.SignIn }, _ => RequestSignInInfo(), enqueue: true);
    }

    void OnReceiveSignInInfo(Proto_SignInResp reply)
    {
        if (reply.status != 0) return;
        SignInAwardList = reply.awards;
        // They may have been taken up elsewhere, or belong to another player by now.
        IsSignInDue = Player.MaxUnlockLevelId >= reply.limit_level && IsDue(reply);
        MessageDispatcher.SendMessage(DispatcherName.SHOW_SIGNIN_ICON);
    }

    bool IsDue(Proto_SignInResp reply)
    {
        if (reply.left_time > 0)
        {
            CustomTimer.instance.SetTimerListener(SignInCountdown, Math.Max(reply.left_time / 1000, 1), RequestSignInInfo);
            return false;
        }
        // The cards may have been taken up while the server could not be told.
        if (MemoryHelper.GetIsSignIn() && MemoryHelper.GetNextSignInTime() == reply.next_time) return false;
        MemoryHelper.SetIsSignIn(false);
        MemoryHelper.SetNextSignInTime(reply.next_time);
        return true;
    }
}
