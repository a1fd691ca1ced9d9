/*
 * Decides what a single hit does to a cell and reports the result to score, missions and
 * listeners. Blasts enter by coordinates through fixedPosHappenEffectMatch, which picks the item
 * or piece to hit. Pieces go through tryMakePiecesMatch, where a cover can absorb the hit before
 * piecesIntoMatchStart is reached, and items go through itemIntoMatchStart. The MatchInfoDef
 * passed along tells each step which kind of match it is, and several rules depend on it. Pieces
 * with further effects are noted in record lists.
 */
namespace MatchThree;

/// <summary>Handles all hits on pieces, items and cells.</summary>
public sealed partial class MatchControl
{
    /// <summary>More levels than any item has. Used to remove all of them.</summary>
    const int AllLevels = 999;

    /// <summary>Hits a piece, or the item that covers it. Returns the item that was hit, if any.</summary>
    public ItemBase? tryMakePiecesMatch(Pieces? pieces, MatchInfoDef matchInfo)
    {
        // A piece that is already matching takes no second hit, so overlapping blasts don't score
        // it twice.
        if (pieces == null || !pieces.isMatchStateNone()) return null;
        // An obstacle that has just lost a level is immune until its recovery ends. Only a drill
        // gets through.
        if (!pieces.isMatchRecoverStateNone() && matchInfo.matchType != MatchType_Drill) return null;

        bool isAuto = matchInfo.matchWay == MatchWay_Auto;
        // This lock stops effects only. Normal chains and automatic matches still reach the piece.
        if (pieces.isBeEffectMatchLocked() && matchInfo.matchType != MatchType_Normal && !isAuto) return null;

        // Built before the hit, while the piece still has its old position and type. It is stored
        // below only if an effect round should follow.
        EffectRoundRecord record = new(pieces.Column, pieces.Row, matchInfo.matchType, pieces.PiecesType);
        MatchItem items = level._items[pieces.Column, pieces.Row];
        ItemBase? hitItem = null;

        // The cover takes the hit in place of the piece. It counts as hit even when
        // itemIntoMatchStart rejects the hit, so a locked cover still shields what lies below. A
        // cover that is already matching is passed over.
        if (items.topOrderItem is { } cover && cover.isMatchStateNone())
        {
            itemIntoMatchStart(cover, matchInfo);
            hitItem = cover;
        }

        // An automatic match goes on to the piece although the cover was hit as well.
        if (hitItem == null || isAuto)
        {
            hitPieces(pieces, matchInfo);
            // When both a cover and a bottom item are hit, the bottom item is the one returned.
            if (hitBottomItem(pieces, items, matchInfo) is { } bottom) hitItem = bottom;
            if (pieces.PiecesType == PiecesType_Balloon && matchInfo.matchType != MatchType_Normal) createBalloonBombMatch(pieces, 0);
        }

        if (isFollowedByEffectRound(pieces, matchInfo)) effectRoundRecordList.Add(record);
        return hitItem;
    }

    /// <summary>Hits the piece itself. It breaks, or loses a level if it has more than one.</summary>
    public void piecesIntoMatchStart(Pieces pieces, MatchInfoDef matchInfo)
    {
        if (!pieces.isMatchStateNone()) return;
        if (!pieces.isMatchRecoverStateNone() && matchInfo.matchType != MatchType_Drill) return;

        if (pieces.EffectType == PiecesEffect_Gift)
        {
            // A gift skips the matching phase and gets no process time. It is finished at once and
            // put in a list for later handling.
            pieces.MatchState = MatchState_MatchOver;
            level.giftPiecesMatchNoneHandleList.Add(pieces);
        }
        else if (isObstaclePieces(pieces) && pieces.ItemLevel >= 2 && matchInfo.matchType != MatchType_Drill)
        {
            // A walnut at level 3 drops to 2 and keeps its MatchState at None, so it stays on the
            // board. The recovery state then keeps further hits off until MatchRecoverTime has run
            // out. At level 1, or under a drill, it breaks in the branch below.
            pieces.changePiecesLevel(pieces.ItemLevel - 1);
            pieces.MatchRecoverState = MatchRecover_Ing;
            pieces.MatchRecoverTime = Cof_MatchRecoverTime_Walnut;
        }
        else
        {
            pieces.ItemLevel = 0;
            pieces.MatchState = MatchState_Matching;
            pieces.MatchProcessTime = matchInfo is { matchWay: MatchWay_SwapEffect, effectSwapType: EffectSwap_ColorWithColor }
                ? Cof_ColorWithColorMatchTime
                : pieces.piecesMatchNeedTime();
        }

        bool isSwapEffect = matchInfo.matchWay == MatchWay_SwapEffect;
        // Records a piece whose own effect has yet to fire. Pieces in a swap combination are left
        // out, because the combination launches the effect, as the fish handlers do.
        if (pieces.couldSwapMatchDirectly() && !isSwapEffect) effectPiecesMatchRecordList.Add(pieces);

        Director._scoreControler.singlePiecesMatchGetScore(matchInfo, pieces);

        // The pieces of a chain are reported together.
        if (matchInfo.matchType != MatchType_Normal)
        {
            // An obstacle that only lost a level is still in state None here. It was scored above
            // but doesn't count as collected.
            if (!pieces.isMatchStateNone())
            {
                Director._missionControl.completeNormalPiecesCollectMission(pieces, null, (int)matchInfo.matchWay);
                Director.completeMatchCollectPieces(pieces);
            }

            if (!isSwapEffect && pieces.EffectType != PiecesEffect_Color)
            {
                post(new MsgPiecesMatch(pieces, matchInfo.matchType, matchInfo.matchWay));
            }
        }

        // Tag 1 marks a piece waiting in _autoMatchList. Once hit, it has to leave the list, which
        // strikeFishFly also reads to exclude targets.
        if (pieces.Tag == 1 && _autoMatchList.Remove(pieces)) pieces.Tag = 0;
    }

