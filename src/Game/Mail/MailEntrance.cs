namespace Hedgerow;

/// <summary>The home page button of the mailbox, with the number of unread items. Important announcements open by themselves once a day.</summary>
public sealed class MailEntrance : HomeEntrance<Page_Email>
{
    protected override bool IsOpen => true;

    protected override int NewsCount => IsUnlocked ? Mail.NotGetSyncAwards.Count + Mail.ClientAwardEmails.Count + (MemoryHelper.GetOverstepEnergy() > 0 ? 1 : 0)
        + (Mail.EmailData is { } box ? box.emails.Count + box.announces.Count(news => !Mail.OpendAnnouceEmailList.Contains(news.id!)) : 0) : 0;

    protected override IReadOnlyList<string> UpdateMessages =>
        [DispatcherName.GET_EMAIL_CALLBACK, DispatcherName.DELETE_EMAIL, DispatcherName.RECIEVE_SYNC_AWARD_EMAIL,
            DispatcherName.OPEN_ANNOUNCE_EMAIL, DispatcherName.ENERGE_CHANGE];

    static HttpWrapper Mail => HttpWrapper.instance;

    protected override void OnLoad()
    {
        if (IsUnlocked && Mail.EmailData?.announces.Find(news => news.is_auto_popup && !Mail.TodayPopupedAnnouceEmailList.Contains(news.id!)) is { } next)
            OpenInTurn(ECityActionId.ShowAnnounceEmail, nameof(Page_Announcement), onClosed: Load, args: [next]);
    }
}
