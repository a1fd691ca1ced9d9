namespace Hedgerow;

/// <summary>A prop below the board. The page decides when it is selected; then it rises above the dark screen.</summary>
public sealed class Sol_Prop_BattleMain : PropObj<Sol_Prop_BattleMain>
{
    /// <summary>Sorting order of the button, above its glow.</summary>
    const int ButtonOrder = 1;

    /// <summary>Seconds until the glow has faded out. By then, the dark screen is gone as well.</summary>
    const float FadeTime = 0.25f;

    /// <summary>Whether the player is choosing a target for the prop.</summary>
    bool isRaised;

    [Node("Img_Frame")] Image Img_Frame = null!;
    [Node("Tran_Effect_Notice")] Particles Tran_Effect_Notice = null!;
    [Node("Tran_SelectedEffect")] Particles Tran_SelectedEffect = null!;

    public void InitData(string propId, int count) => LoadData(propId, count);

    public void EnableClick(bool isOn) => Node.Get<MyButton>()!.IsInteractable = isOn;

    /// <param name="sortingOrder">The sorting order above which the prop is drawn.</param>
    public void SelectProp(bool isOn, int sortingOrder)
    {
        isRaised = isOn;
        OnSelectStateChanged();
        motion.Play(isOn ? "rise" : "sink");
        Node glow = Tran_SelectedEffect.Node;
        glow.World.Tweens.KillAll(glow);
        if (isOn)
        {
            Util.SetCanvasSortingOrder(Node, sortingOrder + ButtonOrder);
            glow.Alpha = 1;
            Tran_SelectedEffect.Play();
        }
        else glow.FadeTo(0, FadeTime).OnDone(() =>
        {
            Util.DestroyCanvas(Node);
            Tran_SelectedEffect.Stop(clear: true);
        });
    }

    /// <summary>Starts or stops the animation that suggests using the prop.</summary>
    public void ShowClickNotice(bool isOn)
    {
        if (isOn)
        {
            motion.Play("notice");
            Tran_Effect_Notice.Play();
        }
        else
        {
            motion.Reset();
            Tran_Effect_Notice.Stop();
        }
    }

    protected override void OnSelectStateChanged() =>
        SpriteLoader.instance.LoadSprite(Img_Frame, !IsPropUnlock ? "helper_slot_locked" : isRaised ? "helper_slot_chosen" : "helper_slot");

    protected override void OnPropClick() => HandleClick?.Invoke(this);
}
