namespace MatchThree;

/// <summary>A cat in a nest. No hit reaches it; it ducks when its nest is hit and comes up in another one.</summary>
public sealed class ItemCat() : ItemBase(ItemType_Cat, 1)
{
    bool isHide;
    float hideRemainTime;

    public bool getIsHide() => isHide;
    public float getHideRemainTime() => hideRemainTime;
    public void decreaseHideRemainTime(float dTime) => hideRemainTime -= dTime;

    public void intoHide()
    {
        if (isHide) return;
        isHide = true;
        hideRemainTime = Cof_Time_CatHide;
    }

    public void cancleHide()
    {
        if (!isHide) return;
        isHide = false;
        hideRemainTime = 0;
    }
}
