using System.Numerics;

namespace Hedgerow;

/// <summary>A small label, like "+3", that rises from the board: the number of items just found for an event.</summary>
public sealed class BattleCollectItem : Component
{
    const int OverPage = 25;

    [Node("Mark/Icon")] readonly Picture _collectIcon = null!;
    [Node("Mark/Count")] readonly Label _collectNum = null!;

    public void Show(CollectionItemType type, int count, Vector2 place)
    {
        SpriteLoader.instance.LoadSprite(_collectIcon, type == CollectionItemType.Fish ? "sj_add_feiji_small" : "sj_qizi_red_small");
        _collectNum.Text = $"+{count}";
        Node.SetParent(BattleManager.instance.ElementRootObject, keepPlace: false);
        Node.Position = place;
        BattleHelper.SetRendererSortingOrder(Node, BattleManager.instance.CurrentBattleUIData.SortingOrder + OverPage, multiply: false);
        Util.PlayAnimation(Node, "BattleCollectitem_Ani", BattlePoolManager.instance.CreateReturnAction(Node));
    }
}
