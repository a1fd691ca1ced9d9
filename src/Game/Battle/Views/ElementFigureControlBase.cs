using MatchThree;

namespace Hedgerow;

/// <summary>Base class of obstacles that are shown as a figure. Each level has an idle animation, which resumes after every other animation.</summary>
public abstract class ElementFigureControlBase : ElementViewControlBase
{
    protected abstract EBattleOrderInLayer Order { get; }

    /// <summary>Whether animations change without a transition.</summary>
    protected virtual bool SwitchesAtOnce => false;

    public override void OnClick(ItemBase item)
    {
        if (ClickMotion(item) is { } motion) PlayThenIdle(item, motion);
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(FigureOf(item), Order);
        if (SwitchesAtOnce) Util.SetDefaultMix(view?.Get<Figure>(), 0);
        PlayIdle(view, item);
        return view;
    }

    protected abstract EBattleSpineType FigureOf(ItemBase item);

    /// <summary>Starts the idle animation.</summary>
    protected abstract void PlayIdle(Node? view, ItemBase item);

    /// <summary>Gets the animation that a tap plays, or null if there is none.</summary>
    protected virtual string? ClickMotion(ItemBase item) => null;

    protected void PlayThenIdle(ItemBase item, string motion)
    {
        Node? view = ViewOf(item);
        Play(view, motion, then: () =>
        {
            // If the player has skipped the bonus, the obstacle may be gone without a message.
            if (!Battle.IsSkipBattleEndAnimation) PlayIdle(view, item);
        });
    }

    /// <summary>Shows a hit. An obstacle without any levels left is then removed.</summary>
    protected void PlayHit(ItemBase item, string motion)
    {
        if (item.ItemLevel > 0) PlayThenIdle(item, motion);
        else PlayOut(ViewOf(item), motion);
    }
}
