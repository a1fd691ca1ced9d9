namespace Hedgerow;

/// <summary>The ribbon over awards: it unrolls with its words, sways, and rolls up again.</summary>
public sealed class AwardRibbon : Component
{
    [Node("Ribbon")] Figure ribbon = null!;
    [Node("Img_Congratulate")] MotionPlayer Img_Congratulate = null!;

    public bool IsShown => Node.IsActive;

    public void Show()
    {
        Node.IsActive = true;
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
