namespace Hedgerow;

/// <summary>The view of a fruit dish: a tray with one bottle for each level.</summary>
public sealed class FruitDishView : Component
{
    const string ANIMATION_NAME_MATCH = "in";
    const string ANIMATION_NAME_CLEAR = "out";
    const string ANIMATION_NAME_BREATH = "breath";

    [Node("Tray")] readonly Figure tray = null!;
    [Node("Bottles")] readonly Node bottles = null!;

    /// <summary>Shows the dish with all its bottles.</summary>
    public void Reset()
    {
        ShowBottles(bottles.Children.Count);
        PlayAnimation(ANIMATION_NAME_BREATH);
    }

    /// <summary>Shows the bottles that are left after a hit.</summary>
    public void PlayMatchAnimation(int level)
    {
        ShowBottles(level);
        PlayAnimation(ANIMATION_NAME_MATCH);
    }

    public void PlayClearAnimation(Action? onComplete)
    {
        ShowBottles(0);
        PlayAnimation(ANIMATION_NAME_CLEAR, onComplete);
    }

    public void ShowBottles(int level)
    {
        for (int i = 0; i < bottles.Children.Count; i++) bottles.Children[i].IsActive = level > i;
    }

    public void SortingRenderers(int order) => BattleHelper.StackRenderers(Node, order);

    public Node? GetBottle(int index) => index >= 0 && index < bottles.Children.Count ? bottles.Children[index] : null;

    void PlayAnimation(string name, Action? onComplete = null) => Util.PlaySpine(tray, name, onComplete: onComplete);
}
