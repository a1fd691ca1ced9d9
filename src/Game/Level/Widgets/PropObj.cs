namespace Hedgerow;

/// <summary>The button of a prop. Shows the number that the player owns, the time left, the level that unlocks it, or a "+" if none are left.</summary>
/// <typeparam name="T">The type of the widget itself, which is passed on with each click.</typeparam>
public abstract class PropObj<T> : Component, IWidget where T : PropObj<T>
{
    /// <summary>Opacity of the grey icon behind the padlock.</summary>
    const float LockedAlpha = 0.75f;

    /// <summary>Seconds from the start of the unlock animation until the prop can be used.</summary>
    const float UnlockTime = 0.74f;

    /// <summary>Seconds until the padlock opens in that animation. From then on, the icon gets its colours.</summary>
    const float OpenTime = 0.62f;

    /// <summary>Whether the prop becomes available with this level and still has its padlock.</summary>
    bool isNew;

    [Node("")] protected MotionPlayer motion = null!;
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Count")] Node Tran_Count = null!;
    [Node("Tran_Count/Txt_Count")] Label Txt_Count = null!;
    [Node("Tran_Add")] Node Tran_Add = null!;
    [Node("Tran_Infinite")] Node Tran_Infinite = null!;
    [Node("Tran_Infinite/Txt_InfiniteTime")] Label Txt_InfiniteTime = null!;
    [Node("Tran_Lock")] Node Tran_Lock = null!;
    [Node("Tran_Lock/Txt_UnlockLevel")] Label Txt_UnlockLevel = null!;

    public string PropId { get; private set; } = "";

    public int Count { get; private set; }

    /// <summary>Whether the player has reached the level that unlocks the prop, and has seen its padlock open.</summary>
    public bool IsPropUnlock { get; private set; }

    public bool Selected { get; private set; }

    /// <summary>Called for every click, even if it selects nothing.</summary>
    public Action<T>? HandleClick { get; set; }

    public ConfigItem Config { get; private set; } = null!;

    /// <summary>Whether the prop lasts for a time instead of being counted.</summary>
    public bool IsTimed => Config.IsInfiniteProp == 1;

    public virtual void OnLoadedUIObj() => Node.Get<MyButton>()!.Clicked += OnPropClick;

    /// <summary>Clicks the prop from code.</summary>
    public void ManuallyClick() => OnPropClick();

    /// <summary>Whether the prop becomes available with a level. If so, it stays locked until <see cref="PlayUnlock"/>.</summary>
    public bool IsNewIn(int levelId)
    {
        isNew = CommonHelper.IsPropFirstUnlockInTargetLevel(PropId, levelId) && UserDataManager.instance.GetProp(PropId) is not null;
        if (isNew) LoadData(PropId, Count);
        return isNew;
    }

    /// <summary>Plays the unlock animation, which is shown only once. When the result ends, the prop can be used.</summary>
    public Tween PlayUnlock()
    {
        UserDataManager.instance.SetPropFirstUnlock(PropId);
        GameManager.instance.Audio.PlayAudio("sfx_Chapter_Unlock");
        motion.Play("unlock");
        return Tween.Value(Node, 1, 0, UnlockTime - OpenTime, ShowLocked).After(OpenTime).OnDone(() =>
        {
            isNew = false;
            LoadData(PropId, Count);
        });
    }

    /// <summary>Selects or deselects the prop. Locked, used up and timed props can't be selected.</summary>
    public void SelectProp(bool isOn)
    {
        if (!IsPropUnlock || IsTimed || UserDataManager.instance.GetItemCount(PropId) == 0) return;
        Selected = isOn;
        ShowSelection();
    }

    protected void LoadData(string propId, int count)
    {
        if (ConfigUtil.FindItem(propId) is not { } config) return;
        (PropId, Count, Config) = (propId, count, config);
        IsPropUnlock = !isNew && UserDataManager.instance.CheckIsLevelPass(config.LevelLimit);
        SpriteLoader.instance.LoadSprite(Img_Icon, config.Icon);
        ShowLocked(IsPropUnlock ? 0 : 1);
        Tran_Lock.IsActive = !IsPropUnlock;
        Txt_UnlockLevel.SetStr("prop_unlock", config.LevelLimit + 1);
        Tran_Infinite.IsActive = IsPropUnlock && IsTimed;
        if (Tran_Infinite.IsActive) FollowTime();
        Tran_Add.IsActive = IsPropUnlock && !IsTimed && count <= 0;
        Txt_Count.SetSimpleStr($"{count}");
        ShowSelection();
    }

    /// <summary>Updates the appearance after the selection has changed.</summary>
    protected abstract void OnSelectStateChanged();

    void ShowSelection()
    {
        Tran_Count.IsActive = IsPropUnlock && !IsTimed && !Selected && Count > 0;
        OnSelectStateChanged();
    }

    protected virtual void OnPropClick()
    {
        SelectProp(!Selected);
        HandleClick?.Invoke((T)this);
    }

    /// <summary>Shows the icon as locked (1), available (0), or in between.</summary>
    void ShowLocked(float share)
    {
        Img_Icon.Paint.Grey = share;
        Img_Icon.Node.Alpha = 1 - (1 - LockedAlpha) * share;
    }

    void FollowTime() => this.Follow(PropId, left => Txt_InfiniteTime.SetSimpleStr(CountdownText.Minutes(left)));
}