    /// <summary>Hits an item. The type of the item determines what happens.</summary>
    public void itemIntoMatchStart(ItemBase item, MatchInfoDef matchInfo)
    {
        if (!item.isMatchStateNone() || item.ItemLevel < 1 || item.isBeMatchLocked()) return;
        if (!item.isMatchRecoverStateNone() && matchInfo.matchType != MatchType_Drill) return;

        // Rocket shells in the same row, or many eggs, could trigger each other forever.
        if ((AvoidsNewMatches && item is ItemCharging) || (IsCascadeTooLong && item is ItemEgg)) return;

        // These hits ask for all levels at once, and the others take one. An automatic match does
        // so only for items on top.
        bool breaksWhole = matchInfo.matchType is MatchType_StepToEffect or MatchType_Drill
            || (matchInfo.matchWay == MatchWay_Auto && item.OrderType == OrderType_Top);
        int levelBefore = item.ItemLevel;
        if (!item.itemMatchDecreaseLevel(breaksWhole ? AllLevels : 1, matchInfo)) return;
        // Measures what the item really lost, since the 999 asked for is no use as a score. It has
        // to be worked out before item may be replaced below, because levelBefore belongs to the
        // item that was hit.
        int lostLevels = levelBefore - item.ItemLevel;

        if (item is ItemFruitDish or ItemJellyBomb or ItemSafeBox or ItemPotion or ItemCollectionCreator)
        {
            // From here on, score, mission, message and flags refer to the linked object, if there
            // is one, and not to the part that was hit.
            item = ((ItemMultiLink)item).RealityObject ?? item;
        }

        if (item is ItemCatNest { ExistCat: true } nest)
        {
            // Cleared so that a later hit on the nest doesn't hide the cat again.
            nest.ExistCat = false;
            (level._items[nest.Column, nest.Row].getFixedTypeItem(Ele_Cat) as ItemCat)?.intoHide();
        }

        // Ice below a matched piece is scored with the chain.
        if (matchInfo.matchType != MatchType_Normal || item.ItemType != ItemType_IceCake)
        {
            Director._scoreControler.itemMatchGetScore(matchInfo, item, item.Column, item.Row, lostLevels);
        }

        Director._missionControl.completeItemMatchMission(item, item.Column, item.Row, lostLevels);

        // The message is a cached instance that is reset right after posting. A receiver must not
        // keep it.
        MsgItemMatch msg = ObjectCache.INS()._MsgItemMatch;
        msg.matchItem = item;
        msg.matchType = matchInfo.matchType;
        post(msg);
        msg.Reset();

        if (item is { ItemLevel: 0, MatchState: MatchState_Matching }) level.removeElementRecord(item);
        noteItemHit(item);
    }

