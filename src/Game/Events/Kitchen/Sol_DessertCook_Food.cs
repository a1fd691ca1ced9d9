using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>An ingredient, with the number of pieces that the player has and the number that the chosen dessert requires.</summary>
public sealed class Sol_DessertCook_Food : Component
{
    /// <summary>Duration in seconds of the jump into the pot.</summary>
    public const float JumpTime = 0.5f;

    const float JumpHeight = 260, JumpSize = 0.75f, ComeTime = 0.25f;

    static readonly Color Enough = Color.Parse("#1f6a0c"), TooFew = Color.Parse("#a3163a"), Unused = Color.Parse("#6b3208");

    [Node("Img_Food")] Image Img_Food = null!;
    [Node("Img_Icon1")] Image Img_Icon1 = null!;
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Img_Tick")] Node Img_Tick = null!;

    public DessertFood Food { get; private set; } = null!;

    public void SetFood(DessertFood food)
    {
        Food = food;
        SpriteLoader.instance.LoadSprite(Img_Food, food.Picture);
        SpriteLoader.instance.LoadSprite(Img_Icon1, food.PieceIcon);
    }

    public void Show(DessertRecipe? dessert)
    {
        int owned = TimedEvents.instance.DessertKitchen.CountOf(Food.Colour), needed = dessert?.Needs.GetValueOrDefault(Food.Colour) ?? 0;
        Txt_Count.Text = needed > 0 ? $"{owned}/{needed}" : $"{owned}";
        Txt_Count.OutlineColor = needed == 0 ? Unused : owned >= needed ? Enough : TooFew;
        Img_Tick.IsActive = needed > 0 && owned >= needed;
    }

    /// <summary>Lets the ingredient jump into the pot, then shows a new one in its place.</summary>
    public IEnumerator JumpInto(Node pot, int order)
    {
        Node food = Img_Food.Node;
        Vector2 place = food.Position;
        Util.SetCanvasSortingOrder(food, order);
        food.ScaleTo(JumpSize, JumpTime);
        yield return food.JumpTo(food.Parent!.ToLocal(pot.WorldPosition), JumpHeight, JumpTime).Ease(Eases.Linear);
        ResourceManager.instance.LoadEffect("fx_poof", pot, order);
        GameManager.instance.Audio.PlayAudio("sfx_creator_fill");
        Util.DestroyCanvas(food);
        (food.Position, food.Scale) = (place, Vector2.Zero);
        food.ScaleTo(1, ComeTime).Ease(Eases.OutBack);
    }
}
