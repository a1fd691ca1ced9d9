using System.Numerics;

namespace Hedgerow;

public enum EAwardBoxType
{
    SignNormalBox = 1, SignSpecialBox, LevelBox, DecorateAwardBox, TaskAwardBox, FreeGift, MedalAwardBox, DessertAwardBox,
    StarBox, PreLevelAdsAwardBox, CollectionAwardBox, BattlePassAwardBox, ChristmasGiftAwardBox, DessertAwardBox_Christmas,
    TeamCollectAwardBox, SpeedRaceAwardBox, AnHourPKBox, EndlessModeAwardBox,
}

/// <summary>When the awards of a box appear: at an event during the opening animation, or at its end.</summary>
public enum EBoxAwardShowTimeType { OpenEvent = 1, OpenCompelte = 2 }

public enum EAwardBoxClaimType { Normal = 1, Ads = 2 }

/// <summary>Defines how an award box appears, opens and shows its awards. Each kind of box overrides what is different about it.</summary>
public abstract class AwardBoxOpenDataBase
{
    /// <summary>Final positions of the awards around the box, in canvas units. Each row is for one number of awards, from one to nine.</summary>
    static readonly Vector2[][] Places =
    [
        [new(0, 203.5f)],
        [new(-165, 203.5f), new(165, 203.5f)],
        [new(-270, 167.5f), new(0, 289.5f), new(270, 167.5f)],
        [new(-270, 302.5f), new(0, 424), new(270, 302.5f), new(0, 132)],
        [new(-270, 362.5f), new(0, 484), new(270, 362.5f), new(-150, 132), new(150, 132)],
        [new(-359, 315), new(-143, 459), new(143, 459), new(359, 315), new(-160, 165.5f), new(160, 165.5f)],
        [new(-407.5f, 274), new(-202, 424.7f), new(0, 516), new(202, 424.7f), new(407.5f, 274), new(-164, 165), new(164, 165)],
        [new(-407.5f, 274), new(-202, 424.7f), new(0, 516), new(202, 424.7f), new(407.5f, 274), new(-214, 105), new(0, 222.7f), new(214, 105)],
        [new(-407.5f, 274), new(-202, 424.7f), new(0, 516), new(202, 424.7f), new(407.5f, 274),
            new(-298, 52), new(-123.3f, 195.5f), new(123.3f, 195.5f), new(298, 52)],
    ];

    /// <summary>The page that opened the box, for the log.</summary>
    public virtual string FromePage { get; set; } = "";

    /// <summary>Whether the awards fly to the counters of the home page.</summary>
    public bool IsFlyInPageCity { get; set; } = true;

    public Action? HandleOnAwardStartFly { get; set; }
    public Action? HandleOnAwardFlyComplete { get; set; }
    public Action? HandleOnAllAniComplete { get; set; }

    /// <summary>Awards granted together with the box, which are shown on a page of their own afterwards.</summary>
    public GeneralAwardData? Next { get; set; }

    /// <summary>Skin of the figure. If empty, the figure keeps its default skin.</summary>
    public virtual string SkinName { get; set; } = "";

    /// <summary>Localisation key of a text below the awards. Empty for none.</summary>
    public string Des { get; set; } = "";

    /// <summary>Localisation key of a title that replaces the default one.</summary>
    public string SpecialTitle { get; set; } = "";

    public List<Award> Awards { get; set; } = [];

    /// <summary>World position from which the box starts.</summary>
    public Vector2 BoxFlyStartPos { get; set; }

    public abstract string AwardBoxSpineName { get; }
    public abstract EAwardBoxType AwardBoxType { get; }
    public abstract EBoxAwardShowTimeType BoxAwardShowTimeType { get; }

    public virtual string BoxSpineStartName => "close_breath";
    public virtual string BoxSpineDropEnd => "luodi";
    public virtual string BoxSpineCanOpen => "remind";
    public virtual string BoxSpineOpenName => "open";
    public virtual string BoxSpineOpenBreathName => "open_breath";

    /// <summary>Name of the event in the opening animation at which the awards come out.</summary>
    public virtual string BoxSpineOpenTriggerEventName => "open";

    public virtual float BoxSpineStartScale => 1;
    public virtual float BoxSpineEndScale => 1;
    public virtual EAwardBoxClaimType AwardBoxClaimType => EAwardBoxClaimType.Normal;
    public virtual bool IsShowCongratulations => true;
    public virtual bool IsHideBoxAfterOpenComplete => false;
    public virtual Vector2 BoxFlyEndPos => Vector2.Zero;
    public virtual Vector2 BoxOpenEffectPos => Vector2.Zero;
    public virtual string JumpAudioName => "sfx_chest_jump";
    public virtual string OpenAudioName => "sfx_chest_open";
    public virtual float BoxStartScaleTime => 0.1f;

    /// <summary>Whether input is blocked while the awards fly to the home page.</summary>
    public virtual bool IsBlockInteract => false;

    /// <summary>The position at which the awards come out of the box, in canvas units from its centre.</summary>
    public virtual Vector2 AwardStartPos => Vector2.Zero;

    /// <summary>Returns the final positions for a given number of awards, from one to nine.</summary>
    public virtual IReadOnlyList<Vector2> EndPos(int awards) => Places[Math.Clamp(awards, 1, Places.Length) - 1];

    public override string ToString() => $"{AwardBoxType} from '{FromePage}' with {Awards.Count} awards";
}

/// <summary>A box in the shape of a gift.</summary>
public abstract class GiftBoxOpenDataBase : AwardBoxOpenDataBase
{
    public override EBoxAwardShowTimeType BoxAwardShowTimeType => EBoxAwardShowTimeType.OpenEvent;
}
