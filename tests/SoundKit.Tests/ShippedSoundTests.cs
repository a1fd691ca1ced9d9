/*
 * Renders the recipes of the game's real content and measures the signals, to find faults that
 * would otherwise have to be heard. Effects are checked for peak, length, late starts and clicks,
 * impacts for their timing against the rules file, and tunes for a smooth loop. The recipes are
 * read once and shared by the tests, which render them anew.
 */
using System.Globalization;
using System.Reflection;

namespace SoundKit.Tests;

public class ShippedSoundTests
{
    /// <summary>
    /// Seconds over which loudness is measured, and so the precision with which an impact is found.
    /// </summary>
    const float Moment = 0.02f;

    /// <summary>
    /// The build stores the path of the content in the assembly's metadata. Single throws if the
    /// entry is missing or occurs twice.
    /// </summary>
    static readonly string Content = typeof(ShippedSoundTests).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Content").Value!;

    /// <summary>
    /// Must stay below Content, because static fields are initialized in the order of their
    /// declaration.
    /// </summary>
    static readonly List<IRecipe> Recipes = SoundBuilder.Read(Content);

    [Fact]
    public void Every_effect_starts_at_once_stays_below_the_ceiling_and_ends()
    {
        // Each recipe yields a text, empty if all is well, so that one run reports all faulty
        // effects. Of several faults in one effect, only the first is told.
        IEnumerable<string> faults = Recipes.OfType<SoundRecipe>().AsParallel().Select(recipe =>
        {
            Signal signal = recipe.Play();
            // The first twentieth of a second, in which an effect must reach at least a hundredth
            // of its peak.
            float[] start = signal.Channels[0][..(Instrument.Rate / 20)];
            // The long background sound of the award page fades in slowly, and the page fades it out.
            bool isBed = recipe.Name == "sfx_ClaimAward_During";
            return signal.Peak() is < 0.05f or > 0.89f ? $"{recipe.Name}: peak {signal.Peak()}"
                : signal.Seconds is < 0.05f || signal.Seconds > (isBed ? 30 : 6) ? $"{recipe.Name}: {signal.Seconds} s"
                : !isBed && start.Max(MathF.Abs) < signal.Peak() * 0.01f ? $"{recipe.Name}: begins with silence"
                : signal.Channels.Any(channel => MathF.Abs(channel[0]) > 0.01f || MathF.Abs(channel[^1]) > 0.01f) ? $"{recipe.Name}: clicks"
                : "";
        });
        Assert.Equal([], faults.Where(fault => fault.Length > 0));
    }

    /// <summary>A sound with a delayed impact must match the delay that the rules define under this name.</summary>
    [Theory]
    [InlineData("sfx_bomb", "Time_BombMatchWait_1")]
    [InlineData("sfx_color+color", "Time_ColorWithColorMatchWait")]
    [InlineData("sfx_Prop_Bomb", "Time_UsePropBombMatchWait")]
    [InlineData("sfx_Prop_Cross", "Time_UsePropCrossMatchWait")]
    [InlineData("sfx_Prop_MultipleMatch", "Time_UsePropRandomMatchWait")]
    public void Impact_sounds_match_the_delay_of_their_effect(string name, string wait)
    {
        string rule = File.ReadLines(Path.Combine(Content, "levels", "MatchThreeConfig.yaml"))
            .Single(line => line.StartsWith($"{wait}:", StringComparison.Ordinal));
        // The number is what follows the first space of the line, with a point as its decimal
        // sign.
        float seen = float.Parse(rule.Split(' ')[1], CultureInfo.InvariantCulture);
        Signal signal = Recipes.OfType<SoundRecipe>().Single(recipe => recipe.Name == name).Play();
        // The sum of the squared samples for each stretch of 20 ms.
        float[] loudness = [.. signal.Channels[0].Chunk((int)(Instrument.Rate * Moment)).Select(moment => moment.Sum(sample => sample * sample))];
        // The impact is the first stretch with more than a quarter of the greatest power. Index
        // 15, for example, means 0.3 seconds. Two stretches of tolerance allow for 0.04 seconds
        // either way.
        float heard = Array.FindIndex(loudness, power => power > loudness.Max() / 4) * Moment;
        Assert.InRange(heard, seen - 2 * Moment, seen + 2 * Moment);
    }

    [Fact]
    public void Music_loops_without_a_jump()
    {
        Assert.All(Recipes.OfType<Tune>().AsParallel().Select(tune => (tune, tune.Play())), played =>
        {
            var (tune, signal) = played;
            // A puppet story ends before its tune repeats.
            Assert.InRange(signal.Seconds, tune.Name == "bgm_film" ? 14 : 60, 180);
            Assert.InRange(signal.Peak(), 0.1f, 0.89f);
            foreach (float[] channel in signal.Channels)
            {
                // When a tune starts, silence comes before its first sample, so a high value there
                // would be a jump.
                Assert.True(MathF.Abs(channel[0]) < 0.03f, $"{tune.Name} clicks when it starts");
                // The bend where the end meets the start must be no sharper than those in the second around it.
                float[] seam = [.. channel[^(Instrument.Rate / 2)..], .. channel[..(Instrument.Rate / 2)]];
                // The second difference is 0 on a straight slope and large at a kink. The entry at
                // index i belongs to sample i + 1 of the seam, because the outermost samples have
                // only one neighbour.
                float[] corners = [.. Enumerable.Range(1, seam.Length - 2).Select(i => MathF.Abs(seam[i - 1] - 2 * seam[i] + seam[i + 1]))];
                // Two corners touch the join. In a seam of 10 samples, 4 and 5 meet, and their
                // corners have the indices 3 and 4.
                int meeting = seam.Length / 2 - 2;
                Assert.True(corners[meeting..(meeting + 2)].Max() <= corners.Where((_, i) => i < meeting || i > meeting + 1).Max(),
                    $"{tune.Name} clicks where it loops");
            }
        });
    }
}
