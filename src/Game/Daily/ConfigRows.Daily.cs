namespace Hedgerow;

// Rows of tables: a day's tasks.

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
