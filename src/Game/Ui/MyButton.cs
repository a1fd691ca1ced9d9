namespace Hedgerow;

/// <summary>How a button moves under the pointer.</summary>
public enum EClickAnimationType { None = -1, Ani_Normal, Ani_Springback }

/// <summary>The button of all pages: every button of a template is one.</summary>
[InPlaceOf(typeof(Button))]
public sealed class MyButton : Button
{
    /// <summary>Whether the way on leads through it: Enter presses it where it is the only such button in reach.
    /// Nothing that costs or loses something is one.</summary>
    public bool IsWayOn { get; set; }

    public EClickAnimationType ClickAnimationType
    {
        get;
        set
        {
            field = value;
            GivesWay = value != EClickAnimationType.None;
            Return = value == EClickAnimationType.Ani_Springback ? Eases.OutElastic : Eases.OutBack;
        }
    }

    /// <summary>Lets a click open a page. Its pictures are decoded while the finger is still down.</summary>
    public void Opens(string page)
    {
        Touched += () => ResourceManager.instance.Prepare(page);
        Clicked += () => GameManager.instance.Window.ShowWindow(page);
    }
}
