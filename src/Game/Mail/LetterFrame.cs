using System.Numerics;

namespace Hedgerow;

/// <summary>The frame of a letter or an announcement. Its height adapts to the text, which scrolls if it doesn't fit on the screen.</summary>
public sealed class LetterFrame : Component
{
    const float Highest = 1640, MinWords = 200;

    /// <summary>Height of the area at both ends in which a long text fades out.</summary>
    const float Border = 30;

    /// <summary>Additional height of the sheet behind the text.</summary>
    const float SheetBorder = 84;

    [Node("Txt_Title")] Label Txt_EmailTitle = null!;
    [Node("Img_Sheet")] Node Img_Sheet = null!;
    [Node("Scrr_EmailContent")] Node Scrr_EmailContent = null!;
    [Node("Scrr_EmailContent/Txt_Content")] Label Txt_Content = null!;

    /// <param name="more">Additional height of the rest of the page, compared with the template.</param>
    public void Show(string title, string words, float more = 0)
    {
        (Txt_EmailTitle.Text, Txt_Content.Text) = (title, words);
        Box frame = Node.Box!, view = Scrr_EmailContent.Box!;
        float rest = frame.Height - view.Height + more, needed = Txt_Content.PreferredHeight + 2 * Border;
        view.Height = Math.Clamp(needed, MinWords, Highest - rest);
        Txt_Content.Node.Box!.Height = MathF.Max(needed, view.Height);
        frame.Height = rest + view.Height;
        Img_Sheet.Box!.Height = view.Height + SheetBorder;
    }

    /// <summary>Moves the frame down, as far as there is space on the screen.</summary>
    public void MoveDown(float by) => Node.Position -= new Vector2(0, MathF.Min(by, (Highest - Node.Box!.Height) / 2));
}
