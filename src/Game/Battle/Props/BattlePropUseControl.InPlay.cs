using System.Numerics;

namespace Hedgerow;

/// <summary>Props that help during a level: the player chooses one and aims it at the board. Their twins that last for a time do the same.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>A prop at work is seen over the shade.</summary>
    const int FigureOrder = 7;

    /// <summary>Seconds from the clash of the rakes until they have passed the last cell.</summary>
    const float RakesOut = 0.4f;

    /// <summary>When the rakes part, seen from their clash.</summary>
    const float RakesPart = 0.1f;

    /// <summary>The bomb has burst when the blast has run through its square.</summary>
    const float BombBlast = 0.25f;

    /// <summary>The prop that is chosen and waits for its target; none when it is empty.</summary>
    string _usingPropID = "";

    /// <summary>Whether a prop is chosen.</summary>
    public bool IsUsingProp => _usingPropID.Length > 0;

    /// <summary>Whether the chosen prop strikes a cell. Whoever holds a hammer does not swap pieces.</summary>
    public bool IsAiming => IsUsingProp && Chosen != ItemId.Glove;

    string Chosen => ItemId.Counted(_usingPropID);

    /// <summary>Chooses a prop; all but the shuffle then wait for a cell of the board. Says whether the board takes it now.</summary>
    /// <param name="button">What the player pressed.</param>
    /// <param name="showMask">Whether all but the board is darkened.</param>
    public bool ClickUseProp(string propId, Node? button, bool showMask)
    {
        if (IsUsingProp || !Director.isWaitingForSwap()) return false;
        MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        Battle.HideSelectedTag();
        _usingPropID = propId;
        if (Chosen == ItemId.Shuffle) UseShuffleProp();
        else if (Permanent_Guide.instance is { CurrentGuideType: EGuideType.BattleProp } guide) guide.ContinueGuide();
        else if (showMask) Battle.SetClipInfo();
        return true;
    }

    /// <summary>Lets go of the chosen prop.</summary>
    public void ResetPropUseState()
    {
        _usingPropID = "";
        Battle.ShowClipNode(false);
    }

    /// <summary>Ends the use of a prop. The player may go on after some seconds.</summary>
    public void ResetPropUseState(float delay, bool success)
    {
        Tween.Delay(Battle.Attempt, delay, Battle.GiveInputBack);
        ResetPropUseState();
        MessageDispatcher.SendMessage(this, DispatcherName.RESET_PROP_STATE, [delay, success]);
    }

    /// <summary>Goes on with another prop that does the same, when the time of the chosen one is over.</summary>
    public void ChangeUsingPropID(string propId) => _usingPropID = propId;

    /// <summary>Aims the chosen prop at a cell, or at the way from one cell to another; (-1, -1) is no cell. Says whether it took the touch.</summary>
    public bool TryUsePropAtColumnRow(int column, int row, int toColumn, int toRow)
    {
        // The rules take no prop while pieces move, and it would be paid for nothing.
        if (!IsUsingProp || !Director.isWaitingForSwap()) return false;
        switch (Chosen)
        {
            case ItemId.Glove when toColumn != -1 && toRow != -1: Director.useForceSwapItem(column, row, toColumn, toRow); break;
            case ItemId.Hammer when Director.checkUseHammerEnable(column, row): UseHammerProp(column, row); break;
            case ItemId.Rakes when Director.checkUseCrossMatchEnable(column, row): UseCrossMatchProp(column, row); break;
            case ItemId.Rockets when Battle.IsInBoard(column, row): UseRandomMatchProp(); break;
            case ItemId.Bomb when Director.checkBombPropEnableAtColumnRow(column, row): UseBombProp(column, row); break;
            default: return false;
        }
        // A guide lit only some cells, and a blow goes beyond them.
        if (IsUsingProp && Permanent_Guide.instance.CurrentGuideType == EGuideType.BattleProp) Battle.SetClipInfo();
        return true;
    }

    /// <summary>The glove has swapped two pieces. Equal ones are not worth a prop.</summary>
    public void OnForceSwapComplete(bool counts)
    {
        // They also go back when the glove could not part them.
        if (IsUsingProp) EndUse(Cof_ForceSwapTime, counts);
    }

    /// <summary>The board was mixed, by the player or by the rules.</summary>
    public void OnShuffleComplete()
    {
        if (IsUsingProp) EndUse(Cof_UseItemShuffleWaitTime, success: true);
    }

    /// <summary>Counts a prop that did its work, and takes it from the player unless it lasts for a time.</summary>
    void OnPropUseSuccess(string propId)
    {
        PropUseCount++;
        // A guide that came again would ask for a helper of the player's own.
        Permanent_Guide.instance.Remember();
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
        // A board that can't be mixed answers nothing.
        if (IsUsingProp) EndUse(0, success: false);
    }

    /// <summary>The hammer is paid when it strikes: on a level with a clock it may come too late.</summary>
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

    /// <summary>The rules choose the cells. Without any the prop stays chosen.</summary>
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
            bullet.Setup(i, start, targets[i].column, targets[i].row);
            bullet.ShootTarget(Cof_UsePropRandomMatchWaitTime, () =>
            {
                Battle.PlayParticles(bullet.Node.WorldPosition, EBattleParticleType.Effect_elimate_bomb);
                BattlePoolManager.instance.DespawnGameObject(bullet.Node);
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

    /// <summary>Pays a prop that the rules have taken. It strikes after some seconds; when all is hit, the player may go on.</summary>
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

    /// <summary>Shows a prop at work over the board, for one motion.</summary>
    static void ShowFigure(EBattleSpineType type, string motion, Vector2 place, string? eventName = null, Action? onEvent = null)
    {
        if (BattlePoolManager.instance.SpawnSpine(type) is not { } figure)
        {
            onEvent?.Invoke();
            return;
        }
        figure.WorldPosition = place;
        BattleHelper.SetRendererSortingOrder(figure, PageOrder + FigureOrder, multiply: false);
        Util.PlaySpine(figure, motion, onComplete: BattlePoolManager.instance.Returning(figure), eventName: eventName, onEvent: onEvent);
    }

    void Shake(int strength) => MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SHAKE_CAMERA, strength);
}
