namespace MatchThree;

/// <summary>A cat in a nest. It can't be hit: when its nest is hit, it hides and appears in another one.</summary>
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
