namespace Hedgerow;

/// <summary>The home page button of the mailbox, with the number of unread items. Important announcements open by themselves once a day.</summary>
public sealed class MailEntrance : HomeEntrance<Page_Email>
{
    /// <summary>Counts only what the player can take or read now. Otherwise, nothing could make the number disappear.</summary>
    protected override int NewsCount => CountLives() + CountOthers();

    /// <summary>Lives can wait until the player opens the mailbox.</summary>
    protected override bool IsNewsUrgent => CountOthers() > 0;

    protected override IReadOnlyList<string> UpdateMessages =>
        [DispatcherName.GET_EMAIL_CALLBACK, DispatcherName.DELETE_EMAIL, DispatcherName.RECIEVE_SYNC_AWARD_EMAIL,
            DispatcherName.OPEN_ANNOUNCE_EMAIL, DispatcherName.ENERGE_CHANGE];

    static HttpWrapper Mail => HttpWrapper.instance;

    protected override void OnLoad()
    {
        if (Mail.EmailData?.announces.Find(news => news.is_auto_popup && !Mail.TodayPopupedAnnouceEmailList.Contains(news.id!)) is { } next)
            OpenInTurn(ECityActionId.ShowAnnounceEmail, nameof(Page_Announcement), onClosed: Load, args: [next]);
    }

    static int CountLives() => UserDataManager.instance.IsEnergyFull() ? 0 : (MemoryHelper.GetOverstepEnergy() > 0 ? 1 : 0)
        + (Mail.EmailData?.emails.Count(static letter => letter.type == EmailInfo.LifeGift) ?? 0);

    static int CountOthers() => Mail.NotGetSyncAwards.Count(static award => CommonHelper.KnowsItems(award.award))
        + Mail.ClientAwardEmails.Count(static letter => CommonHelper.KnowsItems(letter.Award))
        + (Mail.EmailData is { } box ? box.emails.Count(static letter => letter.type != EmailInfo.LifeGift)
            + box.announces.Count(static news => !Mail.OpendAnnouceEmailList.Contains(news.id!)) : 0);
}
