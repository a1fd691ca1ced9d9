/*
 * Describes single kinds of award box purely by overriding properties of AwardBoxOpenDataBase; the
 * awards, texts and callbacks are set on each instance through the inherited properties. What a
 * kind leaves out keeps the base value, such as the idle animation "close_breath", the opening
 * animation "open", the end scale 1 and the normal claim type. Kinds derived from
 * GiftBoxOpenDataBase inherit the moment at which the awards appear, while those derived directly
 * from AwardBoxOpenDataBase must define it themselves. Animation, event and figure names are plain
 * strings, so they have to match the figure's own data.
 */
namespace Hedgerow;

/// <summary>The bonus box for watching films.</summary>
public sealed class FreeGiftBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_meiriqiandaolihe";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.FreeGift;
    public override string BoxSpineStartName => "breath";
    /// <summary>
    /// Replaces the inherited event name "open". The opening animation itself is still the
    /// inherited "open", so that animation has to raise "start" for the awards to come out.
    /// </summary>
    public override string BoxSpineOpenTriggerEventName => "start";
    public override float BoxSpineStartScale => 0.5f;
    public override bool IsBlockInteract => true;

    /// <summary>Always the same skin.</summary>
    public override string SkinName { get => "box_1"; set { } }
}

/// <summary>A box that has been filled on the home page. It opens without congratulations.</summary>
public abstract class HomeBoxOpenData : GiftBoxOpenDataBase
{
    public override string BoxSpineStartName => "breath";
    public override string BoxSpineOpenTriggerEventName => "start";
    /// <summary>
    /// The inherited end scale is 1, so the box starts at 30% of its final size.
    /// </summary>
    public override float BoxSpineStartScale => 0.3f;
    public override bool IsBlockInteract => true;
    public override bool IsShowCongratulations => false;
}

/// <summary>The box for passed levels.</summary>
public sealed class LevelBoxOpenData : HomeBoxOpenData
{
    public override string AwardBoxSpineName => "spine_ui_guanqiabaoxiang";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.LevelBox;
}

/// <summary>The box for stars.</summary>
public sealed class StarBoxAwardOpenData : HomeBoxOpenData
{
    public override string AwardBoxSpineName => "spine_ui_baoxiang";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.StarBox;
}

/// <summary>The gift for a top rank in the medal cup.</summary>
public sealed class MedalFinalAwardBoxOpenData : GiftBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_medal_lihe";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.MedalAwardBox;
    public override string BoxSpineStartName => "breath";
    public override string BoxSpineOpenTriggerEventName => "start";
    public override float BoxSpineStartScale => 0.5f;
    public override bool IsBlockInteract => true;
}

/// <summary>A box of the team treasure.</summary>
public class TeamCollectionAwardBoxOpenData : AwardBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_commonboxtype1";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.TeamCollectAwardBox;
    /// <summary>
    /// Required here, because the property is abstract in the direct base class.
    /// </summary>
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
    public override float BoxSpineStartScale => 0.33f;
    public override bool IsBlockInteract => true;
}

/// <summary>The largest box of the team treasure.</summary>
public sealed class TeamCollectionAwardBoxOpenDataBig : TeamCollectionAwardBoxOpenData
{
    /// <summary>
    /// Only the start scale differs. The box type and figure are inherited, so neither tells this
    /// box from the smaller ones.
    /// </summary>
    public override float BoxSpineStartScale => 0.36f;
}

/// <summary>
/// Keeps the inherited animation and event names, and doesn't block input while the awards fly.
/// </summary>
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
    /// <summary>
    /// The figure is the one FreeGiftBoxOpenData names, but this kind idles with "breath1" and
    /// opens with "in1". The trigger event stays the inherited "open".
    /// </summary>
    public override string BoxSpineStartName => "breath1";
    public override string BoxSpineOpenName => "in1";
    public override float BoxSpineStartScale => 0.5f;
    public override EAwardBoxClaimType AwardBoxClaimType => EAwardBoxClaimType.Ads;
    public override bool IsShowCongratulations => false;
}

/// <summary>The award box of a collection. The home page shows it as a chest or a gift.</summary>
public class CollectionAwardBoxOpenDataBase : AwardBoxOpenDataBase
{
    public override string AwardBoxSpineName => "spine_ui_commongifttype2";
    public override EAwardBoxType AwardBoxType => EAwardBoxType.CollectionAwardBox;
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
    public override float BoxSpineStartScale => 0.35f;
    public override bool IsBlockInteract => true;
}
