// dotnet run --project bench -c Release
Benchmarks.RulesBench.Run();
