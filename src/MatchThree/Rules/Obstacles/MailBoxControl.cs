namespace MatchThree;

/// <summary>Closes all mail boxes once enough letters have been posted.</summary>
public sealed class MailBoxControl(MatchDataPool pool) : ObstacleControl(pool)
{
    const int Closing = 1;

    /// <summary>0 while the boxes are open, 1 while they are closing, 2 when they are closed for the rest of the level.</summary>
    int step;
    float delayCloseTime;

    /// <summary>Called after every letter.</summary>
    public void checkMailBoxClose()
    {
        if (!level.missionTargetList.TryGetValue(Mission_Mail, out int target)) return;
        if (level.missionProgressList[Mission_Mail] < target || elements(Ele_MailBox).Count == 0) return;

        foreach (ItemMailBox box in elements(Ele_MailBox)) box.IsClosed = true;
        step++;
        delayCloseTime = Cof_Time_MailBox_DelayClose;
    }

    public override void update(float dt)
    {
        if (step != Closing) return;
        delayCloseTime -= dt;
        if (delayCloseTime > 0) return;

        List<ItemMailBox> boxes = elements(Ele_MailBox).ConvertAll(static box => (ItemMailBox)box);
        foreach (ItemMailBox box in boxes) box.IsClosed = true;
        post(new MsgMailBoxClose(boxes));
        step++;
    }

    public override bool handleComplete() => step != Closing;
}
