/*
 * Checks when and on which thread JsonHelper hands over its results, and what arrives if the JSON
 * is null, incomplete or damaged. Bed serves as the record; its default of 3 shows whether a field
 * was really read.
 */
namespace Hedgerow.Tests;

public sealed class JsonTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_callback_receives_the_text_as_it_was_at_the_time_of_the_call()
    {
        string? text = null;
        var bed = new Bed { Size = 1 };
        JsonHelper.SerializeObjectWithCallback(bed, written => text = written);
        bed.Size = 2;
        // The text arrives with the next frame, yet holds the size 1 from the moment of the call
        // and not the later 2.
        Assert.Null(text);
        game.Run();
        Assert.Equal("""{"Size":1}""", text);

        // For null there is nothing to write, so the empty text arrives within the call, without a
        // frame.
        JsonHelper.SerializeObjectWithCallback(null, written => text = written);
        Assert.Equal("", text);
    }

    [Fact]
    public void A_record_read_in_the_background_arrives_on_the_main_thread()
    {
        (int Size, int Thread)? read = null;
        JsonHelper.DeserializeObjectWithCallback<Bed>("""{"Size":7}""", bed => read = (bed!.Size, Environment.CurrentManagedThreadId));
        game.RunUntil(() => read is not null);
        // The test's own thread runs the frames, so it is the game's main thread.
        Assert.Equal((7, Environment.CurrentManagedThreadId), read);
    }

    /// <summary>
    /// A null in the JSON leaves the default of 3. JSON that breaks off gives no record, so the
    /// callback receives null and one error is logged.
    /// </summary>
    [Theory]
    [InlineData("""{"Size":7}""", 7)]
    [InlineData("""{"Size":null}""", 3)]
    [InlineData("""{"Size":""", null)]
    public void A_routine_reads_bytes_and_ends_even_if_they_are_damaged(string json, int? expected)
    {
        // No row expects 0, so the test fails if the callback is never called.
        int? size = 0;
        // A routine needs a component to run on; which one doesn't matter here.
        Routine reading = new Node("Reader").Add<HitArea>().Run(JsonHelper.DeserializeObjectAsync<Bed>(Util.GetBytes(json)!, bed => size = bed?.Size));
        game.RunUntil(() => reading.IsDone);
        Assert.Equal(expected, size);
        Assert.Equal(expected is null ? 1 : 0, game.Errors.Count);
    }

    sealed class Bed
    {
        public int Size = 3;
    }
}
