namespace Hedgerow;

/// <summary>The daily sign-in: the server knows when it is due and what is on the cards.</summary>
public sealed partial class HttpWrapper
{
    const string SignInCountdown = "SIGNIN_END_COUNTDOWN";

    /// <summary>Award texts of the day's cards.</summary>
    public List<string> SignInAwardList => told.Cards;

    /// <summary>Since when these cards wait, in milliseconds since 1970: each day has its own.</summary>
    public long SignInTime => told.CardsTime;

    /// <summary>Whether the cards wait for the player.</summary>
    public bool IsSignInDue => told.IsSignInDue;

    /// <summary>Asks for all that begins anew with each day.
    /// Whatever the server gives once a day is asked for here, so that nobody need leave the game for it.</summary>
    public void RequestDay()
    {
        RequestActivityList();
        // Those of tomorrow are asked for to the second.
        if (!CustomTimer.instance.ExistTimer(SignInCountdown)) RequestSignInInfo();
        if (IsVip) RequestVipInfo();
    }

    /// <summary>Asks how the day's sign-in stands. It asks again by itself when the next one is due.</summary>
    public void RequestSignInInfo()
    {
        var request = new Proto_SignInReq();
        if (IsLogin && !Http.ExistRequest(request.ProtoId)) HttpRequest(request, OnReceiveSignInInfo, enqueue: true);
    }

    /// <summary>The player has turned a card. The next day's may wait by now.</summary>
    /// <param name="time">The <see cref="SignInTime"/> of the cards.</param>
    public void RequestSignIn(long time)
    {
        MemoryHelper.SetIsSignIn(true);
        MemoryHelper.SetNextSignInTime(time);
        told.IsSignInDue = false;
        TellSignIn(time, RequestSignInInfo);
    }

    void TellSignIn(long time, Action? then = null) =>
        HttpRequest(new Proto_SignInReq { action = Proto_SignInReq.SignIn, day = TimeSpan.FromMilliseconds(time).Days }, _ => then?.Invoke(), enqueue: true);

    void OnReceiveSignInInfo(Proto_SignInResp reply)
    {
        if (reply.status != 0) return;
        (told.Cards, told.CardsTime) = (reply.awards, reply.next_time);
        // They may have been taken up elsewhere, or belong to another player by now.
        told.IsSignInDue = Player.MaxUnlockLevelId >= reply.limit_level && IsDue(reply);
        MessageDispatcher.SendMessage(DispatcherName.SHOW_SIGNIN_ICON);
    }

    bool IsDue(Proto_SignInResp reply)
    {
        if (reply.left_time > 0)
        {
            CustomTimer.instance.SetTimerListener(SignInCountdown, Math.Max(reply.left_time / 1000, 1), RequestSignInInfo);
            return false;
        }
        if (MemoryHelper.GetIsSignIn() && MemoryHelper.GetNextSignInTime() == reply.next_time)
        {
            // The game ended before the server could be told.
            if (!Http.ExistRequest(new Proto_SignInReq().ProtoId)) TellSignIn(reply.next_time);
            return false;
        }
        MemoryHelper.SetIsSignIn(false);
        MemoryHelper.SetNextSignInTime(reply.next_time);
        return true;
    }

    sealed partial class Told
    {
        public List<string> Cards = [];
        public long CardsTime;
        public bool IsSignInDue;
    }
}
