namespace Hedgerow;

/// <summary>How a button moves under the pointer.</summary>
public enum EClickAnimationType { None = -1, Ani_Normal, Ani_Springback }

/// <summary>The button of all pages: every button of a template is one.</summary>
[InPlaceOf(typeof(Button))]
public sealed class MyButton : Button
{
    EClickAnimationType type;

    public EClickAnimationType ClickAnimationType
    {
        get => type;
        set
        {
            type = value;
            GivesWay = value != EClickAnimationType.None;
            Return = value == EClickAnimationType.Ani_Springback ? Eases.OutElastic : Eases.OutBack;
        }
    }
}
