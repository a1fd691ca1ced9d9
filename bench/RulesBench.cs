using System.Diagnostics;
using Levels.Play;
using Levels.Text;

namespace Benchmarks;

/// <summary>
/// Measures one step of the rules on a full board in a real game: quiet steps, which send no messages, and busy ones, in which
/// pieces fall, match, break or appear.
/// </summary>
static class RulesBench
{
    const int Warmup = 20_000;
    const int Steps = 200_000;

    const string Board = """
        moves    9999999
        goals    none
        colours  A B C D E
        stars    1000000000 1000000001 1000000002

        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        . . . . . . . . .
        """;

    public static void Run()
    {
        ShippedTuning.Apply();
        using LevelGame game = new(LevelText.ToJson("bench", Board));
        bool isBusy = false;
        game.MessageSent += _ => isBusy = true;

        Row quiet = new("rules, idle step", "0.05, no allocations"), busy = new("rules, busy step", "0.05");
        for (int i = 0; i < Warmup + Steps; i++)
        {
            if (game.IsWaiting) game.PlayHint();

            isBusy = false;
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            game.Frame();
            double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            if (i >= Warmup) (isBusy ? busy : quiet).Add(time, bytes);
        }
        quiet.Print();
        busy.Print();
    }
}
