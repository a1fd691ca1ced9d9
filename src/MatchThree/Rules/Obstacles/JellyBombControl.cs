namespace MatchThree;

/// <summary>Triggers a jelly bomb when hits on any of its cells have brought it down to level 0.</summary>
public sealed class JellyBombControl(MatchDataPool pool) : JellyControl<ItemJellyBomb>(pool, Ele_JellyBomb)
{
    public bool checkJellyBombTrigger() => checkTrigger();

    public void jellyBombBombOver(ItemJellyBomb jellyBomb) => blastOver(jellyBomb);

    protected override bool isReady(ItemJellyBomb jelly) => true;

    protected override MatchEffectDelay makeBlast(ItemJellyBomb jelly, float delay) =>
        new JellyBombBombMatchDelay(jelly.Column, jelly.Row, jelly, delay);

    protected override MsgBase makeMessage(ItemJellyBomb jelly, List<ItemJellyBomb> parts) => new MsgJellyBombBombStart(jelly, parts);
}
