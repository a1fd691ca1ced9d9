/*
 * Follows the shade and the opacity of pages frame by frame while pages open and close over a
 * running level. Open brings a page up and waits until it has settled; the tests then make
 * overlapping requests. FadeFrom steps through the next second and rejects sudden drops in
 * darkness, while the local Watch functions do the same for the opacity of pages. The final checks
 * show which page and shade are left.
 */
namespace Hedgerow.Tests;

/// <summary>The shade when several pages open or close at the same time. In a level, no home page keeps the screen dark between them.</summary>
public sealed class ShadeTests : IDisposable
{
    /// <summary>The fastest regular fade, as a change of opacity per frame.</summary>
    const float MostChange = 0.3f;

    readonly LevelGame game = new(18);

    static WindowHandler Window => GameManager.instance.Window;

    static float Darkness => Permanent_Shade.instance.Darkness;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("Page_EnergyStore", 0.6f, 1)]
    [InlineData("Page_GoldStore", 0, 0)]
    public void The_shade_changes_smoothly_when_a_page_opens_while_another_one_closes(string next, float least, float last)
    {
        UIBase pause = Open("Page_BattlePause");
        pause.ReturnBack();
        // After 0.05 seconds the first page is still closing, so the next one opens in the middle
        // of its fade.
        game.Run(0.05);
        float before = Darkness;
        Window.ShowWindow(next, [false]);
        FadeFrom(before, least);
        // Rounding up reduces the result to whether a shade is left: 0.8 becomes 1, and only 0
        // stays 0.
        Assert.Equal(last, MathF.Ceiling(Darkness));
    }

    [Fact]
    public void The_shade_fades_out_when_a_popup_closes_together_with_the_page_below_it()
    {
        UIBase shop = Open("Page_GoldStore"), popup = Open("Page_BattlePause");
        float before = Darkness;
        popup.ReturnBack();
        shop.ReturnBack();
        FadeFrom(before);
        Assert.Equal(("Page_Battle", 0), (Window.CurrentWindow!.WindowName, Darkness));
    }

    /// <param name="closesBoth">Whether the first request closes the page below, too. The second one is for the opposite.</param>
    [Theory]
    [InlineData("Page_GiveUpConfirm", false, 0.8f)]
    [InlineData("Page_GoldStore", true, 0)]
    public void A_second_request_to_close_a_page_does_not_change_the_shade(string name, bool closesBoth, float least)
    {
        UIBase below = Open("Page_EnergyStore"), page = Open(name);
        Close(closesBoth);
        game.Run(0.05);
        // The opposite request arrives while the page is closing. The first one decides: the page
        // below stays if only the upper one was to close, and the level is current if both were.
        Close(!closesBoth);
        FadeFrom(Darkness, least);
        Assert.Equal(closesBoth ? "Page_Battle" : below.Node.Name, Window.CurrentWindow!.WindowName);

        void Close(bool both)
        {
            if (both) page.ReturnBack("Page_Battle");
            else page.ReturnBack();
        }
    }

    [Fact]
    public void A_popup_stays_visible_until_another_one_has_taken_its_place()
    {
        UIBase first = Open("Page_GiveUpConfirm");
        Window.ShowWindow("Page_EnergyStore", [false]);
        UIBase second = Window.GetCurrentUIManager()!;
        Watch();
        second.ReturnBack();
        Watch();

        void Watch()
        {
            for (double time = 0; time < 1; time += World.StepTime)
            {
                game.Run(0);
                // The sum lets one popup fade in as the other fades out, but a frame in which both
                // are nearly invisible fails.
                Assert.InRange(AlphaOf(first) + AlphaOf(second), 0.7f, 2);
            }
        }
    }

    [Fact]
    public void A_full_screen_page_stays_visible_until_another_one_has_covered_it()
    {
        UIBase level = Window.GetCurrentUIManager()!;
        Open("Page_GiveUpConfirm");
        Window.ShowWindow("Page_GoldStore");
        UIBase shop = Window.GetCurrentUIManager()!;
        Watch();
        // Only after the shop has stopped moving may the level be hidden; until then it would
        // leave a gap around the shop.
        Assert.Equal(0, AlphaOf(level));
        shop.ReturnBack();
        Watch();
        Window.ShowWindow(nameof(Page_AwardGeneral), [new List<Award> { new(ItemId.Gold, 5) }]);
        game.Run(1);
        Assert.Equal(1, AlphaOf(level));

        void Watch()
        {
            // Runs a frame before each check and stops once the shop is at rest. The extra 0.1
            // seconds give the level time to be hidden.
            for (game.Run(0); shop.IsMoving; game.Run(0)) Assert.Equal(1, AlphaOf(level));
            game.Run(0.1);
        }
    }

    /// <summary>
    /// Multiplies the factors that can make a page transparent: its own alpha, the one for an
    /// inactive node, and the tint of its animation. Without a pose the tint counts as 1, and a
    /// page that is gone counts as 0.
    /// </summary>
    static float AlphaOf(UIBase page) => page.IsGone ? 0 : page.Node.Alpha * (page.Node.IsActive ? 1 : page.Node.InactiveAlpha)
        * (page.PlayCommonAnimationObj!.Pose?.Paint.Tint.A ?? 1);

    UIBase Open(string page)
    {
        Window.ShowWindow(page, page == "Page_EnergyStore" ? [false] : [LevelGame.Battle.BattleData]);
        game.Run(1);
        return Window.GetCurrentUIManager()!;
    }

    /// <summary>Runs the game for a second and checks the shade in every frame.</summary>
    void FadeFrom(float before, float least = 0)
    {
        for (double time = 0; time < 1; time += World.StepTime)
        {
            game.Run(0);
            // Only darkening is unlimited. From 0.8 with a least value of 0.6, the next frame may
            // go down to 0.6, not to 0.5; with a least value of 0 it may reach 0.5.
            Assert.InRange(Darkness, MathF.Max(least, before - MostChange), 1);
            before = Darkness;
        }
    }
}
