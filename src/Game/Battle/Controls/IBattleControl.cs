using MatchThree;

namespace Hedgerow;

/// <summary>A part of the battle scene that lives as long as one level.</summary>
public interface IBattleControl
{
    void GameStart();
    void GameOver();
    void GameRestart();

    /// <summary>Ends it with its level.</summary>
    void Release();
}

/// <summary>Shows one kind of board element.</summary>
public interface IBattleElementControl
{
    ItemTypeEnum ItemType { get; }

    /// <summary>Makes the view of an element; none where it has none.</summary>
    Node? Create(ItemBase item);

    void OnClick(ItemBase item);
}

/// <summary>Answers one type of message.</summary>
public interface IBattleMsgControl
{
    MsgDispatchType MsgType { get; }
}

/// <summary>A control of which there is one a level.</summary>
public interface IBattleSingletonControl;
