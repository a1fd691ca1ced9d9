using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>How the editing of a text field ended.</summary>
public enum InputEnd
{
    /// <summary>The player confirmed the text.</summary>
    Done,

    /// <summary>The player pressed Escape.</summary>
    Escape,

    /// <summary>The player pressed elsewhere, or the field was disabled.</summary>
    Left,
}

/// <summary>A text field with a single line. While it has the focus, it receives all keys.</summary>
public sealed class TextInput : Visual, IPressHandler, IDragHandler
{
    const float BlinkTime = 1.06f;
    const float CaretWidth = 0.06f;

    string text = "";
    Label? label, placeholder;
    int caret, anchor;
    double lastMove;

    public TextInput() => CatchesPointer = true;

    /// <summary>Called with the new text after each change. The callback may change the text again.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called when the focus is lost.</summary>
    public Action<InputEnd>? Finished { get; set; }

    /// <summary>The field that gets the focus when the player presses Tab.</summary>
    public TextInput? Next { get; set; }

    /// <summary>How editing ended the last time.</summary>
    public InputEnd LastEnd { get; private set; }

    public string Text
    {
        get => text;
        set
        {
            value = OneLine(value ?? "");
            if (value == text) return;
            // A caret at the end stays there.
            caret = caret == text.Length ? value.Length : Math.Min(caret, value.Length);
            anchor = caret;
            text = value;
            Show();
            Changed?.Invoke(text);
        }
    }

    /// <summary>The label that shows the typed text.</summary>
    public Label? Label
    {
        get => label;
        set
        {
            label = value;
            if (label is null) return;
            // Typed text is never interpreted as markup, and long lines scroll instead of wrapping.
            label.HasTags = label.Wraps = false;
            label.Node.GetOrAdd<Clip>();
            Show();
        }
    }

