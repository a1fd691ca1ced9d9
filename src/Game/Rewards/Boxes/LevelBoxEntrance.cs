namespace Hedgerow;

/// <summary>The box for passed levels on the home page.</summary>
public sealed class LevelBoxEntrance : BoxEntrance<Page_LevelBox>
{
    protected override bool IsReady => Player.MaxPassLevelId >= NextLevel;

    protected override string Progress => GameManager.instance.Localize.GetLocalizeValue("prop_unlock", NextLevel);

    protected override AwardBoxOpenDataBase Opening => new LevelBoxOpenData();

    static UserData Player => UserDataManager.instance.UserData;

    /// <summary>The level that the player must pass to open the box.</summary>
    static int NextLevel => NextBox * Page_LevelBox.Levels;

    static int NextBox => Math.Max(Player.CurrentLevelBoxAwardId, 1);

    /// <summary>The contents of the next box. After the last row of the table, they start again with the first.</summary>
    internal static List<Award> NextAwards =>
        CommonHelper.ConvertAwards(ConfigUtil.ConfigLevelBoxAwardData[(NextBox - 1) % ConfigUtil.ConfigLevelBoxAwardData.Keys.Max() + 1].Award);

    protected override List<Award> TakeAwards(out ERecordSundryType source)
    {
        List<Award> awards = NextAwards;
        source = ERecordSundryType.来源_关卡宝箱奖励领取;
        UserDataManager.instance.SetLevelBoxAwardId(NextBox + 1);
        return awards;
    }
}
