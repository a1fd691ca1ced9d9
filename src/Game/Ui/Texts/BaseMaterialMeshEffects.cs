namespace Hedgerow;

/// <summary>An effect on the text or picture of its node. It starts with the component and can be removed without affecting other effects.</summary>
public abstract class BaseMaterialMeshEffects : Component
{
    /// <summary>Applies the effect.</summary>
    public abstract void CheckAndSetMaterial();

    /// <summary>Removes the effect.</summary>
    public abstract void CleanMaterial();

    /// <summary>Whether there is a text or picture that can show the effect. If not, logs an error.</summary>
    public bool CheckShader()
    {
        if (Node.Get<Visual>() is not null) return true;
        LogUtil.LogError($"'{Node.Path}' has no text or picture for its {GetType().Name}: add one or remove the effect");
        return false;
    }

    protected override void Started()
    {
        if (CheckShader()) CheckAndSetMaterial();
    }
}
