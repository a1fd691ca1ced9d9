namespace Hedgerow;

/// <summary>Marks a class that is found by its attribute, so that no list has to name it. See <see cref="Util.GetAttributeList"/>.</summary>
public abstract class CustomAttribute : Attribute;

/// <summary>Marks a service that the start-up creates.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class AutoCreateAttribute : CustomAttribute
{
    /// <summary>Determines the order of creation. The lowest comes first.</summary>
    public int Priority { get; init; }
}

/// <summary>Marks a service that needs no resources.</summary>
public sealed class AutoCreateOnGameStartAttribute : AutoCreateAttribute;

/// <summary>Marks a service that reads resources on creation.</summary>
public sealed class AutoCreateAfterResourcesInitAttribute : AutoCreateAttribute;

/// <summary>Marks a service that needs the overlay windows and all other services.</summary>
public sealed class AutoCreateAfterGameStartAttribute : AutoCreateAttribute;
