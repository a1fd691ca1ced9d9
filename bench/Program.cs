using Benchmarks;
using PictureTool;

// Measures the game's performance: dotnet run --project bench -c Release [-- rules|sprites|text|level|home|start|server|machine]
// The budgets in the last column are for 8 cores without a graphics card and a window of 540 × 960. Compare medians from the same machine, before
// and after a change, with nothing else running. Quiet frames should allocate nothing: "clean" is the share of runs without allocations.
if (args is [StartBench.Child, var started]) return StartBench.PlayToFirstMove(long.Parse(started));
if (args is [MachineBench.Child, var place]) return MachineBench.PlayIn(place);
if (args is [ServerBench.Child]) return await ServerBench.Play();
if (VirtualScreen.RunsUnder(args) is { } code) return code;

(string Name, Action Run)[] all =
[
    ("rules", RulesBench.Run),
    ("sprites", SpriteBench.Run),
    ("text", TextBench.Run),
    ("level", LevelBench.Run),
    ("home", HomeBench.Run),
    ("start", StartBench.Run),
    ("server", ServerBench.Run),
    ("machine", MachineBench.Run),
];
Row.PrintHead();
foreach ((string name, Action run) in all)
    if (args.Length == 0 || args.Contains(name)) run();
return 0;
