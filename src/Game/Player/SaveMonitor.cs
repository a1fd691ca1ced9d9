namespace Hedgerow;

/// <summary>Retries failed writes, and tells the player when progress can't be saved and when it can be saved again.</summary>
[AutoCreateAfterResourcesInit(Priority = 40)]
public sealed class SaveMonitor : Component
{
    const float Rate = 3;

    float left;
    bool isWarned;

    protected override void Update()
    {
        if ((left -= World.StepTime) > 0) return;
        left = Rate;
        FileHelper.RetryFailedWrites();
        if (!Permanent_Tips.instance.Exists() || !Permanent_FloatTips.instance.Exists()) return;
        Exception? fault = FileHelper.Fault;
        if (fault is not null && !isWarned) Permanent_Tips.instance.Show(FileHelper.IsDiskFull(fault) ? "save_disk_full" : "save_refused");
        if (fault is null && isWarned) ReportRecovery();
        isWarned = fault is not null;
    }

    /// <summary>Reports that saving works again. Replaces the warning if it is still open.</summary>
    static void ReportRecovery()
    {
        const string Key = "save_works";
        if (Permanent_Tips.instance.IsShow()) Permanent_Tips.instance.Show(Key);
        else Permanent_FloatTips.Say(Key);
    }
}
