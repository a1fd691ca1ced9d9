using MatchThree;

namespace Hedgerow;

/// <summary>A part of the battle scene that lives as long as one level.</summary>
public interface IBattleControl
{
    void GameStart();
    void GameOver();
    void GameRestart();

    /// <summary>Called when the player leaves the level.</summary>
    void Release();
}

/// <summary>Shows one kind of board element.</summary>
public interface IBattleElementControl
{
    ItemTypeEnum ItemType { get; }

    /// <summary>Creates the view of an element. Returns null if it has no view of its own.</summary>
    Node? Create(ItemBase item);

    void OnClick(ItemBase item);
}

/// <summary>Handles one type of message.</summary>
public interface IBattleMsgControl
{
    MsgDispatchType MsgType { get; }
}

/// <summary>A control with a single instance per level.</summary>
public interface IBattleSingletonControl;
