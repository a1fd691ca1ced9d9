using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>What the player gathers in a level for an event that runs.</summary>
public sealed partial class BattleManager
{
    const int HardLevelTimes = 3;

    int _collectItemCount;

    public CollectionItemType CollectItemType { get; private set; }

    /// <summary>What a move that is left over at the end stands for.</summary>
    int ItemsInMove => CollectItemType switch
    {
        CollectionItemType.RedChess => 5,
        CollectionItemType.Fish => 1,
        _ => 0,
    };

    /// <summary>Whether what is gathered still counts: the event may have ended since the level began.</summary>
    public bool CheckIsInCollection() => CollectItemType != CollectionItemType.None && TimedEvents.instance.Gathers == CollectItemType;

    /// <summary>How much the level has brought. At its end the moves that are left are worth something too.</summary>
    public int GetCollectItemCount(bool isGameOver)
    {
        int count = _collectItemCount + (isGameOver ? RemainStep * ItemsInMove : 0);
        return BattleData.LevelType == ELevelType.Difficult ? count * HardLevelTimes : count;
    }

    public void CheckCollectActivityItemAnimation(Pieces pieces, int count) =>
        CheckCollectActivityItemAnimation(pieces.PiecesType, pieces.EffectType, BattleHelper.GetPos(pieces.Column, pieces.Row), count);

    /// <summary>Counts pieces for the events that run, and shows how many there are of the kind that a collection wants.</summary>
    public void CheckCollectActivityItemAnimation(PiecesType type, PiecesEffectType effect, Vector2 place, int count)
    {
        // What the bonus at the end blows up is paid with its moves.
        if (IsMissionComplete) return;
        TimedEvents.instance.PiecesMatched(type, count);
        bool isWanted = CollectItemType == CollectionItemType.Fish ? effect == PiecesEffect_Fish : type == PiecesType_A;
        if (isWanted) ShowCollected(place, count);
    }

    /// <summary>Shows what a move that is left over has brought.</summary>
    public void ShowCollectedMove(Vector2 place) => ShowCollected(place, ItemsInMove);

    void ShowCollected(Vector2 place, int count)
    {
        if (!CheckIsInCollection()) return;
        if (!IsMissionComplete) _collectItemCount += count;
        BattlePoolManager.instance.SpawnGameObject((int)EBattleGameObjectType.BattleCollectItem)?.Get<BattleCollectItem>()!.Show(CollectItemType, count, place);
    }

    /// <summary>The bonus at the end takes what the event wants.</summary>
    void AimBonus()
    {
        if (!CheckIsInCollection()) return;
        if (CollectItemType == CollectionItemType.Fish) GameDirector.getInstance().setStepFixedChangeToFly();
        else GameDirector.getInstance().setStepChangeFirstPiecesType(PiecesType_A);
    }
}
