/*
 * Replaces matched gifts with random content from the level's gift table. Matched gifts arrive in
 * level.giftPiecesMatchNoneHandleList, and update empties that list in one go. For each gift,
 * tryDraw picks an entry by weight, create builds it in the gift's cell, and a message carries the
 * created blocks to the host. A wait then keeps the turn open.
 */
namespace MatchThree;

/// <summary>Opens gift pieces that were matched. Each turns into a random entry of the level's gift table.</summary>
public sealed class GiftPiecesControl(MatchDataPool pool) : ObstacleControl(pool)
{
    float giftPiecesMatchWaitTime;

    public override void update(float dt)
    {
        // Uses the same limit as handleComplete, so the countdown stops just where the turn may
        // end.
        if (giftPiecesMatchWaitTime > 0.001f) giftPiecesMatchWaitTime -= dt;
        handleGiftPiecesRandomCreate();
    }

    public override bool handleComplete() =>
        level.giftPiecesMatchNoneHandleList.Count == 0 && giftPiecesMatchWaitTime <= 0.001f;

    void handleGiftPiecesRandomCreate()
    {
        if (level.giftPiecesMatchNoneHandleList.Count == 0) return;

        // Nothing called in this loop may add to or remove from the list, as changing it during
        // the enumeration would throw.
        foreach (Pieces gift in level.giftPiecesMatchNoneHandleList)
        {
            // The gift goes first, so that its cell is free for the content. If the draw finds no
            // entry, the cell stays empty and no message is sent.
            level.deletePieces(gift);
            if (!tryDraw(static _ => true, out GiftPiecesRandomEle content)) continue;
            List<BlockBase?> created = [];
            create(content, gift.Column, gift.Row, created);
            post(new MsgGiftPiecesMatch(created));
        }

        level.giftPiecesMatchNoneHandleList.Clear();
        // Gifts are opened even while an earlier wait is running. The wait then starts again in
        // full.
        giftPiecesMatchWaitTime = Cof_PiecesMatchNeedTime;
    }

    void create(GiftPiecesRandomEle content, int column, int row, List<BlockBase?> created)
    {
        switch (content.type)
        {
            // These pieces are handed to the match control at once, whereas a chameleon is only
            // placed on the board.
            case Ele_Horizontal or Ele_Vectical or Ele_Bomb or Ele_Color or Ele_Fish:
                GameDirector.getInstance()._matchControler.startCombining(createColored(getEffectTypeWithEleType(content.type)));
                break;
            case Ele_Chameleon:
                createColored(PiecesEffect_Chameleon);
                break;
            case Ele_Liquorice:
                createPieces(PiecesType_Liquorice, PiecesEffect_None, content.level);
                break;
            case Ele_Waltnut:
                createPieces(PiecesType_Walnut, PiecesEffect_None, content.level);
                break;
            case Ele_Coin:
                createPieces(PiecesType_Coin, PiecesEffect_None, 0);
                break;
            case Ele_Chocolate:
                createItem(Ele_Chocolate, content.level);
                level.CreateChocolateNum++;
                raiseChocolateTarget();
                break;
            case Ele_WhiteChoc:
                createItem(Ele_WhiteChoc, content.level);
                level.CreateWhiteChocNum++;
                raiseChocolateTarget();
                break;
            case Ele_ColourStone:
                // The random colour is passed as the option of the new item.
                createItem(Ele_ColourStone, content.level, (int)level.randomGetPiecesType(true));
                break;
            case Ele_Marshmallow_Lump:
                createItem(Ele_Marshmallow_Lump, 1);
                level.CreateMarshmallowNum++;
                // Level 2 means a lump with a net above it. The created list then has three
                // entries: the lump (or null if one was kept), the piece and the net.
                if (content.level == 2) cover(Ele_Marshmallow_Net, 1);
                break;
            case Ele_Vine or Ele_Fly or Ele_IceBrick or Ele_IceBox:
                cover(content.type, content.level);
                break;
            default:
                createItem(content.type, content.level);
                break;
        }

        // Places a random piece and then the cover in the same cell, so both are reported to the
        // host, the piece first.
        void cover(MyElement kind, int itemLevel)
        {
            // Not with createColored, which would draw the effect before the colour: the order determines all later random numbers.
            createPieces(level.randomGetPiecesType(true), randomEffectTypeUnderEle(), 0);
            createItem(kind, itemLevel);
        }

        Pieces createColored(PiecesEffectType effect) => createPieces(level.randomGetPiecesType(true), effect, 0);

        Pieces createPieces(PiecesType type, PiecesEffectType effect, int piecesLevel)
        {
            Pieces pieces = level.createPiecesAtColumnRow(column, row, type, effect, piecesLevel);
            created.Add(pieces);
            return pieces;
        }

        void createItem(MyElement kind, int itemLevel, int option = 0)
        {
            // Keep an item that already lies below the gift. If it were replaced, it would never count towards its goal.
            bool taken = kind is Ele_Ice or Ele_Marshmallow_Lump && level._items[column, row].getBottomOrderItem()?.isMatchStateNone() == true;
            // A kept item is reported as null, so readers of the message must expect null entries.
            created.Add(taken ? null : level.createElementAtColumnRow(column, row, kind, itemLevel, option));
        }
    }

