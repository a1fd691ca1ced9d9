namespace Hedgerow;

/// <summary>A row of the developer panel: a button, or a text field that is confirmed with Enter.</summary>
public sealed class Sol_GoldenFinger : Component, IWidget
{
    DeveloperEntry entry = null!;

    [Node("Txt_Words")] Label Txt_Words = null!;
    [Node("Txt_Value")] Label Txt_Value = null!;
    [Node("Ipt_Value")] TextInput Ipt_Value = null!;
    [Node("Ipt_Value/Txt_Now")] Label Txt_Now = null!;

    /// <summary>Called after the row's action, because other rows may have to show new values.</summary>
    public Action? Done { get; set; }

    public void LoadData(DeveloperEntry shown)
    {
        entry = shown;
        Node.Name = entry.Name;
        Txt_Words.Text = entry.Words;
        Ipt_Value.Node.IsActive = entry.IsTyped;
        Node.Get<MyButton>()!.Clicked += entry.IsTyped ? Ipt_Value.TakeFocus : () => Do("");
        Ipt_Value.Finished += Type;
        Refresh();
    }

    /// <summary>Updates the value shown.</summary>
    public void Refresh() => (entry.IsTyped ? Txt_Now : Txt_Value).Text = entry.Value?.Invoke() ?? "";

    void Type(InputEnd end)
    {
        string typed = Ipt_Value.Text.Trim();
        Ipt_Value.Text = "";
        if (end == InputEnd.Done && typed.Length > 0) Do(typed);
    }

    void Do(string typed)
    {
        entry.Do(typed);
        Done?.Invoke();
    }
}
