namespace Hedgerow;

/// <summary>The hedgehog on a page. It loops the animation of its current mood and sometimes interrupts it to react to something.</summary>
public sealed class Mascot : Component
{
    string mood = "breathe";
    string? reaction;

    [Node("Figure")] Figure figure = null!;

    /// <summary>The animation that loops while the hedgehog isn't reacting to anything.</summary>
    public string Mood
    {
        get => mood;
        set
        {
            if (mood == value) return;
            mood = value;
            if (reaction is null) figure.Play(mood);
        }
    }

    /// <summary>Plays an animation once, then returns to the mood. A nod doesn't interrupt another reaction.</summary>
    public void React(string motion)
    {
        if (reaction is not null && motion == "nod") return;
        reaction = motion;
        figure.Play(motion, Return, loop: false);
    }

    protected override void Started()
    {
        if (reaction is null) figure.Play(mood);
    }

    void Return()
    {
        reaction = null;
        figure.Play(mood);
    }
}
