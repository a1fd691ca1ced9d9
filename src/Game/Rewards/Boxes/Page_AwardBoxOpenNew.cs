using System.Numerics;

namespace Hedgerow;

/// <summary>Opens an award box. The box jumps from its button to the centre, a tap opens it and reveals the awards, and another tap sends them home.
/// The differences between the boxes are defined by their <see cref="AwardBoxOpenDataBase"/>.</summary>
public sealed class Page_AwardBoxOpenNew : AwardPage
{
    const float JumpTime = 0.6f, JumpHeight = 500, JumpSteepness = 0.25f;

    /// <summary>For boxes that start near the top: minimum distance of the jump's peak from the screen edge, and the share of the way up to it.</summary>
    const float TopRoom = 150, TurnShare = 0.2f;

    /// <summary>Relative height of the box when it starts to pop up.</summary>
    const float FlatShare = 0.5f;

    /// <summary>Delay in seconds until light gathers in the box, before its lid opens.</summary>
    const float GatherTime = 0.5f;

    const float AwardGrowTime = 0.25f, AwardFlyTime = 0.5f;

    /// <summary>If there are more awards than this, the ribbon is placed higher to make room for them.</summary>
    const int Few = 3;

    const float RibbonHeight = 600, HighRibbonHeight = 760;

    /// <summary>From this number on, awards are smaller, because they are close together.</summary>
    const int Many = 7;

    const float SmallSize = 0.8f;

    readonly List<AwardObjBase> _solAwardBox = [];

    AwardBoxOpenDataBase _data = null!;
    List<AwardConfig> awards = [];
    Figure _awardBoxSpine = null!;
    bool isReleased;

    [Node("SafePanel/Tran_StarBox")] Node Tran_StarBox = null!;
    [Node("SafePanel/Tran_StarBox/Tran_FlyGoPar")] Node Tran_FlyGoPar = null!;

    public override void InitData(object?[]? args)
    {
        if (args is not [AwardBoxOpenDataBase data, ..])
        {
            LogUtil.LogError($"{nameof(Page_AwardBoxOpenNew)} needs an {nameof(AwardBoxOpenDataBase)}: closing the page");
            ReturnBack();
            return;
        }
        _data = data;
        awards = CommonHelper.AwardToAwardConfig(data.Awards);
        if (awards.Count == 0 || ResourceManager.instance.LoadGameObject(data.AwardBoxSpineName, Tran_FlyGoPar)?.Get<Figure>() is not { } box)
        {
            LogUtil.LogError($"There is no award box to open: {data}");
            Claim();
            return;
        }
        LogUtil.Log($"Opening an award box: {data}");
        _awardBoxSpine = box;
        if (data.SkinName.Length > 0) box.Skin = data.SkinName;
        ShowWords(Txt_Des, data.Des);
        ShowWords(Txt_SpecialTitle, data.SpecialTitle);
        ComeIn(box.Node);
    }

    void Play(string motion, bool loop = false, Action? then = null) => Util.PlaySpine(_awardBoxSpine, motion, loop, then);

    void ComeIn(Node box)
    {
        float size = _data.BoxSpineStartScale;
        box.WorldPosition = _data.BoxFlyStartPos;
        box.Scale = new Vector2(size, size * FlatShare);
        box.ScaleTo(size, _data.BoxStartScaleTime).OnDone(() =>
        {
            Play(_data.BoxSpineStartName, loop: true);
            GameManager.instance.Audio.PlayAudio(_data.JumpAudioName);
            box.ScaleTo(_data.BoxSpineEndScale, JumpTime).Ease(Eases.InQuart);
            Ease curve = SelfAnimationCurve.Of(box);
            box.JumpTo(_data.BoxFlyEndPos, HeightFrom(box.Position.Y), JumpTime).Ease(curve).OnDone(() => Play(_data.BoxSpineDropEnd, then: WaitForTap));
        });
    }

    /// <summary>Calculates the height of a jump that starts above its end position, so that the box stays on the screen.</summary>
    float HeightFrom(float y)
    {
        float top = Tran_FlyGoPar.ToLocal(Node.ToWorld(new Vector2(0, Node.Box!.Max.Y))).Y - TopRoom;
        return MathF.Min(JumpHeight + y * JumpSteepness, (top - y * (1 - TurnShare)) / (4 * TurnShare * (1 - TurnShare)));
    }

