using System.Numerics;

namespace Hedgerow;

/// <summary>What lies in one box of a pack, in the order of the boxes.</summary>
public enum EGoldStoreItemAwardType { Normal, InfiniteProp, InfiniteEnergy }

/// <summary>A box with what belongs together in a pack; below things that last for a time stands for how long.</summary>
public sealed class Sol_GoldStoreItemAward : Component, IWidget
{
    const int Most = 4;

    /// <summary>Room between the things in a box; those that last for a time stand closer.</summary>
    const float Gap = 12, TimedGap = -16;

    /// <summary>Where they stand, and the height that is theirs.</summary>
    const float Middle = 4, TimedMiddle = 23, Height = 250, TimedHeight = 170;

    /// <summary>What the frame of a box takes of its width.</summary>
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

    /// <param name="isNarrow">Whether there is no room for a clock.</param>
    public void InitData(EGoldStoreItemAwardType type, List<Award> content, (float X, float Width) place, bool isNarrow)
    {
        Node.SetLocalPositionX(place.X);
        Img_Bg.Box!.Width = place.Width;
        (awards ??= new(_group.Node)).Show([.. content.Take(Most)], static (widget, award) => widget.LoadData(award));
        bool isTimed = type != EGoldStoreItemAwardType.Normal;
        _group.Spacing = _group.Spacing with { X = isTimed ? TimedGap : Gap };
        _group.Node.SetLocalPositionY(isTimed ? TimedMiddle : Middle);
        _group.Node.Scale = new Vector2(SizeFor(Math.Min(content.Count, Most), place.Width - Frame, isTimed ? TimedHeight : Height));
        time.IsActive = isTimed;
        if (!isTimed) return;
        Txt_PropsTime.SetPropStr(content[0]);
        Tran_AwardClock.IsActive = !isNarrow;
        if (!isNarrow) (_clock ??= Sol_Clock_Yellow.Initialization(Tran_AwardClock))?.SetLoopState();
    }

    /// <summary>A few things are as large as there is room.</summary>
    float SizeFor(int things, float width, float height)
    {
        int columns = Math.Min(things, _group.Columns), rows = (things + _group.Columns - 1) / _group.Columns;
        Vector2 taken = new Vector2(columns, rows) * (_group.CellSize + _group.Spacing) - _group.Spacing;
        return MathF.Max(1, MathF.Min(width / taken.X, height / taken.Y));
    }
}
