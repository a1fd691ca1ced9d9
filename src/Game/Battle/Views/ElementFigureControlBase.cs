using MatchThree;

namespace Hedgerow;

/// <summary>An obstacle that is a figure: it rests in a motion for its level, and goes back to it after all that happens to it.</summary>
public abstract class ElementFigureControlBase : ElementViewControlBase
{
    protected abstract EBattleOrderInLayer Order { get; }

    /// <summary>Whether one motion follows the other without a transition.</summary>
    protected virtual bool SwitchesAtOnce => false;

    public override void OnClick(ItemBase item)
    {
        if (ClickMotion(item) is { } motion) PlayAndRest(item, motion);
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(FigureOf(item), Order);
        if (SwitchesAtOnce) Util.SetDefaultMix(view?.Get<Figure>(), 0);
        Rest(view, item);
        return view;
    }

    protected abstract EBattleSpineType FigureOf(ItemBase item);

    /// <summary>Begins the motion in which it waits.</summary>
    protected abstract void Rest(Node? view, ItemBase item);

    /// <summary>How it answers a tap; none where it does not.</summary>
    protected virtual string? ClickMotion(ItemBase item) => null;

    protected void PlayAndRest(ItemBase item, string motion)
    {
        Node? view = ViewOf(item);
        Play(view, motion, then: () => Rest(view, item));
    }

    /// <summary>Shows a hit. What has no level left leaves the board with it.</summary>
    protected void PlayHit(ItemBase item, string motion)
    {
        if (item.ItemLevel > 0) PlayAndRest(item, motion);
        else PlayOut(ViewOf(item), motion);
    }
}
