using System.Numerics;

namespace Hedgerow;

/// <summary>Items that were found for an event, and their place on the board.</summary>
public readonly record struct BattleCollectData(CollectionItemType Type, int CollectCount, Vector2 LocalPos);

/// <summary>A small label, like "+3", that rises from the board: the number of items just found for an event.</summary>
public sealed class BattleCollectItem : Component
{
    const int OverPage = 25;
    const float GrowTime = 0.3f, RiseTime = 1.5f, RiseHeight = 3, FadeAfter = 0.5f, FadeTime = 1;

    [Node("Mark/Icon")] readonly Picture _collectIcon = null!;
    [Node("Mark/Count")] readonly Label _collectNum = null!;

    /// <summary>Shows the label, until it returns to the pool.</summary>
    public void ResetData(BattleCollectData data)
    {
        SpriteLoader.instance.LoadSprite(_collectIcon, data.Type == CollectionItemType.Fish ? "sj_add_feiji_small" : "sj_qizi_red_small");
        _collectNum.Text = $"+{data.CollectCount}";
        Node.SetParent(BattleManager.instance.ElementRootObject, keepPlace: false);
        Node.Position = data.LocalPos;
        BattleHelper.SetRendererSortingOrder(Node, BattleManager.instance.CurrentBattleUIData.SortingOrder + OverPage, multiply: false);
        Util.PlayAnimation(Node, "BattleCollectitem_Ani", BattlePoolManager.instance.CreateReturnAction(Node));
    }

    /// <summary>Replaces the usual animation with a longer one, for labels that matter more.</summary>
    public void PlayAnimation()
    {
        Node.Get<MotionPlayer>()!.Reset();
        Node.ScaleTo(1, GrowTime);
        Node.MoveBy(new Vector2(0, RiseHeight), RiseTime).Ease(Eases.InOutQuad);
        Node.FadeTo(0, FadeTime).After(FadeAfter).OnDone(BattlePoolManager.instance.CreateReturnAction(Node));
    }
}
