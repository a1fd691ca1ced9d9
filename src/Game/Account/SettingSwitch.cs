using System.Numerics;

namespace Hedgerow;

/// <summary>An on/off switch with a sliding knob.</summary>
public sealed class SettingSwitch : Component
{
    const float SlideTime = 0.3f;

    string icon = "";
    Func<bool> isOn = static () => false;
    bool isShownOn;

    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Btn_Switch")] MyButton Btn_Switch = null!;
    [Node("Btn_Switch/Img_Frame")] Image Img_Frame = null!;
    [Node("Btn_Switch/Img_Point")] Node Img_Point = null!;
    [Node("Btn_Switch/Txt_State")] Label Txt_State = null!;

    /// <summary>Connects the switch to a setting.</summary>
    /// <param name="icon">The name of the icon. The one for the off state has the suffix "_off".</param>
    public void Begin(string icon, Func<bool> isOn, Action<bool> turn)
    {
        (this.icon, this.isOn) = (icon, isOn);
        Btn_Switch.Clicked += () => turn(!isOn());
        Show(isSliding: false);
    }

    /// <summary>Polls the state, because some settings take a moment to change, and full-screen mode can also be toggled with a key.</summary>
    protected override void Update()
    {
        if (isOn() != isShownOn) Show(isSliding: true);
    }

    void Show(bool isSliding)
    {
        bool on = isShownOn = isOn();
        SpriteLoader.instance.LoadSprite(Img_Icon, on ? icon : $"{icon}_off");
        SpriteLoader.instance.LoadSprite(Img_Frame, on ? "set_bg_on" : "set_bg_off");
        Txt_State.SetStr(on ? "setting_button_on" : "setting_button_off");
        Txt_State.Style = TextStyles.Find(on ? "button" : "button-grey")!;
        Txt_State.Node.Position = new Vector2(on ? -50 : 60, Txt_State.Node.Position.Y);
        var place = new Vector2(on ? 117 : -97, Img_Point.Position.Y);
        Node.World.Tweens.KillAll(Img_Point);
        if (isSliding) Img_Point.MoveTo(place, SlideTime).Ease(Eases.OutBack);
        else Img_Point.Position = place;
    }
}
