namespace Hedgerow;

/// <summary>The daily sign-in. The server determines when it is due and what the cards contain.</summary>
public sealed partial class HttpWrapper
{
    const string SignInCountdown = "SIGNIN_END_COUNTDOWN";

    const long MillisecondsOfDay = TimeSpan.SecondsPerDay * 1000;

    /// <summary>The awards of today's cards, as text.</summary>
    public List<string> SignInAwardList => serverState.Cards;

    /// <summary>The time from which these cards are available, in milliseconds since 1970. It is different for each day.</summary>
    public long SignInTime => serverState.CardsTime;

    /// <summary>Whether the player can turn a card now.</summary>
    public bool IsSignInDue => serverState.IsSignInDue;

    /// <summary>Requests everything that resets daily.
    /// Requests for all daily features belong here, so that players don't have to restart the game to get them.</summary>
    public void RequestDay()
    {
        RequestActivityList();
        // A running countdown requests tomorrow's cards itself, exactly on time.
        if (!CustomTimer.instance.ExistTimer(SignInCountdown)) RequestSignInInfo();
        // The first reply may have been lost.
        if (IsVip || !IsVipKnown) RequestVipInfo();
    }

    /// <summary>Requests the state of the daily sign-in. The request is repeated automatically when the next sign-in is due.</summary>
    public void RequestSignInInfo()
    {
        var request = new Proto_GetSignInInfoReq();
        if (IsLogin && !Http.ExistRequest(request.ProtoId)) HttpRequest(request, OnReceiveSignInInfo, enqueue: true);
    }

    /// <summary>Reports that the player has turned a card, and requests the next cards, which may already be available.</summary>
    /// <param name="time">The <see cref="SignInTime"/> of the cards.</param>
    public void RequestSignIn(long time)
    {
        MemoryHelper.SetIsSignIn(true);
        MemoryHelper.SetNextSignInTime(time);
        serverState.IsSignInDue = false;
        ReportSignIn(time, RequestSignInInfo);
    }

    void ReportSignIn(long time, Action? then = null) =>
        HttpRequest(new Proto_GetSignInReq { day = time / MillisecondsOfDay }, _ => then?.Invoke(), enqueue: true);

    void OnReceiveSignInInfo(Proto_GetSignInInfoResp reply)
    {
        if (reply.status != 0) return;
        // With an impossible time, tomorrow's cards could not be distinguished from today's.
        if (!IsPossible(reply.next_time / 1000)) reply.next_time = ServerTimeManager.instance.Today * MillisecondsOfDay;
        serverState.Cards = reply.awards.FindAll(static card => AwardText.MistakeIn(card, ConfigUtil.ConfigItemData.ContainsKey) is null);
        serverState.CardsTime = reply.next_time;
        // Update this in any case: the cards may have been used on another device, or another player may have signed in.
        serverState.IsSignInDue = Player.MaxUnlockLevelId >= reply.limit_level && IsDue(reply) && serverState.Cards.Count > 0;
        MessageDispatcher.SendMessage(DispatcherName.SHOW_SIGNIN_ICON);
    }

    bool IsDue(Proto_GetSignInInfoResp reply)
    {
        if (reply.left_time > 0)
        {
            CustomTimer.instance.SetTimerListener(SignInCountdown, Math.Clamp(reply.left_time / 1000, 1, TimeSpan.SecondsPerDay), RequestSignInInfo);
            return false;
        }
        if (MemoryHelper.GetIsSignIn() && MemoryHelper.GetNextSignInTime() == reply.next_time)
        {
            // The game was closed before the server received the sign-in.
            if (!Http.ExistRequest(new Proto_GetSignInReq().ProtoId)) ReportSignIn(reply.next_time);
            return false;
        }
        MemoryHelper.SetIsSignIn(false);
        MemoryHelper.SetNextSignInTime(reply.next_time);
        return true;
    }

    sealed partial class ServerState
    {
        public List<string> Cards = [];
        public long CardsTime;
        public bool IsSignInDue;
    }
}