    /// <summary>Hits the topmost item or piece in a cell with an effect, if it can be hit. Returns that item or piece in either case.</summary>
    public BlockBase? fixedPosHappenEffectMatch(MatchInfoDef matchInfo, int column, int row, bool ignoreDrop)
    {
        if (!isInPlay(column, row)) return null;

        // The tag and the jam are applied before looking for something to hit, so an empty cell
        // gets them too.
        setCBMatchTag(column, row, CBMatchTag_HadEffectMatch);
        handleEffectMatchCreateJam(column, row, matchInfo, false);

        MatchItem items = level._items[column, row];
        ItemBase? item = items.topOrderItem ?? items.piecesOrderItem;
        // A piece is considered only if no item lies above it or on its level. With ignoreDrop
        // false, a falling piece is passed over and the bottom item is tried instead.
        if (item == null && level._chessBoard[column, row] is { } pieces && (ignoreDrop || pieces.isDropStateNone()))
        {
            if (pieces.couldMatchByEffect()) tryMakePiecesMatch(pieces, matchInfo);
            // Returned even if it resisted the hit. spreadHalf relies on this to stop at
            // liquorice.
            return pieces;
        }

        item ??= items.bottomOrderItem;
        if (item != null && item.itemNeedEffectMatch()) itemIntoMatchStart(item, matchInfo);
        return item;
    }

    /// <summary>Hits the fly in a cell, if there is one.</summary>
    public BlockBase? tryMatchFlyAtColumnRow(int column, int row, MatchInfoDef matchInfo)
    {
        ItemBase? fly = level._items[column, row].getFixedTypeItem(Ele_Fly);
        if (fly != null) itemIntoMatchStart(fly, matchInfo);
        return fly;
    }

    public void piecesIntoMatchOfSwapEffect(Pieces pieces, MatchTypeEnum matchType, EffectSwapEnum effectSwapType) =>
        tryMakePiecesMatch(pieces, new MatchInfoDef(matchType, MatchWay_SwapEffect, effectSwapType));

    /// <summary>Whether the cell is in the active zone and not behind a curtain.</summary>
    bool isInPlay(int column, int row) =>
        level.isMatchZoneColumnRow(column, row, true) && level.isMatchValidAtColumnRow(column, row);

    static bool isObstaclePieces(Pieces pieces) =>
        pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell;

    void hitPieces(Pieces pieces, MatchInfoDef matchInfo)
    {
        // A piece that is being combined isn't matched here, but the flag below and the bottom
        // item are still handled.
        if (!pieces.BeInCombining) piecesIntoMatchStart(pieces, matchInfo);

        if (pieces.PiecesType == PiecesType_Liquorice && matchInfo.matchType == MatchType_NormalRound
            && isFirstNormalMatch && Cof_ObstacleControl == 1)
        {
            level.HavePiecesObstacleMatched = true;
        }
    }

    ItemBase? hitBottomItem(Pieces pieces, MatchItem items, MatchInfoDef matchInfo)
    {
        // Obstacles and coins shield the item below them.
        if (isObstaclePieces(pieces) || pieces.PiecesType == PiecesType_Coin) return null;
        if (items.bottomOrderItem is not { } bottom || !bottom.isMatchStateNone()) return null;
        itemIntoMatchStart(bottom, matchInfo);
        return bottom;
    }

    static bool isFollowedByEffectRound(Pieces pieces, MatchInfoDef matchInfo)
    {
        // Compares by the order of the enum, so a type inserted between liquorice and coin would
        // be excluded as well.
        if (pieces.PiecesType is >= PiecesType_Liquorice and <= PiecesType_Coin) return false;
        if (pieces.EffectType is PiecesEffect_Fish or PiecesEffect_Bomb) return false;

        // A hammer counts whatever its match type is. Otherwise only the listed types lead to a
        // round.
        return matchInfo.matchWay == MatchWay_HammerItem || matchInfo.matchType
            is MatchType_Horizontal or MatchType_Vertical or MatchType_Fish or MatchType_FishRound or MatchType_Bomb
            or MatchType_Color or MatchType_BombWithBomb or MatchType_Balloon or MatchType_MagicStone or MatchType_MagicBox;
    }

    void noteItemHit(ItemBase item)
    {
        switch (item.ItemType)
        {
            case ItemType_Chocolate:
                level.HadChocolateMatched = true;
                break;
            case ItemType_WhiteChoc:
                level.HadWhiteChocMatched = true;
                break;
            case ItemType_Marshmallow_Lump:
            case ItemType_Marshmallow_Net:
                level.HadMarshmallowMatched = true;
                break;
            case ItemType_MagicStone:
                checkMagicStoneShowMagic((ItemMagicStone)item);
                break;
        }
    }
}
