using System.Numerics;

namespace Hedgerow;

/// <summary>A speech bubble that previews the contents of a box or the award of a step. The next tap or drag anywhere closes it.</summary>
public sealed partial class Permanent_AwardPreview : SingletonWindow<Permanent_AwardPreview>
{
    /// <summary>Delay in seconds until the layouts have been updated and the bubble has its final size.</summary>
    const float SettleTime = 0.02f;

    readonly List<Sol_Award_Preview> _sols = [];

    /// <summary>Whether the press that opened the bubble hasn't been released yet.</summary>
    bool isOpening;
    Vector2? _lastWorldPos;
    PermanentAwardData _permanentData = new();
    Tween? appearing;

    [Node("Tran_Tips")] Node Tran_Tips = null!;
    [Node("Tran_Tips/Img_Frame")] Node Img_Frame = null!;
    [Node("Tran_Tips/Img_Direction")] Image Img_Direction = null!;
    [Node("Tran_Tips/Txt_Item")] Label Txt_Item = null!;
    [Node("Tran_Tips/Tran_AllItems")] Node Tran_AllItems = null!;
    [Node("Tran_Tips/Tran_AllItems/Tran_Items1")] Node Tran_Items1 = null!;
    [Node("Tran_Tips/Tran_AllItems/Tran_Items2")] Node Tran_Items2 = null!;
    [Node("Tran_Tips/Tran_AllItems/Tran_Items3")] Node Tran_Items3 = null!;

    public override bool IsCallSystemBack => true;

    /// <summary>Shows the bubble, moves it to another place, or closes it when the same element is pressed again.</summary>
    public void Show(PermanentAwardData? data)
    {
        if (data is null || (_lastWorldPos is { } last && Vector2.Distance(last, data.WorldPos) < 0.00001f))
        {
            Close();
            return;
        }
        isOpening = true;
        _lastWorldPos = data.WorldPos;
        if (data.AwardStr.Length == 0 && data.Text.Length == 0)
        {
            LogUtil.LogError("The preview has neither awards nor text to show");
            return;
        }
        Show();
        Tran_Tips.Box!.Pivot = new Vector2(0.5f);
        Tran_Tips.Get<MotionPlayer>()?.Reset();
        Tran_Tips.Alpha = 0;
        _permanentData = data;
        ShowText();
        LoadAwards();
        SetUIInfo();
        ImmediatelyFlushLayout();
        appearing?.Kill();
        appearing = Delay(SettleTime, Appear);
    }

    protected override void Created()
    {
        base.Created();
        KeyEventManager.instance.HandleOnScreenClick += OnScreenClick;
        KeyEventManager.instance.HandleOnBeginDrag += OnBeginDrag;
    }

    /// <summary>Closes the bubble when the mouse wheel is turned, because the element that it points at scrolls away.</summary>
    protected override void Update()
    {
        if (Node.World.Input.Now.Wheel != 0) Close();
    }

    protected override void OnClose()
    {
        isOpening = false;
        _lastWorldPos = null;
        appearing?.Kill();
    }

    void OnScreenClick()
    {
        if (isOpening) isOpening = false;
        else Close();
    }

    void OnBeginDrag(Node? raycastObj) => Close();

    /// <summary>Lets the bubble grow from the tip of its arrow.</summary>
    void Appear()
    {
        ShowText();
        SetUIInfo();
        Vector2 frame = Img_Frame.Box!.Size;
        Tran_Tips.Box!.MovePivot((Img_Direction.Node.Position + frame / 2) / frame);
        Tran_Tips.Alpha = 1;
        Util.PlayAnimation(Tran_Tips, "Permanent_AwardPreview_Tran_Tips_In_Anim");
    }

    void LoadAwards()
    {
        foreach (Sol_Award_Preview sol in _sols) sol.Node.IsActive = false;
        if (_permanentData.AwardStr.Length > 0)
        {
            List<AwardConfig> awards = CommonHelper.AwardToAwardConfig(CommonHelper.ConvertAwards(_permanentData.AwardStr));
            awards.Sort(Compare);
            for (int i = 0; i < awards.Count; i++) WidgetAt(i, awards.Count)?.InitData(awards[i].Award);
        }
        else if (_permanentData.NotAwardDataList is { } others)
        {
            for (int i = 0; i < others.Count; i++) WidgetAt(i, others.Count)?.LoadData(others[i]);
        }
        ImmediatelyFlushLayout();
    }

    /// <summary>Gets the widget for an image and puts it into the right row.</summary>
    Sol_Award_Preview? WidgetAt(int index, int total)
    {
        Node row = RowOf(_permanentData.Type, index, total) switch { 0 => Tran_Items1, 1 => Tran_Items2, _ => Tran_Items3 };
        if (index == _sols.Count && Sol_Award_Preview.Initialization(row) is { } made) _sols.Add(made);
        if (index >= _sols.Count) return null;
        Sol_Award_Preview sol = _sols[index];
        sol.Node.IsActive = true;
        sol.Node.SetParent(row, keepPlace: false);
        sol.Node.SiblingIndex = row.Children.Count - 1;
        sol.ShowAddIcon(false);
        return sol;
    }

    /// <summary>Sorts rare items first. Among props, timed ones come first.</summary>
    static int Compare(AwardConfig a, AwardConfig b)
    {
        bool isInfinite = a.Config.IsInfiniteProp == 1, otherIsInfinite = b.Config.IsInfiniteProp == 1;
        if (Math.Max(a.Config.Type, b.Config.Type) <= ItemType.InLevel && isInfinite != otherIsInfinite) return isInfinite ? -1 : 1;
        return b.Config.Type.CompareTo(a.Config.Type);
    }
}
