using Benchmarks;
using PictureTool;

// Measures what the game may cost: dotnet run --project bench -c Release [-- rules|sprites|text|level|home|start|server|machine]
// Each row stands beside its budget, which is meant for 8 cores that draw without a graphics card, in a window of 540 × 960. Compare medians on one
// machine, before and after a change; what else runs there counts too. Quiet frames make no garbage: "clean" says how many runs allocated nothing.
if (args is [StartBench.Child, var started]) return StartBench.PlayToFirstMove(long.Parse(started));
if (args is [MachineBench.Child, var place]) return MachineBench.PlayIn(place);
if (args is [ServerBench.Child]) return ServerBench.Serve();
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
