using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The hedgehog's plane with the props of a win streak. It flies in, drops them onto their cells and leaves.</summary>
public sealed class PlaneSprite : Component
{
    const float ComeTime = 0.95f, HoverTime = 0.2f, JumpTime = 0.45f, JumpGap = 0.12f, FallTime = 0.65f, LeaveTime = 0.9f;
    const float LargeSize = 1.6f, SmallSize = 0.5f;

    /// <summary>Sorting order relative to the level page. Above the shade, since the player may select a prop before the plane has left.</summary>
    const int Order = 6;

    /// <summary>Hover position relative to the centre of the screen, and the offset from there to a position off screen.</summary>
    static readonly Vector2 place = new(0, 3), aside = new(9.5f, 1.5f);

    /// <summary>Position of the basket, relative to the plane.</summary>
    static readonly Vector2 basket = new(0, -1.4f);

    [Node("Plane")] readonly Figure plane = null!;
    [Node("Burst")] readonly Particles burst = null!;

    readonly List<Tween> jumps = [];

    /// <summary>Pieces that are already special in the rules, but not on screen yet.</summary>
    readonly List<Pieces> _piecesList = [];

    ManualLifetime attempt = null!;
    Sequence flight = null!;

    static BattleManager Battle => BattleManager.instance;

    /// <summary>Seconds from the start until the last piece has landed.</summary>
    public float Duration => ComeTime + HoverTime + JumpTime + FallTime + _piecesList.Count * JumpGap;

    /// <summary>Flies in with props in the basket, drops them and leaves.</summary>
    public void InitProps(IReadOnlyList<string> props)
    {
        attempt = Battle.Attempt;
        BattleHelper.SetRendererSortingOrder(Node, Battle.CurrentBattleUIData.SortingOrder + Order, multiply: false);
        Util.PlaySpine(plane, $"fly_{Math.Clamp(props.Count, 1, 3)}", loop: true);
        Node.Position = place - aside;
        flight = new Sequence(Node)
            .Append(Node.MoveTo(place, ComeTime).Ease(Eases.OutCubic))
            .Wait(HoverTime)
            .Call(PlayAwardPropFly)
            .Wait(JumpTime);
        flight.OnDone(Leave);
    }

    /// <summary>Adds pieces that the props have changed, before the plane arrives.</summary>
    public void InitPieces(List<Pieces> pieces) => _piecesList.AddRange(pieces);

    /// <summary>Lands all remaining pieces at once, and makes the plane leave from its current position.</summary>
    public void Hurry()
    {
        Vector2 here = Node.Position;
        flight.Complete();
        foreach (Tween jump in jumps) jump.Complete();
        // Completing the flight has moved the plane to its hover position.
        Node.Position = here;
    }

    /// <summary>Removes the plane when the player leaves. It is attached to the camera, which stays.</summary>
    protected override void Update()
    {
        if (attempt.IsGone) Node.Destroy();
    }

    void Leave() => Node.MoveTo(place + aside, LeaveTime).Ease(Eases.InCubic).OnDone(() => Node.Destroy());

    void PlayAwardPropFly()
    {
        Util.PlaySpine(plane, "empty", loop: true);
        burst.Play();
        GameManager.instance.Audio.PlayAudio("sfx_streak_up_main");
        for (int i = 0; i < _piecesList.Count; i++)
            jumps.Add(Jump(_piecesList[i], Node.WorldPosition + basket, i - (_piecesList.Count - 1) / 2f, i * JumpGap));
    }

    static Tween Jump(Pieces piece, Vector2 from, float column, float delay)
    {
        Vector2 top = from + new Vector2(column * 1.8f, 1), cell = BattleHelper.GetPos(piece.Column, piece.Row);
        Node node = Battle.CreateTempPieces(piece, from, -1, setDefaultPos: false).Node;
        BattleHelper.SetRendererSortingOrder(node, Battle.CurrentBattleUIData.SortingOrder + Order + 1, multiply: false);
        node.Scale = new Vector2(SmallSize);
        return new Sequence(node)
            .Append(node.MoveToWorld(top, JumpTime).Ease(Eases.OutBack))
            .Join(node.ScaleTo(LargeSize, JumpTime).Ease(Eases.OutBack))
            .Wait(delay)
            .Append(node.MoveToWorld(cell, FallTime).Ease(Eases.InCubic))
            .Join(node.ScaleTo(1, FallTime).Ease(Eases.InQuad))
            .OnDone(() =>
            {
                BattlePoolManager.instance.DespawnGameObject(node);
                Battle.UpdatePiecesSprite(piece);
                Battle.PlayParticles(cell, EBattleParticleType.Effect_Skill_UpdatePieces);
                GameManager.instance.Audio.PlayAudio("sfx_streak_up_down");
            });
    }
}
