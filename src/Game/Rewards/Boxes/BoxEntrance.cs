namespace Hedgerow;

/// <summary>A box on the home page that fills while the player goes on. A tap tells what it still needs, or opens it.</summary>
public abstract class BoxEntrance<TPage> : HomeEntrance<TPage> where TPage : UIBase
{
    [Node("Box")] Figure box = null!;

    protected sealed override bool IsOpen => IsUnlocked && ConfigUtil.GetGlobalInt("HomeBoxes") == 1;

    protected sealed override bool HasNews => IsReady;

    /// <summary>Takes the next awards out of it.</summary>
    protected abstract List<Award> TakeAwards(out ERecordSundryType source);

    /// <summary>How it opens.</summary>
    protected abstract AwardBoxOpenDataBase Opening { get; }

    protected override void OnLoad() => Util.PlaySpine(box, IsReady ? "remind" : "breath", loop: true, skipIfSame: true);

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
