using System.Numerics;

namespace Hedgerow;

/// <summary>An ordered dessert and the coins that it earns. Tapping it selects it.</summary>
public sealed class Sol_DessertCook_Dessert : Component
{
    const float FoldTime = 0.22f, UnfoldTime = 0.33f;

    Node? _showFx;

    [Node("Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Ani/Btn_Order")] MyButton Btn_Order = null!;
    [Node("Tran_Ani/Tran_Select")] Node Tran_Select = null!;
    [Node("Tran_Ani/Img_Dessert")] Image Img_Dessert = null!;
    [Node("Tran_Ani/Img_RedDot")] Node Img_RedDot = null!;
    [Node("Tran_Ani/Txt_Award")] Label Txt_Award = null!;

    /// <summary>Called when the player taps the dessert.</summary>
    public Action? Chosen { get; set; }

    public void Show(DessertRecipe? dessert, bool canMake)
    {
        Node.IsActive = dessert is not null;
        if (dessert is null) return;
        SpriteLoader.instance.LoadSprite(Img_Dessert, dessert.Picture);
        Txt_Award.Text = $"{dessert.Coins}";
        Img_RedDot.IsActive = canMake;
    }

    public void Select(bool isChosen) => Tran_Select.IsActive = isChosen;

    /// <summary>Folds the card flat, which leaves its place empty.</summary>
    public Tween Fold() => Tran_Ani.ScaleTo(new Vector2(1, 0), FoldTime).Ease(Eases.InQuad);

    public Tween Unfold()
    {
        ShowFx();
        return Tran_Ani.ScaleTo(1, UnfoldTime).Ease(Eases.OutBack);
    }

    /// <summary>Plays the light of a new order.</summary>
    public Node? ShowFx()
    {
        _showFx ??= ResourceManager.instance.LoadEffect("fx_canting_kaixiang", Node);
        if (_showFx is not null) Util.PlayParticleSystem(_showFx);
        return _showFx;
    }

    protected override void Started() => Btn_Order.Clicked += () => Chosen?.Invoke();
}
