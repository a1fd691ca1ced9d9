/*
 * Lists a factory for each control instead of the control itself, so the static table outlives a
 * level while the controls don't. BattleManager.LoadControl runs the factories from top to bottom,
 * keeps each result in its list, and also files element controls by their ItemType. Since the base
 * constructor registers a control for messages, merely running its factory connects it to the
 * rules.
 */
namespace Hedgerow;

/// <summary>All controls of a level, in the order in which they are created, receive messages and are released.</summary>
static class BattleControls
{
    /// <summary>
    /// Position matters: a constructor can use the singletons of earlier entries, but not those of
    /// later ones. Singletons are listed by CreateInstance, which stores the object in the static
    /// instance and returns the same one on later calls; a plain new would leave instance null.
    /// Each element control needs its own ItemType, because LoadControl uses Dictionary.Add, which
    /// throws on a duplicate key. Without an entry here, CreateElement finds no control for an
    /// element type, so it returns null and the element stays invisible.
    /// </summary>
    public static readonly Func<IBattleControl>[] All =
    [
        BattleManager.CreateInstance,
        BattlePoolManager.CreateInstance,
        BattlePropUseControl.CreateInstance,
        () => new ElementBearBottomIceControl(), () => new ElementBearInHoneyControl(), () => new ElementBlackCandyControl(), () => new ElementCatControl(),
        () => new ElementCatNestControl(), () => new ElementChocolateMachineControl(), () => new ElementChocolateControl(),
        () => new ElementCollectionHoleControl(), () => new ElementCollectionCreatorControl(), () => new ElementColorStoneControl(),
        () => new ElementCurtainControl(), () => new ElementDoubleBoxControl(), () => new ElementDrillControl(), () => new ElementEggControl(),
        () => new ElementFenceControl(), () => new ElementFlyControl(), () => new ElementFruitDishControl(), () => new ElementGiftControl(),
        () => new ElementHardStoneControl(), () => new ElementHoneyControl(), () => new ElementIceBoxControl(), () => new ElementIceBrickControl(),
        () => new ElementIceCakeControl(), () => new ElementJamControl(), () => new ElementJellyBombControl(), () => new ElementJellyCakeControl(),
        () => new ElementLampControl(), () => new ElementMagicBoxControl(), () => new ElementMagicStoneControl(),
        () => new ElementMailBoxControl(), () => new ElementMarshmallow_LumpControl(),
        () => new ElementMarshmallow_NetControl(), () => new ElementMushroomControl(), () => new ElementPoppingCandyControl(),
        () => new ElementPotionControl(), () => new ElementRocketShellControl(),
        () => new ElementSafeBoxControl(), () => new ElementSnowControl(), () => new ElementTransBoardControl(),
        () => new ElementTransmitControl(), () => new ElementVineControl(), () => new ElementWhiteChocControl(),
        () => new MsgAllCompleteControl(), () => new MsgChameleonEffectControl(), () => new MsgChessBoardWillChangeControl(),
        () => new MsgChessboardFocusChangeControl(), () => new MsgGameOverControl(), () => new MsgGameStateChangeControl(), () => new MsgItemMoveControl(),
        () => new MsgMatchPosHighLightControl(), () => new MsgMissionUpdateControl(), () => new MsgMoveLineTipsInfoControl(),
        () => new MsgPiecesDropControl(), () => new MsgPiecesSwapBeObstructControl(), () => new MsgScoreUpdateControl(), () => new MsgShuffleControl(),
        () => new MsgSkillCreateBombEffectControl(), () => new MsgSkillCreateBombLineEffectControl(), () => new MsgSkillCreateColorEffectControl(),
        () => new MsgSkillCreateFishEffectControl(), () => new MsgSkillCreateHorVerEffectControl(), () => new MsgStepConsumeControl(),
        () => new MsgStepToEffectControl(), () => new MsgSwapPiecesControl(),
        MsgSwapTipsInfoControl.CreateInstance,
        () => new MsgTransmitOverControl(),
        PiecesMatchControl.CreateInstance,
    ];
}
