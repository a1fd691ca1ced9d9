using System.Numerics;

namespace Hedgerow;

/// <summary>The stage on which puppets play a short story, with its garden and its audience.</summary>
public sealed class PuppetTheatre : Component
{
    /// <summary>The length of a story, and the time for which the audience cheers after it, in seconds.</summary>
    public const float Length = 12, CheerTime = 1.6f;

    public const string Music = "bgm_film";

    /// <summary>The stories. The name is that of the motion and of the node on the stage.</summary>
    static readonly (string Name, string Title)[] Stories = [("Race", "film_race"), ("Bee", "film_bee"), ("Mole", "film_mole")];

    [Node("Img_Garden")] Node Img_Garden = null!;
    [Node("Theatre")] MotionPlayer Theatre = null!;
    [Node("Theatre/Opening")] Node Opening = null!;
    [Node("Theatre/Curtain")] Figure Curtain = null!;
    [Node("Theatre/Curtain_Left")] Node Curtain_Left = null!;
    [Node("Theatre/Curtain_Right")] Node Curtain_Right = null!;
    [Node("Theatre/Txt_Story")] Label Txt_Story = null!;
    [Node("Audience")] Figure Audience = null!;

    /// <summary>Opens the curtain and plays one of the stories, which take turns.</summary>
    /// <param name="turn">How many stories the player has seen before.</param>
    public void Play(int turn)
    {
        Img_Garden.Scale = new Vector2(GameManager.instance.GetBgScale());
        // The game behind the theatre may be paused.
        Util.UseRealTime(Node);
        (string name, string title) = Stories[turn % Stories.Length];
        Txt_Story.SetStr(title);
        Opening.Find(name)!.IsActive = true;
        Theatre.Playback.Happened += Direct;
        Theatre.Play(name);
        Curtain.Play("open", () => SetCurtain(isOpen: true));
        // Delayed, because the game stops all sounds when the film appears.
        Delay(0.1f, static () => GameManager.instance.Audio.PlayAudio(Music, loop: true));
        this.OnDestroyed(static () => GameManager.instance.Audio.StopAudio(Music));
    }

    /// <summary>Closes the curtain, and the audience cheers.</summary>
    public void End()
    {
        Audience.Play("cheer");
        GameManager.instance.Audio.PlayAudio("sfx_film_end");
        SetCurtain(isOpen: false);
        Curtain.Play("close");
    }

    /// <summary>Plays the motion that an event of the story names, such as "Race/Snail_2.sleep", or starts the particles there.</summary>
    void Direct(string what)
    {
        string[] parts = what.Split('.');
        Node who = Opening.Find(parts[0])!;
        if (who.Get<Figure>() is { } puppet) puppet.Play(parts[1]);
        else who.Get<Particles>()!.Play();
    }

    /// <summary>Switches between the moving curtain and the gathered one. The old one only fades out when the new one is opaque:
    /// otherwise the stage would shine through both.</summary>
    void SetCurtain(bool isOpen)
    {
        Node[] moving = [Curtain.Node], gathered = [Curtain_Left, Curtain_Right];
        (Node[] next, Node[] former) = isOpen ? (gathered, moving) : (moving, gathered);
        foreach (Node part in next) part.IsActive = true;
        Delay(Fading.Time, () => Array.ForEach(former, static part => part.IsActive = false));
    }
}
