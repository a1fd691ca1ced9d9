/*
 * Combines the double bonus and the difficulty of a level into one reward factor and sets up the
 * tag's picture, background and countdown from it. InitData has to run before a tap, because
 * ShowTips picks its text and event list from the two fields stored there.
 */
namespace Hedgerow;

/// <summary>The tag on a level that counts several times for the running events. Shows the factor and the time left; a tap lists the events.</summary>
public sealed class Sol_LevelTag : Component, IWidget
{
    const string InMotion = "Sol_LevelTag_Tran_Ani_In_Ani";

    bool _isBonusLevel;
    int _count = 1;

    [Node("Btn_Click")] MyButton Btn_Click = null!;
    [Node("Btn_Click/Tran_Ani")] Node Tran_Ani = null!;
    [Node("Btn_Click/Tran_Ani/point/bg/Img_Hard")] Node Img_Hard = null!;
    [Node("Btn_Click/Tran_Ani/point/bg/Img_Normal")] Node Img_Normal = null!;
    [Node("Btn_Click/Tran_Ani/point/bg/Tran_Time")] Countdown Tran_Time = null!;
    [Node("Btn_Click/Tran_Ani/point/bg/Rewards/Img_Count")] Image Img_Count = null!;
    [Node("Btn_Click/Tran_Ani/point/bg/Tran_BonusLevel")] Node Tran_BonusLevel = null!;
    [Node("Btn_Click/Tran_Tip")] Node Tran_Tip = null!;

    public void OnLoadedUIObj() => Btn_Click.Clicked += ShowTips;

    public void InitData(bool isDoubleBuff, bool isDifficult, bool isBonusLevel)
    {
        _isBonusLevel = isBonusLevel;
        // The factors multiply: with the double bonus on a difficult level, the result is 2 *
        // HardLevelFactor. CountSprite has pictures only for 2, 3 and 6, so another product logs
        // an error and leaves the picture as it was.
        _count = (isDoubleBuff ? 2 : 1) * (isDifficult ? ActivityInfo.HardLevelFactor : 1);
        if (CountSprite(_count) is { } sprite) SpriteLoader.instance.LoadSprite(Img_Count, sprite);
        else LogUtil.LogError($"There is no picture for a reward multiplied by {_count}");
        Tran_BonusLevel.IsActive = isBonusLevel;
        Tran_Time.Node.IsActive = isDoubleBuff && !isBonusLevel;
        // The double bonus takes precedence over difficulty: with both, the normal background and
        // the countdown are shown. A bonus level hides both backgrounds and the countdown.
        Img_Normal.IsActive = (isDoubleBuff || !isDifficult) && !isBonusLevel;
        Img_Hard.IsActive = isDifficult && !isDoubleBuff && !isBonusLevel;
        // A bonus level doesn't depend on the event list, so the visibility of the tag stays
        // unchanged.
        if (isBonusLevel) return;
        // Without events to list for this factor, the whole tag is hidden, and the animation and
        // countdown below aren't started.
        Node.IsActive = CommonHelper.GetDoubleBuffTipsItem(_count).Count > 0;
        if (!isDoubleBuff || !Node.IsActive) return;
        Util.PlayAnimation(Tran_Ani, InMotion);
        Tran_Time.Show(ItemId.DoubleBonus);
    }

    static string? CountSprite(int count) => count switch
    {
        2 => "levels_image_double",
        3 => "levels_image_three",
        6 => "levels_image_six",
        _ => null,
    };

    void ShowTips()
    {
        Util.PlayAnimation(Tran_Ani, InMotion);
        Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            WorldPos = Tran_Tip.WorldPosition,
            Dir = EAwardPreviewPos.Down,
            Type = EAwardPreviewType.CollecteActivity,
            Width = 1000,
            Dis = -45,
            Text = _isBonusLevel ? "bonus_002" : _count switch { 3 => "collectactivity_010", 6 => "collectactivity_011", _ => "collectactivity_002" },
            param = _isBonusLevel ? [ConfigUtil.GetGlobalInt("SilverToGoldRatio"), 1] : [],
            NotAwardDataList = _isBonusLevel ? null : CommonHelper.GetDoubleBuffTipsItem(_count),
        });
    }
}
