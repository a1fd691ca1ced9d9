using System.Numerics;

namespace Hedgerow;

/// <summary>A carousel: a row of cards of which one stands in the middle.
/// A flick brings the next, a slow drag the nearest, and after some idle seconds they glide on by themselves, round and round.</summary>
public sealed class MyScrollRect_Polling : Component, IDragHandler
{
    /// <summary>A shorter or slower drag is no flick: pixels and seconds.</summary>
    const float SWITCH_PAGE_MIN_DISTANCE = 40, SWITCH_PAGE_MIN_TIME = 0.4f;
    const float GlideTime = 0.5f;

    Node _content = null!;
    Node? _lastFocusTarget;
    Tween? glide;
    bool _isDraging;
    float _dragPassTime, _idleTimer, dragStart;

    /// <summary>Told which card came to rest in the middle.</summary>
    public Action<Node>? HandleOnItemFocus { get; set; }

    /// <summary>Only a row that lies moves.</summary>
    public EScrollRectDirection ScrollRectDirection { get; set; }

    /// <summary>Room between the cards.</summary>
    public Vector2 ChildItemSpace { get; set; }

    /// <summary>Whether a drag never comes to an end of the row.</summary>
    public bool IsLoop { get; set; } = true;

    public bool IsAutoPolling { get; set; } = true;

    /// <summary>Seconds without a drag before the next card comes.</summary>
    public float IdleTime { get; set; } = 5;

    IReadOnlyList<Node> Cards => _content.Children;

    public void AddItem(Node? item)
    {
        if (item.Exists()) item.SetParent(_content, keepPlace: false);
    }

    /// <summary>Lays the cards out anew, the first one in the middle.</summary>
    public void ResetItemPos()
    {
        StopMoving();
        _lastFocusTarget = null;
        _idleTimer = 0;
        _content.Position = Vector2.Zero;
        for (int i = 0; i < Cards.Count; i++) Cards[i].Position = i == 0 ? Vector2.Zero : Beside(Cards[i], Cards[i - 1], 1);
    }

    public void StopMoving() => glide?.Kill();

    /// <summary>Brings a card to the middle and reports it.</summary>
    public void FocusTarget(Node? focusTarget, bool playAnimation)
    {
        if (!focusTarget.Exists())
        {
            LogUtil.LogError($"'{Node.Path}' has no such card to bring to the middle");
            return;
        }
        if (ScrollRectDirection == EScrollRectDirection.Vertical) return;
        _lastFocusTarget = focusTarget;
        StopMoving();
        var target = new Vector2(-focusTarget.Position.X, _content.Position.Y);
        if (playAnimation)
        {
            glide = _content.MoveTo(target, GlideTime).Ease(Eases.Linear).OnDone(() => HandleOnItemFocus?.Invoke(focusTarget));
            return;
        }
        _content.Position = target;
        HandleOnItemFocus?.Invoke(focusTarget);
    }

    /// <summary>Goes on by some cards. Behind the last comes the first.</summary>
    public void ChangePoling(int change)
    {
        int target = Math.Max(_lastFocusTarget.Exists() && _lastFocusTarget.Parent == _content ? _lastFocusTarget.SiblingIndex : 0, 0) + change;
        if (target >= Cards.Count)
        {
            MoveFirstToLast();
            target = Cards.Count - 1;
        }
        else if (target < 0)
        {
            MoveLastToFirst();
            target = 0;
        }
        FocusTarget(Cards[target], playAnimation: true);
    }

    /// <summary>The card nearest to the middle.</summary>
    public Node? GetDefaultFocusTransform()
    {
        Node? nearest = null;
        float distance = float.MaxValue;
        foreach (Node card in Cards)
        {
            float away = MathF.Abs(InView(card));
            if (away > distance) continue;
            (nearest, distance) = (card, away);
        }
        return nearest;
    }

    public void MoveFirstToLast() => MoveAround(Cards.Count > 1 ? Cards[0] : null, Cards.Count - 1, 1);

    public void MoveLastToFirst() => MoveAround(Cards.Count > 1 ? Cards[^1] : null, 0, -1);

    public bool CanPolling() => _content.Exists() && Cards.Count > 1;

    public void DragBegin(PointerEvent e)
    {
        if (!CanPolling()) return;
        StopMoving();
        _isDraging = true;
        _dragPassTime = 0;
        dragStart = e.StartPixel.X;
    }

    public void Drag(PointerEvent e)
    {
        if (!CanPolling()) return;
        _isDraging = true;
        _idleTimer = 0;
        if (ScrollRectDirection == EScrollRectDirection.Vertical) return;
        float move = Node.ToLocal(e.Place).X - Node.ToLocal(e.Place - e.Move).X;
        _content.SetLocalPositionX(_content.Position.X + move);
        if (IsLoop) Wrap(move);
    }

    public void DragEnd(PointerEvent e)
    {
        if (!CanPolling()) return;
        _isDraging = false;
        if (ScrollRectDirection == EScrollRectDirection.Vertical) return;
        float distance = e.Pixel.X - dragStart;
        if (MathF.Abs(distance) >= SWITCH_PAGE_MIN_DISTANCE && _dragPassTime <= SWITCH_PAGE_MIN_TIME) ChangePoling(distance > 0 ? -1 : 1);
        else FocusTarget(GetDefaultFocusTransform(), playAnimation: true);
    }

    protected override void Created()
    {
        Node.GetOrAdd<HitArea>();
        _content = new Node("content", Node);
        _content.AddBox();
    }

    protected override void Update()
    {
        if (!CanPolling()) return;
        if (_isDraging)
        {
            _dragPassTime += Node.World.Delta;
            _idleTimer = 0;
        }
        else if (IsAutoPolling && (_idleTimer += Node.World.Delta) >= IdleTime)
        {
            _idleTimer = 0;
            ChangePoling(1);
        }
    }

    /// <summary>Takes cards that have left the view on one side to the other.</summary>
    void Wrap(float move)
    {
        float edge = Node.Box!.Width / 2;
        for (int left = Cards.Count + 10; left > 0; left--)
        {
            if (move < 0 && InView(Cards[0]) + Cards[0].Box!.Width / 2 < -edge) MoveFirstToLast();
            else if (move >= 0 && InView(Cards[^1]) - Cards[^1].Box!.Width / 2 > edge) MoveLastToFirst();
            else return;
        }
        LogUtil.LogError($"The cards of '{Node.Path}' don't fill its width: add some or make them wider");
    }

    void MoveAround(Node? card, int index, int side)
    {
        if (card is null)
        {
            LogUtil.LogError($"'{Node.Path}' has no cards to move");
            return;
        }
        card.Position = Beside(card, side > 0 ? Cards[^1] : Cards[0], side);
        card.SiblingIndex = index;
    }

    /// <summary>Where a card stands right (1) or left (-1) of another.</summary>
    Vector2 Beside(Node card, Node other, int side) =>
        new(other.Position.X + side * (other.Box!.Width / 2 + ChildItemSpace.X + card.Box!.Width / 2), 0);

    /// <summary>How far right of the middle a card stands.</summary>
    float InView(Node card) => _content.Position.X + card.Position.X;
}
