namespace MatchThree;

/// <summary>Four coloured bottles over two by two cells. A match beside them breaks a bottle of its colour; an effect can break any bottle.</summary>
public sealed class ItemPotion : ItemMultiLink
{
    public const int PotionNum = 4;

    readonly PiecesType[] potionTypeList = [];

    public ItemPotion(ItemPotion? realityObject, SquareCornerTypeEnum cornerType)
        : base(ItemType_Potion, PotionNum, realityObject, cornerType)
    {
        SortIndex = cornerType switch
        {
            SquareCorner_RightTop => 1,
            SquareCorner_LeftBottom => 2,
            SquareCorner_RightBottom => 3,
            _ => 0,
        };
        if (realityObject != null) return;

        potionTypeList = new PiecesType[PotionNum];
        recordBrokenIDList = new ulong[PotionNum];
    }

    /// <summary>The index of the bottle in this cell, counted row by row from the top left.</summary>
    public int SortIndex { get; }

    ItemPotion Anchor => (ItemPotion?)RealityObject ?? this;

    /// <summary>The colours of the bottles; PiecesType_None for broken ones.</summary>
    public PiecesType[] getPotionTypeList() => Anchor.potionTypeList;

    public void setPotionType(PiecesType p1, PiecesType p2, PiecesType p3, PiecesType p4)
    {
        potionTypeList[0] = p1;
        potionTypeList[1] = p2;
        potionTypeList[2] = p3;
        potionTypeList[3] = p4;
    }

    public override bool itemNeedPiecesRoundMatch(PiecesType matchType) =>
        matchType != PiecesType_None && Array.IndexOf(getPotionTypeList(), matchType) >= 0;

    public override bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        matchType == MatchType_Color && itemNeedPiecesRoundMatch(piecesType);

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo) =>
        Anchor.takeHit(decreaseLevel, matchInfo, SortIndex);

    bool takeHit(int decreaseLevel, MatchInfoDef matchInfo, int hitIndex)
    {
        if (ItemLevel <= 0) return false;

        // A blast breaks only one bottle, however many of the cells it touches.
        if (matchInfo.matchUUID != 0)
        {
            if (checkBrokenIDRepeat(matchInfo.matchUUID)) return false;
            recordBrokenID(matchInfo.matchUUID);
        }

        if (decreaseLevel > ItemLevel) Array.Clear(potionTypeList);
        else eliminatePotion(matchInfo.matchPiecesType, hitIndex);

        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        if (ItemLevel == 0) allIntoMatching();
        itemIntoMatchRecover();
        return true;
    }

    void eliminatePotion(PiecesType matchPiecesType, int targetIndex)
    {
        int broken = targetIndex;
        if (matchPiecesType != PiecesType_None)
        {
            if (potionTypeList[targetIndex] != matchPiecesType) broken = Array.IndexOf(potionTypeList, matchPiecesType);
        }
        else if (potionTypeList[targetIndex] == PiecesType_None)
        {
            broken = findFullFrom(MatchDataPool.RandomInt(0, PotionNum - 1));
        }

        if (broken >= 0) potionTypeList[broken] = PiecesType_None;
    }

    int findFullFrom(int start)
    {
        for (int i = 0; i < PotionNum; i++)
        {
            int index = (start + i) % PotionNum;
            if (potionTypeList[index] != PiecesType_None) return index;
        }

        return -1;
    }
}
