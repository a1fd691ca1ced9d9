using System.Numerics;

namespace Hedgerow;

/// <summary>The content of a box in a pack. The boxes are in this order.</summary>
public enum EGoldStoreItemAwardType { Normal, InfiniteProp, InfiniteEnergy }

/// <summary>A box with awards of the same kind in a pack. For time-limited awards, it shows the duration below them.</summary>
public sealed class Sol_GoldStoreItemAward : Component, IWidget
{
    const int MaxShown = 4;

    /// <summary>Space between the awards in a box. Time-limited ones are closer together.</summary>
    const float Gap = 12, TimedGap = -16;

    /// <summary>Vertical position of the awards, and the height available to them.</summary>
    const float Middle = 4, TimedMiddle = 23, Height = 250, TimedHeight = 170;

    /// <summary>The part of the width of a box that its frame takes up.</summary>
    const float Frame = 30;

    WidgetRow<Sol_Award_GoldStore>? awards;
    Sol_Clock_Yellow? _clock;

    [Node("Img_Bg")] Node Img_Bg = null!;
    [Node("Img_Bg/Tran_Award")] GridLayout _group = null!;
    [Node("Img_Bg/Time")] Node time = null!;
    [Node("Img_Bg/Time/Tran_AwardClock")] Node Tran_AwardClock = null!;
    [Node("Img_Bg/Time/Txt_PropsTime")] Label Txt_PropsTime = null!;

    public static EGoldStoreItemAwardType TypeOf(Award award)
    {
        ConfigItem item = ConfigUtil.ConfigItemData[award.Id];
        return item.Type == ItemType.UnlimitedLives
            ? EGoldStoreItemAwardType.InfiniteEnergy
            : item.IsInfiniteProp == 1 ? EGoldStoreItemAwardType.InfiniteProp
            : EGoldStoreItemAwardType.Normal;
    }

    /// <param name="isNarrow">Whether the box is too narrow for a clock.</param>
    public void InitData(EGoldStoreItemAwardType type, List<Award> content, (float X, float Width) place, bool isNarrow)
    {
        Node.SetLocalPositionX(place.X);
        Img_Bg.Box!.Width = place.Width;
        (awards ??= new(_group.Node)).Show([.. content.Take(MaxShown)], static (widget, award) => widget.LoadData(award));
        bool isTimed = type != EGoldStoreItemAwardType.Normal;
        _group.Spacing = _group.Spacing with { X = isTimed ? TimedGap : Gap };
        _group.Node.SetLocalPositionY(isTimed ? TimedMiddle : Middle);
        _group.Node.Scale = new Vector2(ScaleFor(Math.Min(content.Count, MaxShown), place.Width - Frame, isTimed ? TimedHeight : Height));
        time.IsActive = isTimed;
        if (!isTimed) return;
        Txt_PropsTime.SetPropStr(content[0]);
        Tran_AwardClock.IsActive = !isNarrow;
        if (!isNarrow) (_clock ??= Sol_Clock_Yellow.Initialization(Tran_AwardClock))?.SetLoopState();
    }

    /// <summary>Returns the scale at which a few awards fill the available space. It is at least 1.</summary>
    float ScaleFor(int count, float width, float height)
    {
        int columns = Math.Min(count, _group.Columns), rows = (count + _group.Columns - 1) / _group.Columns;
        Vector2 taken = new Vector2(columns, rows) * (_group.CellSize + _group.Spacing) - _group.Spacing;
        return MathF.Max(1, MathF.Min(width / taken.X, height / taken.Y));
    }
}
