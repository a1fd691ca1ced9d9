using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Shows items for an event and their number beside its button, then drops them into it one by one. A double bonus doubles them first.</summary>
public sealed class Sol_Gain : Component, IWidget
{
    const string Bright = "fx_common_feedback_light02";

    const float PopGap = 0.1f, PopTime = 0.24f, RestTime = 0.3f;
    const float DropGap = 0.16f, DropTime = 0.34f, DropSize = 0.6f;
    const float FadeTime = 0.15f, FlashTime = 1, FlashSize = 0.45f;

    /// <summary>Distance between the button and the items beside it.</summary>
    const float Distance = 165;

    static readonly Color Doubled = Color.Parse("#8aff3a");

    [Node("Tran_Pieces")] Node Tran_Pieces = null!;
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Tran_DoubleBuff")] Node Tran_DoubleBuff = null!;

    /// <summary>Plays the whole sequence, on the side of the button where there is room.</summary>
    /// <param name="isHurried">Whether the player is waiting for the next level. If so, all items drop at once.</param>
    public IEnumerator Drop(CollectedEventItems gain, bool isDoubled, int order, Func<bool> isHurried)
    {
        Util.SetCanvasSortingOrder(Node, order);
        Node button = Node.Parent!;
        bool isLeft = button.WorldPosition.X < 0;
        Node.Position = gain.Into?.From ?? new Vector2(isLeft ? Distance : -Distance, 0);
        int count = isDoubled ? gain.Count * 2 : gain.Count;

        // Start with the item in front.
        Image[] pieces = [.. Tran_Pieces.GetAll<Image>().Reverse().Take(count)];
        Txt_Count.Text = $"+{gain.Count}";
        Txt_Count.Node.Scale = Vector2.Zero;
        Txt_Count.Node.ScaleTo(1, PopTime).Ease(Eases.OutBack);
        foreach (Image piece in pieces)
        {
            SpriteLoader.instance.LoadSprite(piece, gain.Sprite);
            piece.Node.ScaleTo(1, PopTime).Ease(Eases.OutBack);
            GameManager.instance.Audio.PlayAudio("sfx_cup_appear");
            // Even a hurried wait would take a step for each item.
            if (!isHurried()) yield return Wait.Real(PopGap, isHurried);
        }
        yield return Wait.Real(RestTime, isHurried);
        if (isDoubled) yield return Double(count, isLeft, order, isHurried);

        foreach (Image piece in pieces)
        {
            bool isLast = piece == pieces[^1];
            Node.World.Tweens.KillAll(piece.Node);
            piece.Node.Scale = Vector2.One;
            piece.Node.MoveTo(-Node.Position, DropTime).Ease(Eases.InBack);
            piece.Node.ScaleTo(DropSize, DropTime).OnDone(() => Land(piece.Node, button, order, isLast));
            if (!isLast && !isHurried()) yield return Wait.Real(DropGap, isHurried);
        }
        Txt_Count.Node.FadeTo(0, FadeTime);
        yield return Wait.Real(DropTime);
        Node.Destroy();
    }

    /// <summary>Turns the badge of the double bonus, then shows the doubled number.</summary>
    IEnumerator Double(int count, bool isLeft, int order, Func<bool> isHurried)
    {
        bool hasTurned = false;
        if (Sol_DoubleBuff.Initialization(Tran_DoubleBuff) is { } badge)
        {
            if (isLeft) badge.ShowTurnLeftAni(() => hasTurned = true);
            else badge.ShowTurnRightAni(() => hasTurned = true);
            // The badge stops turning if the event ends and hides the button. Input may be blocked until all items have dropped.
            yield return Wait.Until(() => hasTurned || isHurried() || !badge.Node.IsActiveInTree);
            badge.Node.ScaleTo(0, FadeTime).OnDone(badge.Node.Destroy);
        }
        GameManager.instance.Audio.PlayAudio("sfx_doublebuff");
        Flash(Txt_Count.Node, order, Bright);
        Txt_Count.Text = $"+{count}";
        Txt_Count.Color = Doubled;
        Txt_Count.Node.Scale = new Vector2(1.5f);
        Txt_Count.Node.ScaleTo(1, PopTime).Ease(Eases.OutBack);
        yield return Wait.Real(RestTime, isHurried);
    }

    static void Land(Node piece, Node button, int order, bool isLast)
    {
        piece.Destroy();
        GameManager.instance.Audio.PlayAudio("sfx_cup_collect");
        Flash(button, order, isLast ? Bright : "fx_item_land");
        if (PlayReaction(button, isLast)) return;
        button.Scale = new Vector2(1.14f);
        button.ScaleTo(1, PopTime).Ease(Eases.OutBack);
    }

    /// <summary>Lets the figure on the button react, if it has a motion for that: "click" to each item and "jump" to the last one,
    /// or only "click" to the last one. Returns whether it has one.</summary>
    static bool PlayReaction(Node button, bool isLast)
    {
        if (button.GetAll<Figure>().FirstOrDefault() is not { Data.Motions.Motions: var motions } figure || !motions.ContainsKey("click")) return false;
        bool jumps = motions.ContainsKey("jump");
        if (isLast || jumps) figure.Play(isLast && jumps ? "jump" : "click", () => figure.Play(figure.AutoPlay!));
        return true;
    }

    static void Flash(Node place, int order, string effect)
    {
        if (ResourceManager.instance.LoadEffect(effect, place, order) is not { } flash) return;
        flash.Scale *= FlashSize;
        flash.Destroy(FlashTime);
    }
}
