namespace Hedgerow;

/// <summary>Leads to the player's team. Its dot says that somebody asks for lives, or that the player may.</summary>
public sealed class TeamEntrance : HomeEntrance<Page_Team>
{
    protected override bool HasNews => IsUnlocked && Teams.IsOnline && (!Teams.IsInTeam || MayAsk || NewsCount > 0);

    protected override int NewsCount => Teams.IsInTeam && !MayAsk ? Teams.MyTeamData!.GetCanHelp().Count : 0;

    protected override IReadOnlyList<string> Heard =>
        [DispatcherName.SOCKET_LOGIN_SUCCESS, DispatcherName.SOCKET_DISCONNECT,
            DispatcherName.CHAT_DATA_ADDED, DispatcherName.CHAT_DATA_REMOVED, DispatcherName.CHAT_DATA_UPDATE];

    static TeamManager Teams => TeamManager.instance;

    static bool MayAsk => MemoryHelper.GetRequestLifeTime() + Teams.RequestEnergyCDTime < TimeManager.instance.NowTimestamp;

    protected internal override void OnClick()
    {
        if (IsUnlocked) RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_解锁后团队按钮, []);
        GameManager.instance.Window.ShowWindow(IsUnlocked ? Page : nameof(Page_TeamLockTIps));
    }
}

/// <summary>Leads to the leaderboards.</summary>
public sealed class RankEntrance : HomeEntrance<Page_Rank>;