    void WaitForTap()
    {
        Play(_data.BoxSpineCanOpen, loop: true);
        if (_data.IsShowCongratulations && _data.SpecialTitle.Length == 0)
        {
            Tran_Spine_Congratulations.Node.SetLocalPositionY(awards.Count > Few ? HighRibbonHeight : RibbonHeight);
            Tran_Spine_Congratulations.Show();
        }
        Invite("common_tapopen", Open);
    }

    void Open()
    {
        Tran_Continue.ScaleTo(0, 0.2f);
        Delay(GatherTime, () => ShowLight("fx_ui_xingxingbaoxiang_xuli"));
        bool comesEarly = _data.BoxAwardShowTimeType == EBoxAwardShowTimeType.OpenEvent;
        if (comesEarly) Util.SetSkeletonAnimationEvent(_awardBoxSpine, _data.BoxSpineOpenTriggerEventName, OnBoxOpenTrigger, autoRemove: true);
        Play(_data.BoxSpineOpenName, then: () =>
        {
            if (_data.IsHideBoxAfterOpenComplete) _awardBoxSpine.Node.IsActive = false;
            OnBoxOpenTrigger();
            Play(_data.BoxSpineOpenBreathName, loop: true);
        });
    }

    void ShowLight(string effect) => ResourceManager.instance.LoadEffect(effect, Tran_StarBox, SortingOrder + 1, _data.BoxOpenEffectPos);

    /// <summary>Reveals the awards, one per frame. Also called at the end of the animation, in case that lacks the trigger event.</summary>
    void OnBoxOpenTrigger()
    {
        if (isReleased) return;
        isReleased = true;
        ShowLight("fx_ui_xingxingbaoxiang_open");
        GameManager.instance.Audio.PlayAudio(_data.OpenAudioName);
        IReadOnlyList<Vector2> places = _data.EndPos(awards.Count);
        if (awards.Count > places.Count) LogUtil.LogError($"An award box shows only {places.Count} of its awards: {_data}");
        for (int i = 0; i < awards.Count && i < places.Count; i++)
        {
            if (Sol_Award_AwardBox.Initialization(Node) is not { } award) continue;
            _solAwardBox.Add(award);
            award.LoadData(awards[i].Award, SortingOrder + 1);
            Util.SetCanvasSortingOrder(award.Node, SortingOrder + 2);
            award.Node.WorldPosition = Tran_StarBox.ToWorld(_data.AwardStartPos);
            award.Node.Scale = Vector2.Zero;
            float delay = i * World.StepTime;
            award.Node.ScaleTo(awards.Count < Many ? 1 : SmallSize, AwardGrowTime).After(delay);
            award.Node.MoveTo(places[i], AwardFlyTime).After(delay).Ease(Eases.OutBack);
        }
        Delay(AwardFlyTime, () => Invite("common_tapclaim", Claim));
    }

    void Claim()
    {
        _data.HandleOnAwardStartFly?.Invoke();
        Clear();
        if (!_data.IsFlyInPageCity)
            foreach (AwardObjBase award in _solAwardBox) award.Node.ScaleTo(0, LeaveTime);
        var flight = new GeneralAwardData
        {
            Awards = _data.Awards,
            AwardObjList = _solAwardBox,
            IsBlockInteract = _data.IsBlockInteract,
            HandleOnCityAwardFlyComplete = _data.HandleOnAwardFlyComplete,
            HandleOnAllAniComplete = _data.HandleOnAllAniComplete,
            Next = _data.Next,
        };
        Tran_StarBox.ScaleTo(0, LeaveTime).OnDone(() =>
        {
            MessageDispatcher.SendMessage(DispatcherName.AWARDBOXPAGE_OPEN, _data.FromePage);
            if (!_data.IsFlyInPageCity)
            {
                ReturnBack(1, flight.End);
                return;
            }
            flight.FlyHome();
            ReturnBack();
        });
    }
}
