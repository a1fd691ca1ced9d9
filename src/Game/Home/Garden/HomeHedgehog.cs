namespace Hedgerow;

/// <summary>The hedgehog that waits at home: it finds something to do now and then, and is glad of every tap.</summary>
public sealed class HomeHedgehog : Component
{
    const float ShortestPause = 3.5f, LongestPause = 8;
    const float GreetTime = 1.1f;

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
