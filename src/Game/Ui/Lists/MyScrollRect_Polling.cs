using System.Numerics;

namespace Hedgerow;

/// <summary>A carousel of cards with one in the middle. A flick moves to the next card, a slow drag to the nearest one.
/// After some idle seconds it moves on by itself, in an endless loop.</summary>
public sealed class MyScrollRect_Polling : Component, IDragHandler
{
    /// <summary>Shortest distance of a flick in pixels, and its longest duration in seconds.</summary>
    const float SWITCH_PAGE_MIN_DISTANCE = 40, SWITCH_PAGE_MIN_TIME = 0.4f;
    const float GlideTime = 0.5f;

    Node _content = null!;
    Node? _lastFocusTarget;
    Tween? glide;
    bool _isDraging;
    float _dragPassTime, _idleTimer, dragStart;

    /// <summary>Called when a card has come to rest in the middle.</summary>
    public Action<Node>? HandleOnItemFocus { get; set; }

    /// <summary>Only horizontal scrolling is supported.</summary>
    public EScrollRectDirection ScrollRectDirection { get; set; }

    /// <summary>Space between the cards.</summary>
    public Vector2 ChildItemSpace { get; set; }

    /// <summary>Whether the player can keep dragging without reaching an end.</summary>
    public bool IsLoop { get; set; } = true;

    public bool IsAutoPolling { get; set; } = true;

    /// <summary>Seconds without a drag until the carousel moves on by itself.</summary>
    public float IdleTime { get; set; } = 5;

    IReadOnlyList<Node> Cards => _content.Children;

    public void AddItem(Node? item)
    {
        if (item.Exists()) item.SetParent(_content, keepPlace: false);
    }

    /// <summary>Puts all cards in a row, with the first one in the middle.</summary>
    public void ResetItemPos()
    {
        StopMoving();
        _lastFocusTarget = Cards.Count > 0 ? Cards[0] : null;
        _idleTimer = 0;
        _content.Position = Vector2.Zero;
        for (int i = 0; i < Cards.Count; i++) Cards[i].Position = i == 0 ? Vector2.Zero : Beside(Cards[i], Cards[i - 1], 1);
    }

    public void StopMoving() => glide?.Kill();

    /// <summary>Moves a card to the middle, then calls <see cref="HandleOnItemFocus"/>.</summary>
    public void FocusTarget(Node? focusTarget, bool playAnimation)
    {
        if (!focusTarget.Exists())
        {
            LogUtil.LogError($"'{Node.Path}' has no such card to centre");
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

    /// <summary>Moves forwards or backwards by some cards, and continues at the other end of the row.</summary>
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

    /// <summary>Moves on by itself once the player has been idle long enough.</summary>
    public void DoIdleTimerCheck()
    {
        if (!IsAutoPolling || _isDraging || (_idleTimer += Node.World.Delta) < IdleTime) return;
        _idleTimer = 0;
        ChangePoling(1);
    }

    /// <summary>Measures the duration of a drag, to distinguish a flick from a slow one.</summary>
    public void DoFastSlideCheck()
    {
        if (!_isDraging) return;
        _dragPassTime += Node.World.Delta;
        _idleTimer = 0;
    }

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
        _isDraging = false;
        if (!CanPolling()) return;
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
        DoFastSlideCheck();
        DoIdleTimerCheck();
    }

    /// <summary>Moves cards that have left the view on one side to the other side.</summary>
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

    /// <summary>The position of a card to the right (1) or left (-1) of another.</summary>
    Vector2 Beside(Node card, Node other, int side) =>
        new(other.Position.X + side * (other.Box!.Width / 2 + ChildItemSpace.X + card.Box!.Width / 2), 0);

    /// <summary>Horizontal distance of a card from the middle; negative on the left.</summary>
    float InView(Node card) => _content.Position.X + card.Position.X;
}
