/*
 * Times three cases of 5,000 rounds on 40 labels in a world without a window: frames with
 * unchanged texts, frames in which one label shows a new number, and a new long text whose height
 * is asked for without a frame. The resting case has to come first, because the others change the
 * labels they share.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>Measures texts on a page: unchanged ones, a running counter, and long ones that are laid out for the first time.</summary>
static class TextBench
{
    const int Labels = 40, Frames = 5000;
    const string Words = "Bees hum over the clover, and <color=#ffcc00>forty</color> snails are late for tea again because nobody told them the time.";

    public static void Run()
    {
        var world = new World(new HeadlessBackend());
        Node canvas = RootCanvas.Create(world).Node;
        var labels = new Label[Labels];
        for (int i = 0; i < Labels; i++)
        {
            var node = new Node("Label", canvas);
            node.AddBox().Size = new Vector2(500, 200);
            labels[i] = node.Add<Label>();
            labels[i].Text = Words;
        }

        Row resting = new("40 static texts, frame", "no allocations"), counter = new("  and a running counter"), layout = new("one long text, changed");
        for (int i = -Frames; i < Frames; i++)
        {
            // The 5,000 rounds below zero only warm up; their times are dropped here.
            if (i == 0) resting.Clear();
            Frame(resting, null);
        }
        // Counts from 1000 to 5999, so the text changes in each frame but keeps four digits.
        for (int i = 0; i < Frames; i++) Frame(counter, (1000 + i).ToString());
        for (int i = 0; i < Frames; i++)
        {
            string text = $"{i} {Words}";
            layout.Begin();
            labels[1].Text = text;
            _ = labels[1].PreferredHeight;
            layout.End();
        }
        foreach (Row row in (Row[])[resting, counter, layout]) row.Print();
        world.Root.Destroy();

        void Frame(Row row, string? number)
        {
            row.Begin();
            if (number is not null) labels[0].Text = number;
            world.Step();
            world.Draw();
            row.End();
        }
    }
}
