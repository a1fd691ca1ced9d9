namespace Hedgerow;

/// <summary>The hedgehog that waits at home: it finds something to do now and then, is glad of every tap, and comes along when a page opens.</summary>
public sealed class HomeHedgehog : Component
{
    const float ShortestPause = 3.5f, LongestPause = 8;
    const float GreetTime = 1.1f;
    const float GoTime = 0.12f, ComeTime = 0.25f;

    static readonly string[] Pastimes = ["wave", "look", "stretch", "look", "hop"];
    static readonly string[] Answers = ["giggle", "dance", "hop"];

    Mascot mascot = null!;
    float pause;
    int pastime, answer;

    [Node("Fx_Hearts")] Particles hearts = null!;

    /// <summary>Does one thing and goes on breathing.</summary>
    public void Do(string motion)
    {
        pause = ShortestPause + (LongestPause - ShortestPause) * Util.Random.NextSingle();
        mascot.React(motion);
    }

    /// <summary>Comes home through the air, and greets the player.</summary>
    public void Land()
    {
        Do("land");
        pause = GreetTime;
    }

    /// <summary>Leaves the garden to the pages that open over it, where it may turn up again, or comes back.</summary>
    public void BeHere(bool isHere) => Node.FadeTo(isHere ? 1 : 0, isHere ? ComeTime : GoTime);

    protected override void Created() => mascot = Node.Get<Mascot>()!;

    protected override void Started() => Node.Get<MyButton>()!.Clicked += Answer;

    protected override void Update()
    {
        if ((pause -= Node.World.Delta) <= 0) Do(Pastimes[pastime++ % Pastimes.Length]);
    }

    void Answer()
    {
        hearts.Play();
        Do(Answers[answer++ % Answers.Length]);
    }
}
