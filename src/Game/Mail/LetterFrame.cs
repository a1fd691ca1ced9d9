using System.Numerics;

namespace Hedgerow;

/// <summary>The paper of a letter or some news: as high as what stands on it. Words that the screen has no room for scroll.</summary>
public sealed class LetterFrame : Component
{
    const float Highest = 1640, LeastWords = 200;

    /// <summary>Where long words fade out, at both ends.</summary>
    const float Border = 30;

    /// <summary>The sheet reaches beyond the words.</summary>
    const float SheetBorder = 84;

    [Node("Txt_Title")] Label Txt_EmailTitle = null!;
    [Node("Img_Sheet")] Node Img_Sheet = null!;
    [Node("Scrr_EmailContent")] Node Scrr_EmailContent = null!;
    [Node("Scrr_EmailContent/Txt_Content")] Label Txt_Content = null!;

    /// <param name="more">How much higher than in the template the rest of the page is.</param>
    public void Show(string title, string words, float more = 0)
    {
        (Txt_EmailTitle.Text, Txt_Content.Text) = (title, words);
        Box frame = Node.Box!, view = Scrr_EmailContent.Box!;
        float rest = frame.Height - view.Height + more, needed = Txt_Content.PreferredHeight + 2 * Border;
        view.Height = Math.Clamp(needed, LeastWords, Highest - rest);
        Txt_Content.Node.Box!.Height = MathF.Max(needed, view.Height);
        frame.Height = rest + view.Height;
        Img_Sheet.Box!.Height = view.Height + SheetBorder;
    }

    /// <summary>Moves it down, as far as the screen has room for it.</summary>
    public void StandLower(float by) => Node.Position -= new Vector2(0, MathF.Min(by, (Highest - Node.Box!.Height) / 2));
}
