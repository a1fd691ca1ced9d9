using System.Globalization;
using System.Numerics;

namespace Hedgerow;

/// <summary>Shows how many frames were drawn in the last second: green when it runs smoothly, red when it does not.</summary>
public sealed class ShowFPS : Visual
{
    const int Smooth = 51, Slow = 41;

    static long lastFps;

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
    }

    protected override void Update()
    {
        long now = Environment.TickCount64;
        if (since == 0) since = now;
        if (now - since >= 1000)
        {
            lastFps = frames * 1000L / (now - since);
            (frames, since) = (0, now);
        }
        text.Text = string.Create(CultureInfo.InvariantCulture, $"fps: {lastFps}");
        text.Color = lastFps >= Smooth ? new Color(0, 1, 0) : lastFps < Slow ? new Color(1, 0, 0) : new Color(1, 1, 0);
    }

    /// <summary>Draws nothing itself: it is asked once in every frame that is shown.</summary>
    protected override void Draw(Batch batch) => frames++;
}
