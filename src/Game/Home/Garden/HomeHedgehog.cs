namespace Hedgerow;

/// <summary>The hedgehog on the home page. It plays a different animation now and then, and reacts happily to every tap.</summary>
public sealed class HomeHedgehog : Component
{
    const float MinPause = 3.5f, MaxPause = 8;
    const float GreetTime = 1.1f;
    const float FadeTime = 0.15f;

    static readonly string[] IdleMotions = ["wave", "look", "stretch", "look", "hop"];
    static readonly string[] TapMotions = ["giggle", "dance", "hop"];

    Mascot mascot = null!;
    float pause;
    int nextIdle, nextTap;
    bool isCovered;

    [Node("Fx_Hearts")] Particles hearts = null!;

    /// <summary>Plays an animation once, then returns to breathing.</summary>
    public void Do(string motion)
    {
        pause = MinPause + (MaxPause - MinPause) * Util.Random.NextSingle();
        mascot.React(motion);
    }

    /// <summary>Lands on the home page, then greets the player.</summary>
    public void Land()
    {
        Do("land");
        pause = GreetTime;
    }

    protected override void Created() => mascot = Node.Get<Mascot>()!;

    protected override void Started() => Node.Get<MyButton>()!.Clicked += OnTap;

    protected override void Update()
    {
        if ((pause -= Node.World.Delta) <= 0) Do(IdleMotions[nextIdle++ % IdleMotions.Length]);
        // A message box would cover all but the feet.
        if (isCovered == Permanent_Tips.instance is { IsHidingPopups: true }) return;
        isCovered = !isCovered;
        Node.FadeTo(isCovered ? 0 : 1, FadeTime);
    }

    void OnTap()
    {
        hearts.Play();
        Do(TapMotions[nextTap++ % TapMotions.Length]);
    }
}
