namespace Hedgerow;

/// <summary>The hedgehog that waits at home: it breathes, finds something to do now and then, and is glad of every tap.</summary>
public sealed class HomeHedgehog : Component
{
    const float ShortestPause = 3.5f, LongestPause = 8;

    static readonly string[] Pastimes = ["look", "wave", "stretch", "look", "hop"];
    static readonly string[] Answers = ["giggle", "hop", "twirl"];

    float pause;
    int pastime, answer;

    [Node("Figure")] Figure figure = null!;
    [Node("Fx_Hearts")] Particles hearts = null!;

    public void Greet() => Do("wave");

    /// <summary>Lets it be glad about a new level.</summary>
    public void Cheer() => Do("hop");

    protected override void Started()
    {
        Node.Get<MyButton>()!.Clicked += Answer;
        Do("look");
    }

    protected override void Update()
    {
        if ((pause -= Node.World.Delta) <= 0) Do(Pastimes[pastime++ % Pastimes.Length]);
    }

    void Answer()
    {
        hearts.Play();
        Do(Answers[answer++ % Answers.Length]);
    }

    /// <summary>Does one thing and goes on breathing.</summary>
    void Do(string motion)
    {
        pause = ShortestPause + (LongestPause - ShortestPause) * Util.Random.NextSingle();
        figure.Play(motion, () => figure.Play("breathe"));
    }
}