    /// <summary>The label that is shown while there is no text.</summary>
    public Label? Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value;
            Show();
        }
    }

    /// <summary>Whether the text is hidden, as for a password: it appears as dots and can't be copied.</summary>
    public bool IsSecret { get; set; }

    /// <summary>The maximum number of characters. 0 means no limit.</summary>
    public int Limit { get; set; }

    public bool IsInteractable { get; set; } = true;

    public Color SelectionColor { get; set; } = new(0.15f, 0.7f, 1, 0.4f);

    public bool HasFocus => Node.World.Ui.Focus == this;

    (int From, int To) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    /// <summary>Takes the keyboard focus, with the caret at the end.</summary>
    public void TakeFocus()
    {
        if (HasFocus || !IsLive || !IsInteractable) return;
        Node.World.Ui.Focus?.Leave(InputEnd.Left);
        Node.World.Ui.Focus = this;
        MoveTo(text.Length);
    }

    /// <summary>Releases the keyboard focus.</summary>
    public void Leave(InputEnd end = InputEnd.Left)
    {
        if (!HasFocus) return;
        Node.World.Ui.Focus = null;
        LastEnd = end;
        anchor = caret = 0;
        Show();
        Finished?.Invoke(end);
    }

    /// <summary>Processes the keys of a step and hides them from the game.</summary>
    internal void TakeKeys(InputFrame frame, bool isOn)
    {
        for (int i = 0; isOn && HasFocus && i < frame.Keys.Count; i++)
        {
            // On a busy machine, the last letters arrive in the same step as the key that ends the input.
            if (frame.Keys[i] is Key.Enter or Key.Tab) Type();
            Use(frame.Keys[i], frame);
        }
        Type();
        frame.ForgetKeys();

        void Type()
        {
            if (isOn && HasFocus && frame.Text.Length > 0) Insert(frame.Text);
            frame.Text = "";
        }
    }

    /// <summary>Called for every press on the screen while the field has the focus.</summary>
    internal void PressedOn(Node? target)
    {
        for (; target is not null; target = target.Parent)
            if (target == Node) return;
        Leave();
    }

    protected override void Disabled() => Leave();

    protected internal override void Draw(Batch batch)
    {
        if (!HasFocus || label is null) return;
        // In an empty field, the caret stands before the placeholder, even if that is centred.
        Label shown = text.Length == 0 && placeholder is { Text.Length: > 0 } ? placeholder : label;
        float height = shown.ShownSize, width = MathF.Max(2, height * CaretWidth);
        // The position of the label may differ from that of the field.
        Matrix3x2 transform = batch.Transform;
        batch.Transform = shown.Node.WorldMatrix;
        (int from, int to) = Selection;
        Vector2 low = shown.CaretAt(from) - new Vector2(0, height * 0.25f), high = shown.CaretAt(to) + new Vector2(0, height * 0.95f);
        float left = shown.Node.Box!.Min.X, right = shown.Node.Box.Max.X;
        if (from < to)
            batch.Fill(low with { X = Math.Clamp(low.X, left, right) }, high with { X = Math.Clamp(high.X, left, right) }, new Paint(SelectionColor));
        else if ((Node.World.RealTime - lastMove) % BlinkTime < BlinkTime / 2)
            batch.Fill(low - new Vector2(width / 2, 0), high + new Vector2(width / 2, 0), new Paint(label.Color));
        batch.Transform = transform;
    }

    void IPressHandler.PointerDown(PointerEvent e)
    {
        if (!IsInteractable) return;
        TakeFocus();
        if (label is not null) MoveTo(label.IndexAt(label.Node.ToLocal(e.Place)));
    }

    void IPressHandler.PointerUp(PointerEvent e) { }

    void IDragHandler.DragBegin(PointerEvent e) { }

    void IDragHandler.Drag(PointerEvent e)
    {
        if (HasFocus && label is not null) MoveTo(label.IndexAt(label.Node.ToLocal(e.Place)), selects: true);
    }

    void IDragHandler.DragEnd(PointerEvent e) { }

    void Use(Key key, InputFrame frame)
    {
        (int from, int to) = Selection;
        switch (key)
        {
            case Key.Escape: Leave(InputEnd.Escape); break;
            case Key.Enter: Leave(InputEnd.Done); break;
            case Key.Tab: Next?.TakeFocus(); break;
            case Key.Left: MoveTo(from < to && !frame.Shift ? from : Before(caret), frame.Shift); break;
            case Key.Right: MoveTo(from < to && !frame.Shift ? to : After(caret), frame.Shift); break;
            case Key.Home: MoveTo(0, frame.Shift); break;
            case Key.End: MoveTo(text.Length, frame.Shift); break;
            case Key.Backspace: Replace(from < to ? from : Before(caret), to, ""); break;
            case Key.Delete: Replace(from, from < to ? to : After(caret), ""); break;
            case Key.A when frame.Control:
                anchor = 0;
                MoveTo(text.Length, selects: true);
                break;
            case Key.C or Key.X when frame.Control && from < to && !IsSecret:
                Node.World.Backend.Clipboard = text[from..to];
                if (key == Key.X) Replace(from, to, "");
                break;
            case Key.V when frame.Control:
                Insert(Node.World.Backend.Clipboard ?? "");
                break;
        }
    }

    /// <summary>Replaces the selection with text, which is shortened if it exceeds the limit.</summary>
    void Insert(string typed)
    {
        (int from, int to) = Selection;
        typed = OneLine(typed);
        if (Limit > 0)
        {
            int room = Limit - Letters(text[..from]) - Letters(text[to..]);
            if (Letters(typed) > room) typed = new StringInfo(typed).SubstringByTextElements(0, Math.Max(room, 0));
        }
        if (typed.Length > 0) Replace(from, to, typed);
    }

    void Replace(int from, int to, string with)
    {
        string now = string.Concat(text.AsSpan(0, from), with, text.AsSpan(to));
        caret = anchor = from + with.Length;
        if (now == text) return;
        text = now;
        Show();
        Changed?.Invoke(text);
    }

    void MoveTo(int index, bool selects = false)
    {
        caret = Math.Clamp(index, 0, text.Length);
        if (!selects) anchor = caret;
        Show();
    }

    /// <summary>Updates the label and scrolls it so that the caret is visible.</summary>
    void Show()
    {
        if (placeholder is not null) placeholder.IsEnabled = text.Length == 0;
        if (label is null) return;
        lastMove = Node.World.RealTime;
        label.Text = IsSecret ? new string('•', text.Length) : text;
        if (label.Node.Box is not { } box) return;
        float width = box.Width, start = label.CaretAt(0).X - label.Shift - box.Min.X, end = start + label.PreferredWidth;
        float at = label.CaretAt(caret).X - box.Min.X, shift = label.Shift;
        if (end - start <= width) shift = 0;
        else
        {
            shift -= MathF.Min(at, 0) + MathF.Max(at - width, 0);
            shift = Math.Clamp(shift, width - end, -start);
        }
        label.Shift = shift;
    }

    /// <summary>Replaces line breaks and tabs from the clipboard by spaces, and removes other control characters.</summary>
    static string OneLine(string value)
    {
        bool isClean = true;
        foreach (char letter in value) isClean &= !char.IsControl(letter);
        if (isClean) return value;
        return string.Concat(value.ReplaceLineEndings(" ").Replace('\t', ' ').Where(static letter => !char.IsControl(letter)));
    }

    static int Letters(string value) => new StringInfo(value).LengthInTextElements;

    int After(int index) => index >= text.Length ? text.Length : index + StringInfo.GetNextTextElementLength(text, index);

    int Before(int index)
    {
        int at = 0;
        while (After(at) < index) at = After(at);
        return index == 0 ? 0 : at;
    }
}
