/*
 * Plays 200 random sequences of 60 actions and checks after each that the current page is visible,
 * accepts input and has the right shade. Do chooses and performs one action and returns its name
 * for the failure message. The game is not restarted between seeds, so a failure can depend on
 * earlier ones; to repeat it, run the seeds from 0.
 */
namespace Hedgerow.Tests;

/// <summary>A player who opens and closes pages and messages faster than their animations, and pauses the game in between.</summary>
public sealed class RestlessPlayerTests : IDisposable
{
    const int Deeds = 60;

    /// <summary>
    /// Page_TestHome is not among them: it is opened once, below all the others.
    /// </summary>
    static readonly string[] Pages = ["Page_TestA", "Page_TestPopup", "Page_TestShade",
        "Page_TestFull", "Page_TestBeside", "Page_TestAlone", "Page_TestNested"];

    readonly TestGame game = new();

    static Permanent_Tips Box => Permanent_Tips.instance;

    static WindowHandler Window => GameManager.instance.Window;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_visible_page_works_whatever_was_opened_and_closed_before()
    {
        TestPage.Start(game);
        Window.ShowWindow("Page_TestHome");
        for (int seed = 0; seed < 200; seed++)
        {
            var chance = new Random(seed);
            var done = new List<string>();
            for (int i = 0; i < Deeds; i++)
            {
                done.Add(Do(chance));
                // Waits 0, 0.05, 0.1 or 0.15 seconds, so that actions often fall into a running
                // animation.
                game.Run(chance.Next(4) * 0.05);
            }
            // The sequence may have ended in a pause or with an open message. Both are ended, with
            // time to settle, before the page is judged.
            GameManager.instance.ResumeGame();
            game.Run(1);
            Box.Close();
            game.Run(1);
            string lastActions = $"seed {seed}: {string.Join(", ", done.TakeLast(12))}";
            UIBase page = Window.GetCurrentUIManager()!;
            Assert.True(Window.IsInteractEnable(), $"no input after {lastActions}");
            Assert.True(page.IsFocusWindow && page.Node.IsActiveInTree, $"{page.Node.Name} is not in sight after {lastActions}");
            Assert.True(page.Node.WorldScale > 0.009f && page.Node.Alpha > 0.99f, $"{page.Node.Name} stays away after {lastActions}");
            Assert.True(Permanent_Shade.instance.IsShow() == page.IsShowShade, $"the shade is wrong for {page.Node.Name} after {lastActions}");
            // The shade belongs 25 below its page, for example at 75 for a page at 100. Its order
            // doesn't matter when the page has no shade.
            Assert.True(!page.IsShowShade || Permanent_Shade.instance.SortingOrder == page.SortingOrder - 25,
                $"the shade lies wrong for {page.Node.Name} after {lastActions}");
        }
    }

    static string Do(Random chance)
    {
        // Of eight equal chances, three open a page, two close one, and one each goes back, shows
        // a message or changes the pause.
        switch (chance.Next(8))
        {
            case 0 or 1 or 2:
                string name = Pages[chance.Next(Pages.Length)];
                Window.ShowWindow(name);
                return name;
            case 3 or 4:
                // A player can't press the close button while input is blocked, so the action is
                // skipped then, though still listed as "close". Going back is sent regardless.
                if (Window.IsInteractEnable()) Window.GetCurrentUIManager()!.OnCloseBtnClick();
                return "close";
            case 5:
                GameManager.instance.Initializer.HandleSystemBack();
                return "back";
            case 6:
                Box.Show("common_notice", "common_ok");
                return "message";
            default:
                if (chance.Next(2) == 0) GameManager.instance.PauseGame();
                else GameManager.instance.ResumeGame();
                return "pause or go on";
        }
    }
}
