using System.Numerics;

namespace Hedgerow;

/// <summary>Props used during a level: the player selects one and then its target on the board. Timed props work the same way.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>Sorting order of a prop at work, relative to the level page. It is drawn above the shade.</summary>
    const int FigureOrder = 7;

    /// <summary>Seconds from the collision of the rakes until they have passed the last cell.</summary>
    const float RakesOut = 0.4f;

    /// <summary>Seconds from the collision of the rakes until they fly apart.</summary>
    const float RakesPart = 0.1f;

    /// <summary>Seconds that the explosion of the bomb takes to cover its whole square.</summary>
    const float BombBlast = 0.25f;

    /// <summary>ID of the selected prop, which waits for its target. Empty if none is selected.</summary>
    string _usingPropID = "";

    /// <summary>Whether a prop is selected.</summary>
    public bool IsUsingProp => _usingPropID.Length > 0;

    /// <summary>Whether the next tap uses the selected prop on a cell instead of swapping pieces. The glove is different: it is used by swapping.</summary>
    public bool IsAiming => IsUsingProp && SelectedProp != ItemId.Glove;

    string SelectedProp => ItemId.Counted(_usingPropID);

    /// <summary>Selects a prop. The shuffle starts at once; all others wait for a target on the board. Returns false if it can't be used now.</summary>
    /// <param name="button">The button that the player pressed.</param>
    /// <param name="showMask">Whether to darken everything except the board.</param>
    public bool ClickUseProp(string propId, Node? button, bool showMask)
    {
        if (IsUsingProp || !Director.isWaitingForSwap()) return false;
        MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        Battle.HideSelectedTag();
        _usingPropID = propId;
        if (SelectedProp == ItemId.Shuffle) UseShuffleProp();
        else if (Permanent_Guide.instance is { CurrentGuideType: EGuideType.BattleProp } guide) guide.ContinueGuide();
        else if (showMask) Battle.SetClipInfo();
        return true;
    }

    /// <summary>Deselects the current prop.</summary>
    public void ResetPropUseState()
    {
        _usingPropID = "";
        Battle.ShowClipNode(false);
    }

    /// <summary>Ends the use of a prop. Input is enabled again after a delay in seconds.</summary>
    public void ResetPropUseState(float delay, bool success)
    {
        Tween.Delay(Battle.Attempt, delay, Battle.RestoreInput);
        ResetPropUseState();
        MessageDispatcher.SendMessage(this, DispatcherName.RESET_PROP_STATE, [delay, success]);
    }

    /// <summary>Switches to another prop with the same effect when the time of the selected one has run out.</summary>
    public void ChangeUsingPropID(string propId) => _usingPropID = propId;

    /// <summary>Uses the selected prop on a cell, or on a swap between two cells. (-1, -1) means no second cell. Returns whether the prop was used.</summary>
    public bool TryUsePropAtColumnRow(int column, int row, int toColumn, int toRow)
    {
        // The rules ignore props while pieces are moving, so the player would pay for nothing.
        if (!IsUsingProp || !Director.isWaitingForSwap()) return false;
        switch (SelectedProp)
        {
            case ItemId.Glove when toColumn != -1 && toRow != -1: Director.useForceSwapItem(column, row, toColumn, toRow); break;
            case ItemId.Hammer when Director.checkUseHammerEnable(column, row): UseHammerProp(column, row); break;
            case ItemId.Rakes when Director.checkUseCrossMatchEnable(column, row): UseCrossMatchProp(column, row); break;
            case ItemId.Rockets when Battle.IsInBoard(column, row): UseRandomMatchProp(); break;
            case ItemId.Bomb when Director.checkBombPropEnableAtColumnRow(column, row): UseBombProp(column, row); break;
            default: return false;
        }
        // The tutorial lights only some cells, but the prop also hits others.
        if (IsUsingProp && Permanent_Guide.instance is { CurrentGuideType: EGuideType.BattleProp } guide) guide.HideAll();
        return true;
    }

    /// <summary>Called when the glove swaps two pieces. Equal pieces swap back and don't use up the prop.</summary>
    public void OnForceSwapComplete(bool counts)
    {
        if (IsUsingProp) EndUse(Cof_ForceSwapTime, counts);
    }

    /// <summary>Called when the board has been shuffled, by the prop or by the rules.</summary>
    public void OnShuffleComplete()
    {
        if (IsUsingProp) EndUse(Cof_UseItemShuffleWaitTime, success: true);
    }

    /// <summary>Counts a prop that was used successfully, and takes it from the player unless it is a timed one.</summary>
    void OnPropUseSuccess(string propId)
    {
        PropUseCount++;
        // Marks the tutorial as done. If it appeared again, it would use up one of the player's own props.
        Permanent_Guide.instance.MarkGuideSeen();
        if (!ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) || item.IsInfiniteProp == 1) return;
        UserDataManager.instance.ChangePropCount(propId, -1, ERecordSundryType.道具消耗_关内道具使用, isBroadcastMessage: true);
        RecordManager.instance.RecordLevelUseProp(Battle.CurrentLevelId, propId, UserDataManager.instance.GetItemCount(propId), 1);
    }

    void EndUse(float delay, bool success)
    {
        if (success) OnPropUseSuccess(_usingPropID);
        ResetPropUseState(delay, success);
    }

    void UseShuffleProp()
    {
        Battle.EnableTouchAndClick(false);
        Director.useShuffleItem();
        // If the board can't be shuffled, the rules send no message.
        if (IsUsingProp) EndUse(0, success: false);
    }

    /// <summary>Uses the hammer. It is paid for only when it strikes, because on a timed level it may come too late.</summary>
    void UseHammerProp(int column, int row)
    {
        Battle.EnableTouchAndClick(false);
        Vector2 cell = BattleHelper.GetPos(column, row);
        Play("sfx_Prop_SingleMatch");
        ShowFigure(EBattleSpineType.Spine_Hammer, "breath", cell, "start", () =>
        {
            bool strikes = Director.isWaitingForSwap();
            Director.useHammerItem(column, row);
            Battle.PlayParticles(cell, EBattleParticleType.Effect_Hammer);
            Shake(1);
            EndUse(Cof_UsePropSingleMatchWaitTime, strikes);
        });
    }

    void UseCrossMatchProp(int column, int row)
    {
        Battle.EnableTouchAndClick(false);
        Vector2 cell = BattleHelper.GetPos(column, row);
        Director.useCrossMatchItem(column, row);
        Play("sfx_Prop_Cross");
        ShowFigure(EBattleSpineType.Spine_shizixiao, "breath", cell);
        PayAndStrike(Cof_UsePropCrossMatchWaitTime, RakesOut, () => Tween.Delay(Battle.Attempt, RakesPart, () =>
        {
            for (int angle = 0; angle < 360; angle += 90)
                if (Battle.PlayParticles(cell, EBattleParticleType.Effect_Rake_Fly) is { } rake) rake.Rotation = angle;
        }));
    }

    /// <summary>Uses the rockets. The rules choose their targets; if there are none, the prop stays selected.</summary>
    void UseRandomMatchProp()
    {
        if (Director.useRandomMatchProp() is not { Count: > 0 } targets) return;
        Battle.EnableTouchAndClick(false);
        Node? button = Battle.CurrentBattleUIData.LevelProps.Find(static prop => ItemId.Counted(prop.PropId) == ItemId.Rockets)?.Node;
        Vector2 start = button?.WorldPosition ?? World.Current.Camera.Node.WorldPosition;
        for (int i = 0; i < targets.Count; i++)
        {
            if (BattlePoolManager.instance.SpawnParticle(EBattleParticleType.Effect_random_prop_bullet)?.Get<RandomMatchPropBullet>() is not { } bullet)
                continue;
            bullet.BulletStartPosition = start;
            bullet.Setup(i, targets[i].column, targets[i].row);
            bullet.ShootTarget(Cof_UsePropRandomMatchWaitTime, static rocket =>
            {
                rocket.OnHitTarget();
                Battle.PlayParticles(rocket.TargetPosition, EBattleParticleType.Effect_elimate_bomb);
                Battle.DespawnLater(rocket.Node, RandomMatchPropBullet.SmokeTime, null);
            });
        }
        Play("sfx_Prop_MultipleMatch");
        PayAndStrike(Cof_UsePropRandomMatchWaitTime, 0, null);
    }

    void UseBombProp(int column, int row)
    {
        Battle.EnableTouchAndClick(false);
        Vector2 cell = BattleHelper.GetPos(column, row);
        Director.useBombPropAtColumnRow(column, row);
        Play("sfx_Prop_Bomb");
        ShowFigure(EBattleSpineType.Spine_Chess_Boosterbomb, "start", cell);
        PayAndStrike(Cof_UsePropBombMatchWaitTime, BombBlast, () => Battle.PlayParticles(cell, EBattleParticleType.Effect_BombWithBomb));
    }

    /// <summary>Takes a prop from the player after the rules have accepted it. It strikes after <paramref name="wait"/> seconds; input is enabled again
    /// <paramref name="rest"/> seconds later.</summary>
    void PayAndStrike(float wait, float rest, Action? strike)
    {
        OnPropUseSuccess(_usingPropID);
        Tween.Delay(Battle.Attempt, wait, () =>
        {
            strike?.Invoke();
            Shake(2);
            ResetPropUseState(rest, success: true);
        });
    }

    /// <summary>Plays an animation of a prop above the board, once.</summary>
    static void ShowFigure(EBattleSpineType type, string motion, Vector2 place, string? eventName = null, Action? onEvent = null)
    {
        if (BattlePoolManager.instance.SpawnSpine(type) is not { } figure)
        {
            onEvent?.Invoke();
            return;
        }
        figure.WorldPosition = place;
        BattleHelper.SetRendererSortingOrder(figure, PageOrder + FigureOrder, multiply: false);
        Util.PlaySpine(figure, motion, onComplete: BattlePoolManager.instance.CreateReturnAction(figure), eventName: eventName, onEvent: onEvent);
    }

    void Shake(int strength) => MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SHAKE_CAMERA, strength);
}
