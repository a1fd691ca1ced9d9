namespace Hedgerow;

/// <summary>A box on the home page that fills as the player progresses. Tapping it shows what is still missing, or opens it.</summary>
public abstract class BoxEntrance<TPage> : HomeEntrance<TPage> where TPage : UIBase
{
    [Node("Box")] Figure box = null!;
    [Node("Tran_ReceiveFX")] Node shine = null!;

    protected sealed override bool IsOpen => IsUnlocked && ConfigUtil.GetGlobalInt("HomeBoxes") == 1;

    protected sealed override bool HasNews => IsReady;

    /// <summary>Removes the next awards from the box.</summary>
    protected abstract List<Award> TakeAwards(out ERecordSundryType source);

    /// <summary>Defines how the box opens.</summary>
    protected abstract AwardBoxOpenDataBase Opening { get; }

    /// <summary>Shows whether the box can be opened. If so, it shakes and shines.</summary>
    protected override void OnLoad()
    {
        Util.PlaySpine(box, IsReady ? "remind" : "breath", loop: true, skipIfSame: true);
        shine.IsActive = IsReady;
        if (!IsReady || shine.Children.Count > 0) return;
        // The glow stays behind the box. In front of it, it would bleach its colours.
        ResourceManager.instance.LoadEffect("fx_common_star_glow", shine);
        ResourceManager.instance.LoadEffect("fx_common_star", shine, Home.SortingOrder + 2);
    }

    protected internal override void OnClick()
    {
        if (!IsReady)
        {
            base.OnClick();
            return;
        }
        AwardBoxOpenDataBase opening = Opening;
        opening.Awards = TakeAwards(out ERecordSundryType source);
        opening.FromePage = nameof(Page_City);
        opening.BoxFlyStartPos = Node.WorldPosition;
        UserDataManager.instance.ChangePropCount(opening.Awards, source, isBroadcastMessage: false);
        Load();
        GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [opening]);
    }
}
