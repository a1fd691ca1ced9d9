/*
 * Lists the ingredients of the dessert kitchen as rows that show how many pieces make one. The
 * page's InitData creates a Sol_DessertDesItem under Tran_Foods for each ingredient in the book
 * and passes it the ingredient, from which the row takes its two pictures and its count.
 */
namespace Hedgerow;

/// <summary>Explains how the dessert kitchen works.</summary>
public sealed class Page_DessertActivityPlayDes : PopupPage
{
    [Node("SafePanel/Tran_Content/Tran_Foods")] Node Tran_Foods = null!;

    public Page_DessertActivityPlayDes() => IsHandleShadeClick = true;

    public override void InitData(object?[]? args)
    {
        // If no row is created, that ingredient is skipped and the loop goes on.
        foreach (DessertFood food in TimedEvents.instance.DessertKitchen.Book.Foods) Sol_DessertDesItem.Initialization(Tran_Foods)?.InitData(food);
    }

    protected override void OnLoadedUIObj() => ChristmasLook.Apply(Node);
}

/// <summary>An ingredient, and the pieces that it is made of.</summary>
public sealed class Sol_DessertDesItem : Component, IWidget
{
    [Node("Img_Origin")] Image Img_Origin = null!;
    [Node("Txt_OriginCount")] Label Txt_OriginCount = null!;
    [Node("Img_Result")] Image Img_Result = null!;

    public void InitData(DessertFood rule)
    {
        SpriteLoader.instance.LoadSprite(Img_Origin, rule.PieceIcon);
        SpriteLoader.instance.LoadSprite(Img_Result, rule.Picture);
        Txt_OriginCount.Text = $"x{rule.Pieces}";
    }
}