    void raiseChocolateTarget()
    {
        // Only a goal of removing all chocolate has to grow with new chocolate. Both kinds raise
        // the same mission by 1.
        if (!level.NeedRemoveAllChocolate) return;
        GameDirector.getInstance().addMissionTargetNum(Mission_Chocolate, 1);
        post(new MsgMissionUpdate(null));
    }

    /// <summary>Draws the effect for a piece under a cover from the special pieces in the gift table. None if there aren't any.</summary>
    PiecesEffectType randomEffectTypeUnderEle() =>
        tryDraw(static gift => getEffectTypeWithEleType(gift.type) is not (PiecesEffect_None or PiecesEffect_Chameleon), out GiftPiecesRandomEle picked)
            ? getEffectTypeWithEleType(picked.type)
            : PiecesEffect_None;

    /// <summary>Draws an entry of the gift table by weight, from those that match the predicate.</summary>
    bool tryDraw(Predicate<GiftPiecesRandomEle> counts, out GiftPiecesRandomEle picked)
    {
        // Weights count only among the entries that pass, so they needn't add up to 100.
        List<GiftPiecesRandomEle> entries = level.giftRandomDataList.FindAll(counts);
        int total = 0;
        foreach (GiftPiecesRandomEle entry in entries) total += entry.probability;

        int draw = MatchDataPool.RandomInt(0, total - 1);
        foreach (GiftPiecesRandomEle entry in entries)
        {
            picked = entry;
            // With weights 20, 30 and 50, a draw of 35 fails the first entry and becomes 15, which
            // is below 30, so the second is picked. An entry of weight 0 can't be picked.
            if (draw < entry.probability) return true;
            draw -= entry.probability;
        }

        // Reached when no entry passed the predicate. A gift then yields nothing, and a piece
        // under a cover gets no effect.
        picked = default;
        return false;
    }

    /// <summary>
    /// The None result also serves as a test: randomEffectTypeUnderEle uses it to filter out
    /// entries that aren't special pieces.
    /// </summary>
    static PiecesEffectType getEffectTypeWithEleType(MyElement eleType) => eleType switch
    {
        Ele_Horizontal => PiecesEffect_Horizontal,
        Ele_Vectical => PiecesEffect_Vertical,
        Ele_Bomb => PiecesEffect_Bomb,
        Ele_Color => PiecesEffect_Color,
        Ele_Chameleon => PiecesEffect_Chameleon,
        Ele_Fish => PiecesEffect_Fish,
        _ => PiecesEffect_None,
    };
}
