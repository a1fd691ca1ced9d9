/*
 * Fills award widgets from configuration data and compares what they then show or do with the
 * expected result. One test updates a prize twice and reads its active parts as text; the other
 * clicks a prize and looks whether the preview opens. Both drive the widget directly under the
 * root canvas of a started test page, without opening an event.
 */
namespace Hedgerow.Tests;

/// <summary>
/// xUnit creates and disposes an instance for each row of data, so no row sees widgets of another
/// one.
/// </summary>
public sealed class EventAwardTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("", "Gold=100", "Tran_Gold 100")]
    [InlineData("", "Prop_5=2+Gold=1", "Tran_NormalAward x2")]
    [InlineData("", "InfiniteEnergy=1", "Tran_InifiniteEnergy 1 h, Tran_Clock")]
    [InlineData("", "", "")]
    [InlineData("commonBoxtype1_02", "Gold=100", "Tran_BoxSpine")]
    [InlineData("battlepass", "", "")]
    public void An_award_is_shown_directly_or_in_its_box(string box, string awards, string expected)
    {
        TestPage.Start(game);
        Sol_Award_BattlePass prize = Sol_Award_BattlePass.Initialization(GameManager.instance.RootCanvas!.Node)!;
        // Shows another award first, so the second update must also hide the parts of the first.
        // With the empty row nothing may remain.
        prize.UpdateData(new ActivityBattlePassAwardConfigData { award = "InfiniteProp_5=2" });
        prize.UpdateData(new ActivityBattlePassAwardConfigData { award_type = box, award = awards });
        // The order of these names is the order in the expected text. Hidden parts drop out, so
        // "InfiniteEnergy=1" gives two entries, the last without a label text.
        string[] parts = ["Tran_Gold", "Tran_NormalAward", "Tran_Infinite", "Tran_InifiniteEnergy", "Tran_Head", "Tran_BoxSpine", "Tran_Clock"];
        IEnumerable<string> shown = parts.Select(part => prize.Node.FindBelow(part)!).Where(part => part.IsActive)
            .Select(part => $"{part.Name} {string.Join(' ', part.GetAll<Label>().Select(label => label.Text))}".Trim());
        Assert.Equal(expected, string.Join(", ", shown));
        Assert.Empty(game.Errors);
    }

    /// <summary>Clicks the button directly, even if a pointer couldn't reach it.</summary>
    [Theory]
    [InlineData(true, "InfiniteDoubleBuff=1", true)]
    [InlineData(false, "InfiniteDoubleBuff=1", false)]
    [InlineData(true, "Gold=1", false)]
    public void Only_the_double_bonus_on_the_home_page_has_a_description(bool isInCity, string awards, bool answers)
    {
        TestPage.Start(game);
        Sol_Award_Collection prize = Sol_Award_Collection.Initialization(GameManager.instance.RootCanvas!.Node)!;
        if (isInCity) prize.SetInCity();
        prize.UpdateData(new ActivityCollectionAwardConfigData { award = awards });
        prize.Node.FindBelow("Btn_Click")!.Get<MyButton>()!.Click();
        Assert.Equal(answers, Permanent_AwardPreview.instance.IsShow());
    }
}
