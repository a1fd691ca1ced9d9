// dotnet run --project bench -c Release
Benchmarks.RulesBench.Run();
Benchmarks.HomeBench.Run();
