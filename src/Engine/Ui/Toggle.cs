namespace Engine;

/// <summary>A switch between on and off.</summary>
public sealed class Toggle : Component, IClickHandler
{
    bool isOn;

    /// <summary>Called with the new state when it changes.</summary>
    public Action<bool>? Changed { get; set; }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public bool IsInteractable { get; set; } = true;

    /// <summary>Name of the sound of a switch; empty for none.</summary>
    public string Sound { get; set; } = "click";

    /// <summary>What is shown while it is on.</summary>
    public Node? OnPart
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>What is shown while it is off.</summary>
    public Node? OffPart
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    void IClickHandler.PointerClick(PointerEvent e)
    {
        if (!IsInteractable) return;
        if (Sound.Length > 0) Node.World.Ui.PlaySound?.Invoke(Sound);
        IsOn = !isOn;
    }

    void Show()
    {
        OnPart?.IsActive = isOn;
        OffPart?.IsActive = !isOn;
    }
}
