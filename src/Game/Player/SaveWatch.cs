namespace Hedgerow;

/// <summary>Has files written again that could not be written, and tells the player when progress can't be saved and when it can again.</summary>
public sealed class SaveWatch : Component
{
    const float Rate = 3;

    float left;
    bool isWarned, isToldNotKept;

    protected override void Update()
    {
        if ((left -= World.StepTime) > 0) return;
        left = Rate;
        FileHelper.WriteAgain();
        if (!Permanent_Tips.instance.Exists() || !Permanent_FloatTips.instance.Exists()) return;
        Exception? fault = FileHelper.Fault;
        if (fault is not null && !isWarned) Permanent_Tips.instance.Show(FileHelper.IsDiskFull(fault) ? "save_disk_full" : "save_refused");
        if (fault is null && isWarned) TellAllIsWell();
        isWarned = fault is not null;
        if (Device.IsKept || isToldNotKept) return;
        Permanent_Tips.instance.Show("save_not_kept");
        isToldNotKept = true;
    }

    /// <summary>A warning that is still read makes room for the good news.</summary>
    static void TellAllIsWell()
    {
        const string News = "save_works";
        if (Permanent_Tips.instance.IsShow()) Permanent_Tips.instance.Show(News);
        else Permanent_FloatTips.Say(News);
    }
}
