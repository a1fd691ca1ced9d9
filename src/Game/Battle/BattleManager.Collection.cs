using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Items that the player collects in a level for a running event.</summary>
public sealed partial class BattleManager
{
    int _collectItemCount;

    public CollectionItemType CollectItemType { get; private set; }

    /// <summary>Number of event items that each remaining move is worth at the end.</summary>
    int ItemsInMove => CollectItemType switch
    {
        CollectionItemType.RedChess => 5,
        CollectionItemType.Fish => 1,
        _ => 0,
    };

    /// <summary>Whether collected items still count: the event may have ended since the level started.</summary>
    public bool CheckIsInCollection() => TimedEvents.instance.Collects(CollectItemType);

    /// <summary>Gets the number of items collected in the level. At the end, the remaining moves count as well.</summary>
    public int GetCollectItemCount(bool isGameOver) => (_collectItemCount + (isGameOver ? RemainStep * ItemsInMove : 0)) * BattleData.EventFactor;

    public void CheckCollectActivityItemAnimation(Pieces pieces, int count) =>
        CheckCollectActivityItemAnimation(pieces.PiecesType, pieces.EffectType, BattleHelper.GetPos(pieces.Column, pieces.Row), count);

    /// <summary>Counts matched pieces for the running events, and shows the number of those that the collection event asks for.</summary>
    public void CheckCollectActivityItemAnimation(PiecesType type, PiecesEffectType effect, Vector2 place, int count)
    {
        // The final bonus doesn't count piece by piece: the remaining moves are counted instead.
        if (IsMissionComplete) return;
        TimedEvents.instance.PiecesMatched(type, count);
        bool isWanted = CollectItemType == CollectionItemType.Fish ? effect == PiecesEffect_Fish : type == PiecesType_A;
        if (isWanted) ShowCollected(place, count);
    }

    /// <summary>Shows the items earned by a remaining move.</summary>
    public void ShowCollectedMove(Vector2 place) => ShowCollected(place, ItemsInMove);

    void ShowCollected(Vector2 place, int count)
    {
        if (!CheckIsInCollection()) return;
        if (!IsMissionComplete) _collectItemCount += count;
        BattlePoolManager.instance.SpawnBattleCollectItem(new BattleCollectData(CollectItemType, count, place));
    }

    /// <summary>Makes the final bonus use the pieces that the event asks for.</summary>
    void AimBonus()
    {
        if (!CheckIsInCollection()) return;
        if (CollectItemType == CollectionItemType.Fish) GameDirector.getInstance().setStepFixedChangeToFly();
        else GameDirector.getInstance().setStepChangeFirstPiecesType(PiecesType_A);
    }
}
