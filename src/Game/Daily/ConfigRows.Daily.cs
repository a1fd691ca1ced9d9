/*
 * Plain public fields hold each row's values; texts start empty instead of null, so readers can
 * test their length.
 */
namespace Hedgerow;

// Table rows of the daily tasks.

public sealed class ConfigTask
{
    public int Id;
    public string Flag = "";
    public int Count, Type, Score;
    public string Icon = "", Des = "";
    public int ShowGoto;
}

public sealed class ConfigTaskAward
{
    public int Id, Score;
    [Awards] public string Award = "";
}
