using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A conveyor. After every turn, its belts carry everything on them one step further, even across a gap.</summary>
public sealed class ElementTransBoardControl : ElementViewControlBase
{
    /// <summary>Number of pictures in which a belt moves by one link. A cell has five links.</summary>
    const int Frames = 10;

    const int LinksInCell = 5;

    /// <summary>Canvas units per world unit. Boxes are measured in canvas units.</summary>
    const float UnitsInWorld = 100;

    /// <summary>Distance in cells above which the next cell of a belt is on the other side of a gap.</summary>
    const float GapDistance = 1.2f;

    static readonly EBattleParticleType[] _glowlineParticles =
        [EBattleParticleType.Effect_Transform_Mask_blue, EBattleParticleType.Effect_Transform_Mask_green, EBattleParticleType.Effect_Transform_Mask_purple];

    /// <summary>Mirroring and rotation of the corner picture, for each way around a corner.</summary>
    static readonly Dictionary<CornerTypeEnum, (float Height, float Rotation)> Corners = new()
    {
        [Corner_Down_Right] = (-1, -90),
        [Corner_Left_Down] = (-1, -180),
        [Corner_Top_Left] = (-1, -270),
        [Corner_Right_Top] = (-1, 0),
        [Corner_Right_Down] = (1, 0),
        [Corner_Down_Left] = (1, -90),
        [Corner_Left_Top] = (1, -180),
        [Corner_Top_Right] = (1, 90),
    };

    List<Sprite>? _sprites;
    List<Sprite>? _cornerSprites;
    int _particleIndex;

    public override ItemTypeEnum ItemType => ItemType_TransBoard;

    /// <summary>Moves a view along with the belt that it lies on.</summary>
    public static void Carry(Node view, MsgItemTransBoard move)
    {
        Vector2 from = PlaceOf(move.fromTransBoard), to = PlaceOf(move.toTransBoard);
        if (Vector2.Distance(from, to) < GapDistance * Cof_TileHeight) view.MoveTo(to, Cof_TransBoardWaitTime).Ease(Eases.InOutSine);
        else Jump(view, from, Step(move.fromTransBoard), to, Step(move.toTransBoard));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        var belt = (ItemTransBoard)item;
        Node view = Pool.SpawnSprite();
        view.Name = "TransBoard";
        List<Sprite> frames = belt.CornerType == Corner_None
            ? _sprites ??= LoadFrames("animation_conveyor_line_")
            : _cornerSprites ??= LoadFrames("animation_conveyor_corne_");
        if (frames.Count == 0) LogUtil.LogError($"There are no pictures of a conveyor with the corner {belt.CornerType}");
        SpriteRenderAnimation animation = view.GetOrAdd<SpriteRenderAnimation>();
        animation.SpriteFrames = frames;
        animation.SetSprite(0);
        BattleHelper.SetRendererSortingOrder(view, (int)EBattleOrderInLayer.TransBoard);
        if (Corners.TryGetValue(belt.CornerType, out var corner)) (view.Scale, view.Rotation) = (new Vector2(1, corner.Height), corner.Rotation);
        else view.Rotation = StraightRotation(belt.Direction);
        if (belt.TransLongDistance) MarkGap(belt);
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_ItemTransBoard) HandleMove((MsgItemTransBoard)msg);
    }

    static List<Sprite> LoadFrames(string prefix) =>
        [.. Enumerable.Range(1, Frames)
            .Select(number => ResourceManager.instance.LoadAsset<Sprite>(prefix + number, groupName: nameof(Page_Battle))).OfType<Sprite>()];

    static float StraightRotation(DirectionTypeEnum direction) => direction switch
    {
        Direction_Top => -90,
        Direction_Right => 180,
        Direction_Down => 90,
        _ => 0,
    };

    static Vector2 PlaceOf(ItemTransBoard belt) => BattleHelper.GetPos(belt.Column, belt.Row);

    static Vector2 Step(ItemTransBoard belt)
    {
        CoordinateInt step = belt.Direction.toStep();
        return new Vector2(step.column * Cof_TileWidth, step.row * Cof_TileHeight);
    }

    /// <summary>Marks both ends of a gap with lights of the same colour, for the whole level.</summary>
    void MarkGap(ItemTransBoard belt)
    {
        EBattleParticleType light = _glowlineParticles[_particleIndex++ % _glowlineParticles.Length];
        Mark(belt, Step(belt) / 2, leaving: true);
        if (belt.TargetTransBoard is { } target) Mark(target, -Step(target) / 2, leaving: false);

        void Mark(ItemTransBoard end, Vector2 edge, bool leaving)
        {
            if (Battle.PlayParticles(PlaceOf(end) + edge, light, autoDespawn: false) is { } line)
                line.Rotation = StraightRotation(end.Direction) + (leaving ? 90 : -90);
        }
    }

    void HandleMove(MsgItemTransBoard move)
    {
        if (ViewOf(move.fromTransBoard) is not { } from) return;
        Sound("sfx_conveyor");
        // The belt moves exactly as far as the objects on it, with the same easing.
        SpriteRenderAnimation belt = from.GetOrAdd<SpriteRenderAnimation>();
        Tween.Value(from, 0, Frames * LinksInCell, Cof_TransBoardWaitTime, frame => belt.SetSprite((int)frame % Frames)).Ease(Eases.InOutSine);

        var moved = new List<Node?> { move.transPieces is { } pieces ? Battle.GetElementObject(pieces.ObjUUID) : null };
        foreach (ItemBase item in move.transItemList) moved.Add(ViewOf(item));
        foreach (Node? view in moved)
        {
            // A view that is attached to another one moves with it.
            if (view is null || view.Parent != Battle.ElementRootObject) continue;
            PieceViewMovement.Settle(view);
            Carry(view, move);
        }
    }

    /// <summary>Slides a view out of one cell and into another. It is visible only inside these cells.</summary>
    static void Jump(Node view, Vector2 from, Vector2 leave, Vector2 to, Vector2 arrive)
    {
        Node board = view.Parent!, window = CreateWindow(from), inside = window.Children[0];
        int use = view.Uses;
        view.SetParent(inside, keepPlace: false);
        view.Position = Vector2.Zero;
        view.MoveTo(leave, Cof_TransBoardWaitTime / 2).Ease(Eases.InSine).OnDone(() =>
        {
            window.Position = to;
            view.Position = -arrive;
            view.MoveTo(Vector2.Zero, Cof_TransBoardWaitTime / 2).Ease(Eases.OutSine);
        });
        After(Cof_TransBoardWaitTime, () =>
        {
            if (!view.Exists() || view.Uses != use || view.Parent != inside) return;
            PieceViewMovement.Settle(view);
            view.SetParent(board, keepPlace: false);
            view.Position = to;
        });
        window.Destroy(Cof_TransBoardWaitTime * 2);
    }

    static Node CreateWindow(Vector2 cell)
    {
        var window = new Node("ConveyorGap", Battle.ElementRootObject);
        window.AddBox().Size = new Vector2(Cof_TileWidth, Cof_TileHeight) * UnitsInWorld;
        window.Add<Clip>();
        window.Scale = new Vector2(1 / UnitsInWorld);
        window.Position = cell;
        new Node("Inside", window).Scale = new Vector2(UnitsInWorld);
        return window;
    }
}
