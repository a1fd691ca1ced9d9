/*
 * Connects the dessert kitchen to its home page button: whether it is offered, whether it has
 * news, what a click opens and which new pieces it shows on loading.
 */
namespace Hedgerow;

/// <summary>The home page button of the dessert kitchen. Opens the invitation until the player has won a level for the event.</summary>
public sealed class KitchenEntrance : HomeEntrance<Page_DessertActivityCook>
{
    static DessertKitchen Kitchen => TimedEvents.instance.DessertKitchen;

    /// <summary>
    /// False in the Wait state too, when the event is on but the score is still negative.
    /// </summary>
    static bool IsJoined => Kitchen.State == EDessertActivityTimeState.Play;

    protected override bool IsOpen => Kitchen.IsOn;

    /// <summary>
    /// One order with enough pieces among the three places is sufficient.
    /// </summary>
    protected override bool HasNews => IsJoined && Enumerable.Range(0, DessertKitchen.Places).Any(Kitchen.CanMake);

    protected override TimedEvent Event => Kitchen;

    protected internal override void OnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_主界面_甜品店活动, []);
        if (IsJoined) base.OnClick();
        else GameManager.instance.Window.ShowWindow(nameof(Page_DessertActivityOpen));
    }

    protected override void OnLoad()
    {
        ChristmasLook.Apply(Node);
        ShowGain(new CollectedEventItems
        {
            Action = ECityActionId.ShowDessertActivityAdd,
            Count = Kitchen.NewPieces,
            Sprite = Kitchen.Book.Foods is [var food, ..] ? food.Picture : "",
            CanDouble = false,
            Take = static _ => Kitchen.TakeGain(),
        });
    }
}
