using System.Numerics;

namespace Hedgerow;

/// <summary>The position of a card in the list, the path to the next card, and the scenery beside it.</summary>
public sealed partial class Sol_ChapterItem
{
    /// <summary>Distance of a card from the middle of the list, and the distance from which it slides in.</summary>
    const float SideOffset = 100, EntryOffset = 1000;

    const float ComeTime = 0.35f, ComeGap = 0.06f;

    static readonly Color EveningStones = Color.Parse("#7480cf");

    [Node("Frame")] Node Frame = null!;
    [Node("Frame/Img_Line")] Image Img_Line = null!;
    [Node("Frame/Img_Dusk")] Node Img_Dusk = null!;
    [Node("Frame/Img_Bed")] Node Img_Bed = null!;
    [Node("Frame/Img_Place")] Node Img_Place = null!;
    [Node("Frame/Tran_Night")] Node Tran_Night = null!;
    [Node("Tran_Now")] Node Tran_Now = null!;

    /// <summary>Shows or hides the path to the next card.</summary>
    public void ShowLine(bool isOn) => Img_Line.Node.IsActive = isOn;

    /// <summary>Positions the card in the list. The cards alternate between left and right, and slide in from their side one after another.</summary>
    public void PlaceAt(int index, bool isEveningNext)
    {
        int side = index % 2 == 0 ? -1 : 1;
        Frame.IsActive = true;
        Frame.Scale = Tran_Now.Scale = new Vector2(-side, 1);
        Img_Line.Color = Config is null || IsUnlock ? Color.White : EveningStones;
        Img_Dusk.IsActive = IsCurrent && isEveningNext;
        Tran_Now.IsActive = Img_Place.IsActive = IsCurrent;
        Tran_Night.IsActive = Config is not null && !IsUnlock;
        Img_Bed.IsActive = !IsCurrent && !Tran_Night.IsActive;
        foreach (Node card in (Node[])[Tran_Chapter, Tran_ComingSoon])
        {
            card.Position = new Vector2(side * EntryOffset, 0);
            card.MoveTo(new Vector2(side * SideOffset, 0), ComeTime).Ease(Eases.OutBack).After(index * ComeGap);
        }
    }
}
