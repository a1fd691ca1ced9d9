/*
 * Selects helpers in the bar below the board and checks the places where a selection shows:
 * IsUsingProp, the description Tran_PropDes, and the Canvas that lifts a button above the dark
 * screen. Press calls a button's click directly, while Tap sends a pointer through the whole input
 * path. A selection costs nothing until TryUsePropAtColumnRow spends it on a cell. Tests that need
 * another stock or a timed helper change the user data, and some then restart the level by
 * message.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>The helper buttons below the board, used as a player would.</summary>
public sealed class PropBarTests
{
    const int Level = 19;
    /// <summary>
    /// Ids of items. \"Infinite\" in front of one names its timed counterpart, which is an id of
    /// its own.
    /// </summary>
    const string Hammer = "Prop_5", Rockets = "Prop_14", Rakes = "Prop_7", Bomb = "Prop_15";

    static BattlePropUseControl Props => BattlePropUseControl.instance;

    static UserDataManager User => UserDataManager.instance;

    /// <summary>
    /// Searched again at each use, and only there while Page_Battle exists.
    /// </summary>
    static Node Bar => GameManager.instance.Window.GetWindow("Page_Battle")!.WindowObj!.FindBelow("Bottom")!;

    /// <param name="clicks">The buttons to press, in this order.</param>
    [Theory]
    [InlineData("Prop_5", Hammer)]
    [InlineData("Prop_5 Prop_5", "")]
    [InlineData("Prop_5 Prop_7", "")]
    [InlineData("Prop_5 Prop_7 Prop_7", Rakes)]
    public void A_second_press_cancels_a_helper(string clicks, string chosen)
    {
        using var game = new LevelGame(Level);
        // A press on another helper only cancels as well. In \"Prop_5 Prop_7 Prop_7\" the first
        // press selects the hammer, the second drops it, and only the third selects the rakes.
        foreach (string prop in clicks.Split(' ')) Press(prop);
        // The button stays above the dark screen until that has faded out.
        Assert.NotNull(Button(Hammer).Node.Get<Canvas>());
        game.Run(0.5);
        Assert.Equal(chosen.Length > 0, Props.IsUsingProp);
        Assert.Equal(chosen.Length > 0, Bar.FindBelow("Tran_PropDes")!.IsActive);
        // Once the screen is light again, a button that isn't chosen must have lost its Canvas, or
        // it would keep being drawn above other things.
        foreach (string prop in (string[])[Hammer, Rakes]) Assert.Equal(prop == chosen, Button(prop).Node.Get<Canvas>() is not null);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("the garden", false)]
    [InlineData("the helper", false)]
    public void A_tap_beside_the_board_cancels_a_helper(string place, bool isChosen)
    {
        using var game = new LevelGame(Level);
        Tap(Button(Hammer).Node.WorldPosition);
        // An empty place means no second tap, which shows that the first alone does select. Row -2
        // lies outside the board.
        if (place.Length > 0) Tap(place == "the garden" ? BattleHelper.GetPos(4, -2) : Button(Hammer).Node.WorldPosition);
        Assert.Equal(isChosen, Props.IsUsingProp);
        Assert.Equal(isChosen, Bar.FindBelow("Tran_PropDes")!.IsActive);

        void Tap(Vector2 at)
        {
            var pointer = (HeadlessBackend)World.Current.Backend;
            pointer.MovePointer(World.Current.Renderer.ToPixel(at));
            pointer.Press();
            // Lets the game handle the press before the release arrives.
            game.Run(0);
            pointer.Release();
            // Waits longer than a double click may take, so that the next tap counts as a new one.
            game.Run(UiEvents.DoubleClickTime + 0.1);
        }
    }

    [Fact]
    public void Leaving_cancels_a_selected_helper_first()
    {
        using var game = new LevelGame(Level);
        Press(Hammer);
        // Going back uses itself up on the helper: no other page opens.
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.Equal((false, "Page_Battle"), (Props.IsUsingProp, GameManager.instance.Window.CurrentWindow!.WindowName));

        Press(Hammer);
        // The way out of the level and into it again: pause, give up, confirm, start. The helper
        // selected before must not survive it.
        foreach (string button in (string[])["Btn_Pause", "Btn_GiveUp", "Btn_Cancel", "Btn_StartGame"])
        {
            LevelGame.Click(button);
            game.Run(1);
        }
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running);
        Assert.False(Props.IsUsingProp);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_used_up_helper_can_be_bought_and_is_then_selected()
    {
        using var game = new LevelGame(Level);
        User.UserData.Gold = 1500;
        // Takes away as many as there are, which leaves none, and tells listeners so that the bar
        // follows.
        User.ChangePropCount(Bomb, -User.GetItemCount(Bomb), ERecordSundryType.None, isBroadcastMessage: true);
        Press(Bomb);
        game.Run(0.5);
        // The player can't afford the large pack, only the middle one.
        GameManager.instance.Window.CurrentWindow!.WindowObj!.GetAll<MyButton>().Last(button => button.Node.Name == "Btn_Buy").Click();
        Assert.Equal(1500, (int)User.UserData.Gold);
        // The second of the buy buttons is the middle pack.
        GameManager.instance.Window.CurrentWindow!.WindowObj!.GetAll<MyButton>().Where(button => button.Node.Name == "Btn_Buy").ElementAt(1).Click();
        // The screen must not light up before it darkens again for the helper.
        game.RunUntil(() =>
        {
            Assert.InRange(Permanent_Shade.instance.Node.Find("Img_Shade")!.Get<Image>()!.Color.A, 0.8f, 1);
            return Props.IsUsingProp;
        });
        // One more hasty press on the price lands on the board.
        game.Click(BattleHelper.GetPos(3, 3));
        game.Run(1);
        Assert.False(Permanent_Shade.instance.IsShow());
        // The pack cost 1400 of the 1500 gold and brought five. Still having five also shows that
        // the hasty press spent none.
        Assert.Equal((100, 5), ((int)User.UserData.Gold, User.GetItemCount(Bomb)));
        Assert.True(Props.IsUsingProp);

        // Used on purpose now, on the same cell: the stock and the number on the button both go
        // from 5 to 4.
        Assert.True(Props.TryUsePropAtColumnRow(3, 3, -1, -1));
        game.Settle();
        Assert.Equal((4, "4"), (User.GetItemCount(Bomb), BoardCheck.TextOf(Button(Bomb).Node, "Txt_Count")));
        Assert.False(Bar.FindBelow("Tran_PropDes")!.IsActive);
        Assert.Empty(game.Errors);
    }

    /// <summary>A timed helper can be used once per level. After that, the counted ones are available.</summary>
    [Fact]
    public void A_timed_helper_is_used_before_the_counted_ones()
    {
        using LevelGame game = StartWithTimedRockets();
        int owned = User.GetItemCount(Rockets);
        // While the timed helper can be used, the button carries the timed id. Afterwards it has
        // to carry the plain one, or the next Press would not find it.
        Press("Infinite" + Rockets);
        Assert.True(Props.TryUsePropAtColumnRow(3, 3, -1, -1));
        game.Settle();
        Press(Rockets);
        // Selecting is free, so the stock is still what it was before.
        Assert.Equal((owned, true), (User.GetItemCount(Rockets), Props.IsUsingProp));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_selected_helper_whose_time_ends_is_replaced_by_a_counted_one(bool ownsOne)
    {
        using LevelGame game = StartWithTimedRockets();
        User.GetProp(Rockets)!.Count = ownsOne ? 1 : 0;
        Press("Infinite" + Rockets);
        // Sent by hand instead of waiting for the time to pass, while the timed helper is
        // selected.
        MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_PROP_TIME_END, "Infinite" + Rockets);
        // Finding the button by its plain id already proves that it has switched. The frame then
        // tells whether the counted helper took over the selection.
        string frame = Button(Rockets).Node.FindBelow("Img_Frame")!.Get<Image>()!.Sprite!.Name;
        Assert.Equal((ownsOne, ownsOne ? "helper_slot_chosen" : "helper_slot"), (Props.IsUsingProp, frame));
    }

    [Theory]
    [InlineData(4, 3, false)]
    [InlineData(3, 3, true)]
    [InlineData(3, 4, false)]
    public void The_hammer_is_suggested_when_it_can_win_the_level(int moves, int missing, bool offers)
    {
        using var game = new LevelGame(Level);
        foreach ((MissionTypeEnum goal, int count) in LevelGame.Rules.getMissionTarget())
        {
            // Leaves each goal short by the same number: of 20 pieces with 3 missing, 17 are
            // counted as collected.
            for (int i = 0; i < count - missing; i++)
            {
                // The progress changes before the message goes out, so that whoever listens reads
                // the new number.
                LevelGame.Rules.getMissionProgress()[goal]++;
                MessageDispatcher.SendMessage(null, DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, goal);
            }
        }
        LevelGame.Rules.increaseStep(moves - LevelGame.Rules.getRemainStep());
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_UPDATE);
        // The motion plays with 3 moves for 3 missing pieces. One move more, or one piece more,
        // and it stays still.
        Assert.Equal(offers, Button(Hammer).Node.Get<MotionPlayer>()!.Playback.IsPlaying);
        Press(Hammer);
        Assert.True(Props.IsUsingProp);
    }

    [Fact]
    public void The_description_of_a_new_helper_does_not_stay_when_the_level_starts_again()
    {
        using var game = new LevelGame(10);
        User.ChangePropCount(Rakes, 1, ERecordSundryType.None, isBroadcastMessage: true);
        // Marks the helper as not yet introduced, so the first restart shows its description and
        // the second must not.
        User.GetProp(Rakes)!.IsPlayUnlockAnimation = false;
        foreach (bool isNew in (bool[])[true, false])
        {
            MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, new List<string>());
            game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running);
            Assert.Equal(isNew, Bar.FindBelow("Tran_PropDes")!.IsActive);
        }
    }

    static LevelGame StartWithTimedRockets()
    {
        var game = new LevelGame(Level + 1);
        User.ChangePropCount("Infinite" + Rockets, 1, ERecordSundryType.None, isBroadcastMessage: true);
        // Restarts after the gift, so that the level begins with the timed helper in the bar.
        MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, new List<string>());
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running);
        game.Settle();
        return game;
    }

    /// <summary>
    /// Throws unless exactly one button has this id, so a lookup is also a check of what the bar
    /// offers.
    /// </summary>
    static Sol_Prop_BattleMain Button(string prop) => Bar.GetAll<Sol_Prop_BattleMain>().Single(button => button.PropId == prop);

    static void Press(string prop) => Button(prop).Node.Get<MyButton>()!.Click();
}
