/*
 * Supplies what JellyControl needs to blast a cake: the readiness test, the delayed blast and the
 * start message. After checkJellyCakeTrigger has started a blast, jellyCakeBombOver must be called
 * to end it and undo the swap lock.
 */
namespace MatchThree;

/// <summary>Triggers a jelly cake when all four of its cells are at level 0.</summary>
public sealed class JellyCakeControl(MatchDataPool pool) : JellyControl<ItemJellyCake>(pool, Ele_JellyCake)
{
    public bool checkJellyCakeTrigger() => checkTrigger();

    public void jellyCakeBombOver(ItemJellyCake jellyCake) => blastOver(jellyCake);

    /// <summary>
    /// A single linked part at level 1 keeps the whole cake waiting.
    /// </summary>
    protected override bool isReady(ItemJellyCake jelly) => jelly.getLinkedObject().TrueForAll(static part => part.ItemLevel <= 0);

    protected override MatchEffectDelay makeBlast(ItemJellyCake jelly, float delay) =>
        new JellyCakeBombMatchDelay(jelly.Column, jelly.Row, jelly, delay);

    protected override MsgBase makeMessage(ItemJellyCake jelly, List<ItemJellyCake> parts) => new MsgJellyCakeBombStart(jelly, parts);
}
