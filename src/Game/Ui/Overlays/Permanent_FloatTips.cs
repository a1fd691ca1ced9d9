using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Where a short notice stands beside its place.</summary>
public enum EFloatTipsDirType { Center, Up, Down, Left, Right }

public sealed class FloatTipsData
{
    /// <summary>The words themselves, not their key.</summary>
    public string Content = "";

    /// <summary>The notice appears at the height of this; without it in the middle of the screen.</summary>
    public Node? TargetTran;

    public EFloatTipsDirType Dir;
}

/// <summary>A toast: a short notice that rises and fades by itself once there was time to read it. A second one takes the place of the first.</summary>
public sealed class Permanent_FloatTips : SingletonWindow<Permanent_FloatTips>
{
    /// <summary>Somebody who reads slowly reads this many letters a second, and the motion itself shows the words for this long.</summary>
    const float LettersPerSecond = 14, UsualTime = 1.5f;

    const float Distance = 200;

    [Node("Tran_TipsPar")] Node Tran_TipsPar = null!;
    [Node("Tran_TipsPar/Tran_Tips")] Node Tran_Tips = null!;
    [Node("Tran_TipsPar/Tran_Tips/Txt_tips")] Label Txt_tips = null!;

    Routine? reading;

    public override EWindowType WindowType => EWindowType.FloatTips;

    /// <summary>Shows the words of a key in the middle of the screen.</summary>
    public static void Say(string key, params object?[] args) => instance.AddFloatTips(key, GameManager.instance.Localize.GetLocalizeValue(key, args));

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
        Util.PlayAnimation(Tran_Tips, "Permanent_FloatTips_Tran_Tips_Ani", Close);
        reading?.Stop();
        reading = Run(LetRead(showData.Content));
    }

    /// <param name="key">What the notice is about, for whoever reads the code.</param>
    public void AddFloatTips(string key, string content) => ShowFloatTips(FieldBehind() is { } field
        ? new FloatTipsData { Content = content, TargetTran = field, Dir = EFloatTipsDirType.Up }
        : new FloatTipsData { Content = content });

    /// <summary>Long words stand still until they are read.</summary>
    IEnumerator LetRead(string words)
    {
        // A Chinese, Japanese or Korean sign says as much as three letters.
        float time = words.Sum(static sign => sign < '\u1100' ? 1 : 3) / LettersPerSecond - UsualTime;
        if (time <= 0) yield break;
        yield return Wait.Real(UsualTime / 2);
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

    /// <summary>A field in the middle of the page. A notice may be about it, and stands above it.</summary>
    Node? FieldBehind() => GameManager.instance.Window.CurrentWindow?.TargetUIBase?.Node.GetAll<TextInput>()
        .FirstOrDefault(input => input.IsLive && MathF.Abs(Node.ToLocal(input.Node.WorldPosition).Y) < Distance)?.Node;
}
