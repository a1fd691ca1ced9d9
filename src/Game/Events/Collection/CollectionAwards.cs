namespace Hedgerow;

/// <summary>A stage's award in a chest.</summary>
public sealed class CollectionAwardBoxOpenDataBox : CollectionAwardBoxOpenDataBase
{
    internal const string Chest = "spine_ui_commonboxtype1";

    public override string AwardBoxSpineName => Chest;
}

/// <summary>A stage's award in a gift.</summary>
public sealed class CollectionAwardBoxOpenDataGift : CollectionAwardBoxOpenDataBase
{
    public override string JumpAudioName => "sfx_gift_jump";
    public override string OpenAudioName => "sfx_gift_open";
}

/// <summary>Awards of collection stages, which look the same on the award page as on the bar.</summary>
public sealed class GeneralAwardData_Collection : GeneralAwardData
{
    /// <summary>Scale relative to other awards, whose template is larger.</summary>
    const float Size = 1.44f;

    public GeneralAwardData_Collection(List<Award> awards) : base(awards) => (FlyInStartScale, FlyInEndScale) = (0.9f, 1.8f);

    public override AwardObjBase? CreateAwardObj(Award award, Node parent, float scale, int awards)
    {
        if (Sol_Award_Collection.Initialization(parent) is not { } widget) return null;
        Place(widget, scale * Size);
        widget.InitData(award, isSingleAward: awards < 2);
        return widget;
    }
}
