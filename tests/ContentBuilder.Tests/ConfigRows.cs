/*
 * Gives the table tests a small game of their own: they set GameClasses.Game to this assembly, and
 * the build checks the columns and cells of tables against the fields and attributes here.
 */
#pragma warning disable CS0649 // Only their names and types count.
namespace Hedgerow;

// The row classes of a minimal game.

sealed class NamesAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

sealed class AwardsAttribute : Attribute;

sealed class MemberOfAttribute(Type type) : Attribute
{
    public Type Type => type;
}

/// <summary>
/// A test expects an error message to list these columns in the order of declaration, so adding or
/// moving a field changes it.
/// </summary>
sealed class ConfigThing
{
    public string? Id;
    public int Price;
    [Names("text")] public string? Name;
    [Awards] public string? Award;
    [MemberOf(typeof(DayOfWeek))] public string? Day;
    [Names("item")] public string? Gift;
}

sealed class ConfigItem
{
    public string? Id;
}

sealed class ConfigLevel
{
    public int Id;
}

sealed class ConfigChapter
{
    public int Id, StartLevel, EndLevel;
}

sealed class ConfigGlobal
{
    public string? Id, Value;
}

sealed class ConfigLanguage
{
    public string? StringID, en;
}
