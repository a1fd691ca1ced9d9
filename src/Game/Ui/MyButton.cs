namespace Hedgerow;

/// <summary>The reaction of a button to a press.</summary>
public enum EClickAnimationType { None = -1, Ani_Normal, Ani_Springback }

/// <summary>The game's button. Every <c>Button</c> element of a template creates one.</summary>
[ReplacesComponent(typeof(Button))]
public sealed class MyButton : Button
{
    /// <summary>Whether Enter presses this button, provided that it is the only such button that can be clicked.
    /// Never set it for a button that costs or loses something.</summary>
    public bool IsDefaultButton { get; set; }

    public EClickAnimationType ClickAnimationType
    {
        get;
        set
        {
            field = value;
            ReactsToPointer = value != EClickAnimationType.None;
            Return = value == EClickAnimationType.Ani_Springback ? Eases.OutElastic : Eases.OutBack;
        }
    }

    /// <summary>Opens a page on every click. The page's images are decoded as soon as the button is pressed.</summary>
    public void Opens(string page)
    {
        Touched += () => ResourceManager.instance.Prepare(page);
        Clicked += () => GameManager.instance.Window.ShowWindow(page);
    }
}
