using System.Globalization;
using System.Numerics;

namespace Hedgerow;

/// <summary>Shows how many frames were drawn in the last second: in green if the game runs smoothly, in red if it is slow.</summary>
public sealed class ShowFPS : Visual
{
    const int Smooth = 51, Slow = 41;

    static int lastFps;

    Label text = null!;
    int frames;
    long since;

    protected override void Created()
    {
        var node = new Node("Txt_Fps", Node);
        Box box = node.AddBox();
        box.AnchorAt(Vector2.Zero);
        box.Pivot = Vector2.Zero;
        box.Size = new Vector2(300, 80);
        box.Offset = new Vector2(50, 40);
        text = node.Add<Label>();
        text.Size = 60;
        text.Align = Vector2.Zero;
        since = Device.Clock.GetTimestamp();
    }

    protected override void Update()
    {
        double seconds = Device.Clock.GetElapsedTime(since).TotalSeconds;
        if (seconds >= 1)
        {
            lastFps = (int)(frames / seconds);
            (frames, since) = (0, Device.Clock.GetTimestamp());
        }
        text.Text = string.Create(CultureInfo.InvariantCulture, $"fps: {lastFps}");
        text.Color = lastFps >= Smooth ? new Color(0, 1, 0) : lastFps < Slow ? new Color(1, 0, 0) : new Color(1, 1, 0);
    }

    /// <summary>Draws nothing, but counts the frames: it is called once for each frame drawn.</summary>
    protected override void Draw(Batch batch) => frames++;
}
