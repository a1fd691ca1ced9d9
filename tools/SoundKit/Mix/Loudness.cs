namespace SoundKit;

/// <summary>Measures perceived loudness: low frequencies count less and high ones more, as in broadcasting.</summary>
static class Loudness
{
    /// <summary>Energy is summed in steps of 5 ms.</summary>
    const int Step = Instrument.Rate / 200;

    /// <summary>Returns the loudness in decibels of the loudest section of the given length.</summary>
    public static float Measure(Signal signal, float seconds)
    {
        var energy = new double[signal.Length / Step + 1];
        foreach (float[] channel in signal.Channels)
        {
            // Two filters: one boosts everything above 1.7 kHz by 4 dB, the other cuts everything below 40 Hz.
            var shelf = new StateFilter();
            shelf.Tune(1682, 0.7072f);
            var floor = new StateFilter();
            floor.Tune(38, 0.5f);
            for (int i = 0; i < channel.Length; i++)
            {
                shelf.Step(channel[i]);
                floor.Step(shelf.Low + shelf.Band * 1.26f + shelf.High * 1.585f);
                energy[i / Step] += floor.High * floor.High;
            }
        }
        int window = Math.Max(1, (int)(seconds * Instrument.Rate / Step));
        double sum = 0, loudest = 0;
        for (int i = 0; i < energy.Length; i++)
        {
            sum += energy[i] - (i >= window ? energy[i - window] : 0);
            loudest = Math.Max(loudest, sum);
        }
        // A mono file is played through both speakers.
        double channels = signal.Channels.Length == 1 ? 2 : 1;
        return (float)(-0.691 + 10 * Math.Log10(channels * loudest / (window * Step) + 1e-12));
    }

    public static float FromDecibels(float decibels) => MathF.Pow(10, decibels / 20);
}
