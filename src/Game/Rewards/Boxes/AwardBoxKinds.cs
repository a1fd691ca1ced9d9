namespace Hedgerow;

/// <summary>The bonus for watching films.</summary>
public sealed class FreeGiftBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_meiriqiandaolihe";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.FreeGift;
    public override string BoxSpineStartName => "breath";
    public override string BoxSpineOpenTriggerEventName => "start";
    public override float BoxSpineStartScale => 0.5f;
    public override bool IsBlockInteract => true;

    /// <summary>It always looks the same.</summary>
    public override string SkinName { get => "box_1"; set { } }
}

/// <summary>A box that has filled on the home page. It needs no congratulation.</summary>
public abstract class HomeBoxOpenData : GiftBoxOpenDataBase
{
    public override string BoxSpineStartName => "breath";
    public override string BoxSpineOpenTriggerEventName => "start";
    public override float BoxSpineStartScale => 0.3f;
    public override bool IsBlockInteract => true;
    public override bool IsShowCongratulations => false;
}

/// <summary>For passed levels.</summary>
public sealed class LevelBoxOpenData : HomeBoxOpenData
{
    public override string AwardBoxSpineName => "spine_ui_guanqiabaoxiang";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.LevelBox;
}

/// <summary>For stars.</summary>
public sealed class StarBoxAwardOpenData : HomeBoxOpenData
{
    public override string AwardBoxSpineName => "spine_ui_baoxiang";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.StarBox;
}

/// <summary>For a place among the best of the medal cup.</summary>
public sealed class MedalFinalAwardBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_medal_lihe";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.MedalAwardBox;
    public override string BoxSpineStartName => "breath";
    public override string BoxSpineOpenTriggerEventName => "start";
    public override float BoxSpineStartScale => 0.5f;
    public override bool IsBlockInteract => true;
}

/// <summary>For what a team has gathered.</summary>
public class TeamCollectionAwardBoxOpenData : AwardBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_commonboxtype1";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.TeamCollectAwardBox;
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
    public override float BoxSpineStartScale => 0.33f;
    public override bool IsBlockInteract => true;
}

/// <summary>The team's largest box.</summary>
public sealed class TeamCollectionAwardBoxOpenDataBig : TeamCollectionAwardBoxOpenData
{
    public override float BoxSpineStartScale => 0.36f;
}

public sealed class TaskAwardBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_task_awardbox";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.TaskAwardBox;
    public override float BoxSpineStartScale => 0.22f;
}

public sealed class PreLevelAdsBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_meiriqiandaolihe";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.PreLevelAdsAwardBox;
    public override string BoxSpineStartName => "breath1";
    public override string BoxSpineOpenName => "in1";
    public override float BoxSpineStartScale => 0.5f;
    public override EAwardBoxClaimType AwardBoxClaimType => EAwardBoxClaimType.Ads;
    public override bool IsShowCongratulations => false;
}

/// <summary>The box at the end of a collection; the home page shows it as a chest or as a gift.</summary>
public class CollectionAwardBoxOpenDataBase : AwardBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_commongifttype2";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.CollectionAwardBox;
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
    public override float BoxSpineStartScale => 0.35f;
    public override bool IsBlockInteract => true;
}
