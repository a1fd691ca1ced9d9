using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class JsonTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_record_comes_back_and_null_members_keep_their_defaults()
    {
        var record = new Garden { Name = "Rose", Beds = { [3] = new Bed { Size = 2 } }, Kind = Kind.Wild };
        string text = JsonHelper.SerializeObject(record);

        Assert.Equal("""{"Name":"Rose","Beds":{"3":{"Size":2}},"Tools":[],"Kind":1,"Count":1}""", text);
        Assert.Equal(2, JsonHelper.DeserializeObject<Garden>(text)!.Beds[3].Size);
        Garden read = JsonHelper.DeserializeObject<Garden>("""{"Name":"null","Tools":null,"Kind":null}""")!;
        Assert.Equal(("null", 0, Kind.Tame), (read.Name, read.Tools.Count, read.Kind));
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("", null)]
    [InlineData("{", "{")]
    [InlineData("""{"token":"secret-of-a-player" """, "token")]
    public void What_can_not_be_read_gives_nothing_and_logs_no_secret(string? text, string? logged)
    {
        Assert.Null(JsonHelper.DeserializeObject<Garden>(text));

        Assert.Equal(logged is null ? 0 : 1, game.Errors.Count);
        Assert.All(game.Errors, line => Assert.Contains("read from " + (logged == "{" ? "{" : "{\"token"), line));
        Assert.DoesNotContain(game.Errors, line => line.Contains("secret"));
    }

    [Theory]
    [InlineData("unknown members stay", """{"Old":1}""", """{"Old":1,"Name":"Rose","Beds":{"1":{"Size":5}},"Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("a null member leaves the old value", """{"Note":"kept"}""", """{"Note":"kept","Name":"Rose","Beds":{"1":{"Size":5}},"Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("maps keep what is in their entries, not lost keys", """{"Beds":{"1":{"Size":9,"Soil":"clay"},"2":{"Size":3}}}""", """{"Beds":{"1":{"Size":5,"Soil":"clay"}},"Name":"Rose","Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("lists are replaced", """{"Tools":["spade","hoe"]}""", """{"Tools":["rake"],"Name":"Rose","Beds":{"1":{"Size":5}},"Kind":0,"Count":1}""")]
    public void A_record_is_written_over_what_is_there(string rule, string old, string expected)
    {
        var record = new Garden { Name = "Rose", Beds = { [1] = new Bed { Size = 5 } }, Tools = { "rake" } };

        JsonNode? merged = JsonHelper.ConvertObjectToJTokenWithOldJToken(record, JsonNode.Parse(old));

        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(expected), merged), $"{rule}: {merged}");
    }

    [Fact]
    public void A_callback_gets_the_text_as_it_was_when_it_was_asked_for()
    {
        string? text = null;
        var bed = new Bed { Size = 1 };
        JsonHelper.SerializeObjectWithCallback(bed, written => text = written);
        bed.Size = 2;
        Assert.Null(text);
        game.Run();
        Assert.Equal("""{"Size":1}""", text);

        JsonHelper.SerializeObjectWithCallback(null, written => text = written);
        Assert.Equal("", text);
    }

    [Fact]
    public void A_record_read_on_a_worker_arrives_on_the_main_thread()
    {
        (int Size, int Thread)? read = null;
        JsonHelper.DeserializeObjectWithCallback<Bed>("""{"Size":7}""", bed => read = (bed!.Size, Environment.CurrentManagedThreadId));
        game.RunUntil(() => read is not null);
        Assert.Equal((7, Environment.CurrentManagedThreadId), read);
    }

    enum Kind { Tame, Wild }

    sealed class Garden
    {
        public string? Name;
        public Dictionary<int, Bed> Beds = [];
        public List<string> Tools = [];
        public string? Note = null;
        public Kind Kind;
        public int Count => 1;
    }

    sealed class Bed
    {
        public int Size;
    }
}
