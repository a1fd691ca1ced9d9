namespace Hedgerow;

/// <summary>The hedgehog on a page. Its motions carry its mood; now and then it reacts to something.</summary>
public sealed class Mascot : Component
{
    string mood = "breathe";
    string? reaction;

    [Node("Figure")] Figure figure = null!;

    /// <summary>The motion that it plays for as long as nothing happens.</summary>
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

    /// <summary>Plays a motion once, then returns to its mood. A nod does not end a cheer.</summary>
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
