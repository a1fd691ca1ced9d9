/*
 * Shows obstacles drawn as animated figures, with one independent class for each kind. They share
 * a pattern: DoCreate spawns the figure and starts its idle animation, Clear picks an animation
 * from the level that is left after the hit, and the follow-up either idles again or gives the
 * view back. Some kinds also react to messages of their own, for lamps that dim, mushroom groups
 * and growing marshmallow. Coloured stones and marshmallow lumps also keep a count up to date.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Honey that runs over a piece.</summary>
public sealed class ElementHoneyControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Honey;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Honey, EBattleOrderInLayer.Honey);
        Play(view, $"{item.ItemLevel}");
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        // The level after the hit. The one before it is taken to be one higher.
        int left = msg.matchItem!.ItemLevel;
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Honey);
        // With 1 left this plays "2_1" and then rests on "1". With 0 left it plays "1_0", and the
        // view is returned when that ends.
        Play(view, $"{left + 1}_{left}", then: left == 0 ? Return(view) : () => Play(view, $"{left}"));
    }
}

/// <summary>Vines that hold a piece.</summary>
public sealed class ElementVineControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Vine;

    /// <summary>
    /// View and level are looked up again when the feedback ends, so a vine that was hit in the
    /// meantime breathes at its new level.
    /// </summary>
    public override void OnClick(ItemBase item) =>
        Play(ViewOf(item), $"{item.ItemLevel}_feedback", then: () => Breathe(ViewOf(item), item.ItemLevel));

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_Vine, EBattleOrderInLayer.Vine) is not { } view) return null;
        view.Name = "Vine";
        Breathe(view, item.ItemLevel);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        PlayAudio();
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Vine);
        // Unlike in OnClick, the level is fixed at the moment of the hit: the vine breathes at the
        // level this transition leads to, even if the item changes while it plays.
        Play(view, $"{left + 1}_{left}", then: left <= 0 ? Return(view) : () => Breathe(view, left));
    }

    static void Breathe(Node? view, int level) => Play(view, $"{level}_breath");
}

/// <summary>A bag of candy that pops at every hit and fills up again.</summary>
public sealed class ElementPoppingCandyControl : ElementViewControlBase
{
    const int FullLevel = 6;

    public override ItemTypeEnum ItemType => ItemType_PoppingCandy;

    public override void OnClick(ItemBase item)
    {
        // Keeps the click animations between "click_1" and "click_5": an empty bag uses the first
        // and a full one the last.
        int level = Math.Clamp(item.ItemLevel, 1, FullLevel - 1);
        Node? view = ViewOf(item);
        Play(view, $"click_{level}", then: () => Breathe(view, level));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_PoppingCandy, EBattleOrderInLayer.PoppingCandy) is not { } view) return null;
        view.Name = "PoppingCandy";
        // Levels above 6 share the look of the full bag. Clicks stop at 5, but a new bag may
        // breathe at 6.
        Breathe(view, Math.Min(item.ItemLevel, FullLevel));
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        // A bag that was just hit counts as at most 5, so that the animation one level higher
        // never goes past "level_6".
        int left = Math.Min(msg.matchItem!.ItemLevel, FullLevel - 1);
        Sound("sfx_jumpcandy");
        if (ViewOf(msg.matchItem) is not { } view) return;
        // The number is the level before the hit: 5 left plays "level_6", and 0 left plays
        // "level_1", after which the view is returned.
        Play(view, $"level_{left + 1}", then: left <= 0 ? Return(view) : () => Breathe(view, left));
        FlyPicture(msg.matchItem, "Item_PoppingCandy", 0.64f);
        // The burst that goes with the last hit differs from that of the others, by the same test
        // that decides whether the view is returned.
        Burst(view, left <= 0 ? EBattleParticleType.Effect_PoppingCandy_Out : EBattleParticleType.Effect_PoppingCandy);
    }

    static void Breathe(Node? view, int level) => Play(view, $"breath_{level}", loop: true);
}

/// <summary>A stone with a gem: only its own colour breaks it.</summary>
public sealed class ElementColorStoneControl : ElementViewControlBase
{
    // Two effects bear each other's letter.
    static readonly Dictionary<PiecesType, (string Prefix, EBattleParticleType Effect)> Colours = new()
    {
        [PiecesType_A] = ("a", EBattleParticleType.Effect_Colorstone_A),
        [PiecesType_B] = ("b", EBattleParticleType.Effect_Colorstone_C),
        [PiecesType_C] = ("c", EBattleParticleType.Effect_Colorstone_B),
        [PiecesType_D] = ("d", EBattleParticleType.Effect_Colorstone_D),
        [PiecesType_E] = ("e", EBattleParticleType.Effect_Colorstone_E),
        [PiecesType_F] = ("f", EBattleParticleType.Effect_Colorstone_F),
    };

    public override ItemTypeEnum ItemType => ItemType_ColourStone;

    public override void OnClick(ItemBase item)
    {
        // Read once, so that the click and the breathing after it use the same colour.
        string prefix = Prefix(item);
        Node? view = ViewOf(item);
        Play(view, prefix + "_click", then: () => Play(view, prefix + "_breath"));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_ColorStone, EBattleOrderInLayer.ColourStone) is not { } view) return null;
        view.Name = $"ColorStone_{item.ItemLevel}";
        Play(view, Prefix(item) + "_breath", loop: true);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Sound("sfx_colorstone_clear");
        // Earlier hits are only heard. Burst, exit and count wait for the hit that leaves level 0.
        if (msg.matchItem!.ItemLevel > 0) return;
        if (ViewOf(msg.matchItem) is { } view)
        {
            // The effect needs an entry in the table, but the exit does not: an unlisted colour
            // skips the burst and leaves as "a".
            if (Colours.TryGetValue(((ItemColourStone)msg.matchItem).MatchPiecesType, out var colour)) Burst(view, colour.Effect);
            PlayOut(view, Prefix(msg.matchItem) + "_out");
        }
        // Runs with or without a view, so that the count follows the stones and not their
        // pictures.
        CountDown();
    }

    static string Prefix(ItemBase item) => Colours.TryGetValue(((ItemColourStone)item).MatchPiecesType, out var colour) ? colour.Prefix : "a";
}

/// <summary>A lamp that is lit in two steps and then carried off; left alone it dims again.</summary>
public sealed class ElementLampControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Lamp;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Lamp, EBattleOrderInLayer.Pieces);
        Breathe(view, item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase lamp = msg.matchItem!;
        Node? view = ViewOf(lamp);
        // A lamp with a level left stays and plays "in". Its idle animation is chosen when that
        // has ended, from its level at that time.
        if (lamp.ItemLevel > 0)
        {
            Sound("sfx_lamp_1");
            Burst(view, EBattleParticleType.Effect_Lamp);
            Play(view, "in", then: () => Breathe(view, lamp));
            return;
        }
        Sound("sfx_lamp_2");
        if (view is null) return;
        // From here on the flight or the pool has the node, so the lamp is taken off the register
        // of elements first and later lookups do not find it.
        Battle.RemoveElementObject(lamp.ObjUUID);
        // Only a lamp that is part of the goal flies there. Any other goes straight back to the
        // pool.
        if (IsMission()) FlyToGoal(view, FlightScale);
        else Pool.DespawnGameObject(view);
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_LampAutoUpgrade) return;
        foreach (ItemLamp lamp in ((MsgLampAutoUpgrade)msg).itemLampUpgradeList)
        {
            // Declared inside the loop, so each callback keeps its own view and lamp. One variable
            // outside it would make all the lamps breathe through the last view.
            Node? view = ViewOf(lamp);
            Play(view, "out", then: () => Breathe(view, lamp));
        }
    }

    static void Breathe(Node? view, ItemBase lamp)
    {
        // Level 1 is the lit lamp and level 2 the dim one. At any other level nothing new is
        // started.
        if (lamp.ItemLevel is 1 or 2) Play(view, lamp.ItemLevel == 1 ? "in_breath" : "breath");
    }
}

/// <summary>A mushroom that grows at the first hit; a whole group is pulled at once.</summary>
public sealed class ElementMushroomControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Mushroom;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        // Level 2 has its own click animation and every other level uses the first. Breathe makes
        // the same split, but reads the level after the click has ended.
        Play(view, item.ItemLevel == 2 ? "click_2" : "click_1", then: () => Breathe(view, item));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Mushroom, EBattleOrderInLayer.Mushroom);
        Breathe(view, item);
        return view;
    }

    /// <summary>
    /// A single hit passes on the level that is left: 1 makes the mushroom appear and 0 removes it.
    /// </summary>
    protected override void Clear(MsgItemMatch msg) => Step(msg.matchItem!, msg.matchItem!.ItemLevel);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MushroomWholeMatch) return;
        // The whole group leaves at once, so 0 is passed whatever level each mushroom still has.
        // This is why Step takes the level apart from the item.
        foreach (ItemMushroom mushroom in ((MsgMushroomWholeMatch)msg).itemMushroomList) Step(mushroom, 0);
    }

    static void Step(ItemBase item, int level)
    {
        LogUtil.LogFormat("Clear mushroom--{0}", item.ItemLevel);
        Node? view = ViewOf(item);
        switch (level)
        {
            case 0:
                Sound("sfx_luobudisappear");
                PlayOut(view, "out");
                break;
            case 1:
                Sound("sfx_luobuappear");
                Play(view, "in1", then: () => Breathe(view, item));
                break;
            // A hit should leave 0 or 1. Any other level is logged as an error, and the view stays
            // as it is.
            default:
                LogUtil.LogError($"错误的蘑菇等级,item.ItemLevel = {item.ItemLevel}");
                break;
        }
    }

    static void Breathe(Node? view, ItemBase item) => Play(view, item.ItemLevel == 2 ? "in2_breath" : "in1_breath");
}

/// <summary>Marshmallow under a piece, from which nets grow.</summary>
public sealed class ElementMarshmallow_LumpControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Marshmallow_Lump;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Marshmallow_Lump, EBattleOrderInLayer.Spine_Marshmallow_Lump);
        Play(view, "1_breath");
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MarshmallowSpread) return;
        // DoCreate starts the resting animation, so the growth is played on the view that Create
        // hands back, after that.
        Play(Create(((MsgMarshmallowSpread)msg).newMarshmallow), "1");
        // A spread adds a lump that was not there before, so the count rises here and falls again
        // in Clear.
        CountUp();
        Sound("sfx_Marshmallow_0-1_grow");
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Node? view = ViewOf(msg.matchItem);
        Burst(view, EBattleParticleType.Effect_Marshmallow_Lump);
        PlayOut(view, "1_out");
        // Balances the CountUp of a spread. The net control changes no count, so only lumps are
        // counted.
        CountDown();
        Sound("sfx_Marshmallow_1_Clear");
    }
}

/// <summary>A net of marshmallow over a piece.</summary>
public sealed class ElementMarshmallow_NetControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Marshmallow_Net;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Marshmallow_Net, EBattleOrderInLayer.Spine_Marshmallow_Net);
        Play(view, "2_breath");
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MarshmallowGrow) return;
        // As with the lump, the view is created first and the growth "2" then takes over from the
        // resting "2_breath".
        Play(Create(((MsgMarshmallowGrow)msg).marshmallow), "2");
        Sound("sfx_Marshmallow_1-2_grow");
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Node? view = ViewOf(msg.matchItem);
        // The net borrows the lump's crumbs, so they are moved to the net's own effect order.
        // Burst may give no node, and then there is nothing to sort.
        if (Burst(view, EBattleParticleType.Effect_Marshmallow_Lump) is { } crumbs)
            BattleHelper.SetParticleSortingOrder(crumbs, (int)EBattleOrderInLayer.Effect_Marshmallow_Net, true);
        PlayOut(view, "2_out");
        Sound("sfx_Marshmallow_2_Clear");
    }
}
