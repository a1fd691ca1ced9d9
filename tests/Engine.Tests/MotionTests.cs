/*
 * Plays motions and particle effects that are parsed from short texts, and checks poses, events
 * and error messages. MotionReader.Read fills reader.Sets, from which a test gives its player a
 * set before it calls Play; EffectReader.Read fills a dictionary that the test passes in. Run
 * advances the world by steps of 1/60 second, so that durations in the texts become step counts,
 * such as 30 for 0.5.
 */
using System.Numerics;

namespace Engine.Tests;

public class MotionTests
{
    readonly World world = new(new HeadlessBackend());
    readonly MotionReader reader = new();

    [Fact]
    public void A_motion_moves_its_parts_and_reports_its_events_and_end()
    {
        // The preset rises by 10 in one second. Played for 0.5 by 2, it rises by 20 in 30 steps.
        reader.Read("""
            set presets
            motion lift
              y 0:0 1:10 linear
            set page
            motion in 0.5
              play lift on Frame for 0.5 by 2
              event opened 0.25
            """, "a.motions");
        var page = new Node("page");
        var frame = new Node("Frame", page) { Position = new Vector2(5, 5) };
        MotionPlayer player = page.Add<MotionPlayer>();
        player.Set = reader.Sets["page"];
        var log = new List<string>();
        player.Playback.Happened += log.Add;
        player.Play("in", () => log.Add("end"));
        // 16 steps are 0.267 seconds, just past the event at 0.25.
        Run(16);
        Assert.Equal(["opened"], log);
        // The motion is added to the node's own position of 5 and doesn't replace it.
        Assert.Equal(5 + 20 * 16 / 30f, frame.WorldPosition.Y, 2);
        // 36 steps in total exceed the 30 of the motion, so its end is reported too.
        Run(20);
        Assert.Equal(["opened", "end"], log);
        player.Reset();
        Assert.Equal(new Vector2(5, 5), frame.WorldPosition);
    }

    [Fact]
    public void Only_the_latest_motion_reports_its_end()
    {
        reader.Read("set page\nmotion a 0.1\nmotion b 0.1\nmotion c 0.1 loop", "a.motions");
        MotionPlayer player = new Node("page").Add<MotionPlayer>();
        player.Set = reader.Sets["page"];
        var log = new List<string>();
        player.Play("a", () => log.Add("a"));
        // This replaces the first motion before any step, so the callback of "a" is dropped
        // without a call.
        player.Play("b", () => log.Add("b"));
        Run(20);
        player.Play("c", () => log.Add("c"));
        // A loop has no end to report, however long it runs.
        Run(20);
        Assert.Equal(["b"], log);
    }

    [Fact]
    public void A_motion_blends_from_the_current_pose()
    {
        reader.Read("set page\nmotion turn 1\n  rotation 0:350\nmotion lift 1\n  Frame y 0:10", "a.motions");
        var page = new Node("page");
        var frame = new Node("Frame", page);
        MotionPlayer player = page.Add<MotionPlayer>();
        (player.Set, player.Playback.Mix) = (reader.Sets["page"], 0.2f);
        player.Play("turn");
        // The first motion applies its first key within Play, without a step or a blend.
        Assert.Equal(350, page.Pose!.Rotation);
        Run(1);
        player.Play("lift");
        Assert.Equal((-10, 0), (page.Pose.Rotation, frame.Pose!.Position.Y));
        // The mix of 0.2 seconds lasts 12 steps, so 6 are half of it. The new motion has no
        // rotation, which therefore returns to 0.
        Run(6);
        // Rotates the short way: from -10 to 0, not back from 350.
        Assert.Equal(-5, page.Pose.Rotation, 2);
        Assert.Equal(5, frame.Pose.Position.Y, 2);
        Run(6);
        Assert.Equal((0, 10), (page.Pose.Rotation, frame.Pose.Position.Y));
    }

    [Theory]
    [InlineData("set a\nmotion m\n  x 0:1 0.5:two", "a.motions(3): the value: 'two' is not a number")]
    [InlineData("set a\nmotion m play nothing", "a.motions(2): there is no preset 'nothing'")]
    [InlineData("motion m 1", "a.motions(1): a motion must be below a set or figure line")]
    public void Errors_name_their_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<ContentException>(() => reader.Read(text, "a.motions")).Message);

    [Fact]
    public void A_burst_ends_by_itself()
    {
        var effects = new Dictionary<string, Effect>();
        EffectReader.Read("effect pop\nemit dot\n  count 5\n  life 0.2..0.3\n  speed 1..2", "a.fx", effects);
        Particles particles = new Node("burst").Add<Particles>();
        particles.Effect = effects["pop"];
        bool ended = false;
        particles.Play(() => ended = true);
        // The particles live for 12 to 18 steps: after 6 they are all there, after 26 none is
        // left.
        Run(6);
        Assert.True(particles.IsAlive && !ended);
        Run(20);
        Assert.True(!particles.IsAlive && ended);
    }

    [Fact]
    public void Emitters_can_start_from_a_preset()
    {
        var effects = new Dictionary<string, Effect>();
        EffectReader.Read("preset crumbs\n  count 5 speed 1..2\n  color #ff0000\neffect pop\nemit dot star like crumbs\n  count 7 size 0.5", "a.fx", effects);
        Emitter emitter = Assert.Single(effects["pop"].Emitters);
        // The emitter's own count of 7 beats the preset's 5, while speed and colour are inherited.
        // A single size becomes a range with equal ends, and "dot star" gives two sprites.
        Assert.Equal((7, new RandomRange(1, 2), new RandomRange(0.5f, 0.5f), 2), (emitter.Count, emitter.Speed, emitter.Size, emitter.Sprites.Length));
        Assert.Equal([new Color(1, 0, 0)], emitter.Colors);
    }

    void Run(int steps)
    {
        for (int i = 0; i < steps; i++) world.Step();
    }
}
