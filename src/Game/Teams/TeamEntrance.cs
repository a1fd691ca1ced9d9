namespace Hedgerow;

/// <summary>The button for teams. Its red dot means that the player has no team yet, can ask for lives, or can help members who did.</summary>
public sealed class TeamEntrance : HomeEntrance<Page_Team>
{
    protected override bool HasNews => IsUnlocked && Teams.IsOnline && (!Teams.IsInTeam || CanRequestLives || NewsCount > 0);

    protected override int NewsCount => Teams.IsInTeam && !CanRequestLives ? Teams.MyTeamData!.GetCanHelp().Count : 0;

    protected override IReadOnlyList<string> UpdateMessages =>
        [DispatcherName.SOCKET_LOGIN_SUCCESS, DispatcherName.SOCKET_DISCONNECT,
            DispatcherName.CHAT_DATA_ADDED, DispatcherName.CHAT_DATA_REMOVED, DispatcherName.CHAT_DATA_UPDATE];

    static TeamManager Teams => TeamManager.instance;

    static bool CanRequestLives => Teams.WaitForLives == 0;

    protected internal override void OnClick()
    {
        if (IsUnlocked) RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_解锁后团队按钮, []);
        GameManager.instance.Window.ShowWindow(IsUnlocked ? Page : nameof(Page_TeamLockTIps));
    }
}

/// <summary>The button for the leaderboards.</summary>
public sealed class RankEntrance : HomeEntrance<Page_Rank>;
