/*
 * Runs dotnet through CommandLine.ProcessCommand and expects its exit code back, for a success and
 * a failure.
 */
namespace ContentBuilder.Tests;

public class CommandLineTests
{
    [Theory]
    [InlineData("--version", 0)]
    [InlineData("no-such-command", 1)]
    public void A_program_runs_and_returns_its_exit_code(string arguments, int code) =>
        Assert.Equal(code, CommandLine.ProcessCommand("dotnet", arguments, Path.GetTempPath()));
}
