using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The position of a toast relative to its target.</summary>
public enum EFloatTipsDirType { Center, Up, Down, Left, Right }

public sealed class FloatTipsData
{
    /// <summary>The text itself, not its key.</summary>
    public string Content = "";

    /// <summary>The toast appears at the height of this node, or in the middle of the screen if it is null.</summary>
    public Node? TargetTran;

    public EFloatTipsDirType Dir;
}

/// <summary>A toast: a short notice that rises and fades by itself after enough time to read it. A new toast replaces the previous one.
/// If the player closes the page that it appeared on, it leaves with that page, because it would cover what comes next.</summary>
public sealed class Permanent_FloatTips : SingletonWindow<Permanent_FloatTips>
{
    /// <summary>The reading speed of a slow reader, and the seconds for which the animation itself shows the text.</summary>
    const float LettersPerSecond = 14, DefaultTime = 1.5f;

    const float Distance = 200;

    /// <summary>The speed of the rest of the animation when the page has closed.</summary>
    const float LeaveSpeed = 6;

    /// <summary>Seconds in which a page closes by itself after showing a toast, which is then meant for the page below.</summary>
    const float OwnCloseTime = 0.6f;

    [Node("Tran_TipsPar")] Node Tran_TipsPar = null!;
    [Node("Tran_TipsPar/Tran_Tips")] Node Tran_Tips = null!;
    [Node("Tran_TipsPar/Tran_Tips/Txt_tips")] Label Txt_tips = null!;

    Routine? reading;

    /// <summary>The page on which the toast appeared, and when.</summary>
    string? page;
    double shownAt;

    public override EWindowType WindowType => EWindowType.FloatTips;

    /// <summary>Shows the text of a key in the middle of the screen.</summary>
    public static void Say(string key, params object?[] args) => instance.AddFloatTips(key, GameManager.instance.Localize.GetLocalizeValue(key, args));

    /// <summary>Shows the text of a key below a button that it is about, where it covers neither the button nor what is above.</summary>
    public static void SayBelow(Node button, string key, params object?[] args) => instance.ShowFloatTips(new FloatTipsData
    {
        Content = GameManager.instance.Localize.GetLocalizeValue(key, args), TargetTran = button, Dir = EFloatTipsDirType.Down,
    });

    public void ShowFloatTips(FloatTipsData showData)
    {
        Show();
        if (showData.TargetTran.Exists()) Tran_TipsPar.WorldPosition = showData.TargetTran.WorldPosition;
        else Tran_TipsPar.Position = Vector2.Zero;
        Tran_TipsPar.Position = new Vector2(0, Tran_TipsPar.Position.Y) + showData.Dir switch
        {
            EFloatTipsDirType.Up => new Vector2(0, Distance),
            EFloatTipsDirType.Down => new Vector2(0, -Distance),
            EFloatTipsDirType.Left => new Vector2(-Distance, 0),
            EFloatTipsDirType.Right => new Vector2(Distance, 0),
            _ => Vector2.Zero,
        };
        Txt_tips.SetSimpleStr(showData.Content);
        (page, shownAt) = (GameManager.instance.Window.CurrentWindow?.WindowName, Node.World.RealTime);
        Util.PlayAnimation(Tran_Tips, "Permanent_FloatTips_Tran_Tips_Ani", Close);
        reading?.Stop();
        Util.SetMotionSpeed(Tran_Tips, 1);
        reading = Run(PauseForReading(showData.Content));
    }

    /// <param name="key">The subject of the toast. Not used, but makes the call easier to understand.</param>
    public void AddFloatTips(string key, string content) => ShowFloatTips(FindInputField() is { } field
        ? new FloatTipsData { Content = content, TargetTran = field, Dir = EFloatTipsDirType.Up }
        : new FloatTipsData { Content = content });

    protected override void Started() => this.Subscribe<string>(DispatcherName.RELEASE_WINDOW_COMPLETE, closed =>
    {
        if (!IsShow() || closed != page || Node.World.RealTime - shownAt < OwnCloseTime) return;
        reading?.Stop();
        Util.SetMotionSpeed(Tran_Tips, LeaveSpeed);
    });

    /// <summary>Pauses the animation of a long text until there was enough time to read it.</summary>
    IEnumerator PauseForReading(string words)
    {
        // A Chinese, Japanese or Korean character takes as long to read as three letters.
        float time = words.Sum(static sign => sign < '\u1100' ? 1 : 3) / LettersPerSecond - DefaultTime;
        if (time <= 0) yield break;
        yield return Wait.Real(DefaultTime / 2);
        try
        {
            Util.SetMotionSpeed(Tran_Tips, 0);
            yield return Wait.Real(time);
        }
        finally
        {
            Util.SetMotionSpeed(Tran_Tips, 1);
        }
    }

    /// <summary>An input field in the middle of the page, or null. The toast may be about it, so it appears above the field.</summary>
    Node? FindInputField() => GameManager.instance.Window.CurrentWindow?.TargetUIBase?.Node.GetAll<TextInput>()
        .FirstOrDefault(input => input.IsLive && MathF.Abs(Node.ToLocal(input.Node.WorldPosition).Y) < Distance)?.Node;
}
