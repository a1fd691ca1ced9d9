namespace Hedgerow;

/// <summary>The box for passed levels on the home page.</summary>
public sealed class LevelBoxEntrance : BoxEntrance<Page_LevelBox>
{
    protected override bool IsReady => Player.MaxPassLevelId >= NextLevel;

    protected override string Progress => GameManager.instance.Localize.GetLocalizeValue("prop_unlock", NextLevel);

    protected override AwardBoxOpenDataBase Opening => new LevelBoxOpenData();

    static UserData Player => UserDataManager.instance.UserData;

    /// <summary>The level that the player must pass to open the box.</summary>
    static int NextLevel => Math.Max(Player.CurrentLevelBoxAwardId, 1) * Page_LevelBox.Levels;

    protected override List<Award> TakeAwards(out ERecordSundryType source)
    {
        int id = Math.Max(Player.CurrentLevelBoxAwardId, 1), last = ConfigUtil.ConfigLevelBoxAwardData.Keys.Max();
        source = ERecordSundryType.来源_关卡宝箱奖励领取;
        UserDataManager.instance.SetLevelBoxAwardId(id + 1);
        return CommonHelper.ConvertAwards(ConfigUtil.ConfigLevelBoxAwardData[(id - 1) % last + 1].Award);
    }
}
