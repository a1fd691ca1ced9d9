namespace Hedgerow;

/// <summary>The ribbon above awards. It unrolls with its text, sways, and rolls up again.</summary>
public sealed class AwardRibbon : Component
{
    [Node("Ribbon")] Figure ribbon = null!;
    [Node("Img_Congratulate")] MotionPlayer Img_Congratulate = null!;
    [Node("Img_Congratulate")] Label words = null!;

    public bool IsShown => Node.IsActive;

    /// <param name="text">Localisation key of the text. Congratulates the player by default.</param>
    public void Show(string text = "award_title")
    {
        Node.IsActive = true;
        words.SetStr(text);
        ribbon.Play("in", () => ribbon.Play("breath"));
        Img_Congratulate.Play("in");
    }

    public void Leave()
    {
        if (!IsShown) return;
        ribbon.Play("out", () => Node.IsActive = false);
        Img_Congratulate.Play("out");
    }
}
