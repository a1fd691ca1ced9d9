/*
 * Checks how JsonHelper writes records as JSON, reads them back and merges them into existing
 * JSON, above all with unusual or damaged text. xUnit creates a new object of this class for each
 * test case, and the constructor points the shared ProtocolLog at that object's own list. A test
 * can therefore count the lines that its own reading has caused. The small classes at the end
 * provide one kind of member for each rule, such as a map, a list, an enum or a derived type.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class JsonTests
{
    readonly List<string> log = [];

    public JsonTests() => ProtocolLog.Receiver = log.Add;

    [Fact]
    public void A_record_is_restored_and_nulls_keep_defaults_and_lists()
    {
        var record = new Garden { Name = "Rose", Beds = { [3] = new Bed { Size = 2 } }, Kind = Kind.Wild };
        string text = JsonHelper.SerializeObject(record);

        // Note is missing because it is null. The enum is written as its number, the key 3 as
        // text, and Count is included although it has no setter.
        Assert.Equal("""{"Name":"Rose","Beds":{"3":{"Size":2}},"Tools":[],"Kind":1,"Count":1}""", text);
        Assert.Equal(2, JsonHelper.DeserializeObject<Garden>(text)!.Beds[3].Size);
        // The text "null" is an ordinary name, while a real null keeps the default: Beds stays
        // empty and Kind stays Tame. A null in a list is dropped, so only the rake remains.
        Garden read = JsonHelper.DeserializeObject<Garden>("""{"Name":"null","Tools":[null,"rake"],"Beds":null,"Kind":null}""")!;
        Assert.Equal(("null", "rake", 0, Kind.Tame), (read.Name, read.Tools.Single(), read.Beds.Count, read.Kind));
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("", null)]
    [InlineData("{", "{")]
    [InlineData("[3]", "$")]
    [InlineData("""{"token":"secret-of-a-player" """, "token")]
    public void Unreadable_text_returns_nothing_and_logs_no_secret(string? text, string? logged)
    {
        Assert.Null(JsonHelper.DeserializeObject<Garden>(text));

        // Null and empty text log nothing, so the loop below has no line to compare with a null.
        // Other unreadable text logs one line, which may name the place but not the value.
        Assert.Equal(logged is null ? 0 : 1, log.Count);
        Assert.All(log, line => Assert.Contains(logged!, line));
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    [Theory]
    [InlineData("""{"count":3.0,"name":12,"on":1,"big":1.5e9}""")]
    [InlineData("""{"count":"3","name":"12","on":"true","big":"1500000000"}""")]
    [InlineData("""{"count":3e0,"name":"12","on":"1","big":1500000000.00}""")]
    public void Values_are_read_in_every_common_form(string text)
    {
        // Records compare by value, so this covers four conversions at once, such as 1, "true" and
        // "1" to true.
        Assert.Equal(new Reply(3, "12", true, 1_500_000_000), JsonHelper.DeserializeObject<Reply>(text));
        Assert.Empty(log);
    }

    [Theory]
    [InlineData("2026-01-05", "2026-01-05T00:00Z")]
    [InlineData("2026-07-05T18:30", "2026-07-05T18:30Z")]
    [InlineData("2026-07-05T18:30+02:00", "2026-07-05T16:30Z")]
    public void A_date_without_a_time_zone_starts_at_midnight_UTC(string written, string meant)
    {
        string? own = Environment.GetEnvironmentVariable("TZ");
        // In this machine's own time zone, the result might be correct by accident.
        MoveTo("Pacific/Auckland");
        // Auckland is 13 hours ahead of UTC in January and 12 in July. Read as local time, a
        // January midnight would become 11:00 UTC of the day before.
        DateTimeOffset time = JsonHelper.DeserializeObject<DateTimeOffset[]>($"""["{written}"]""")![0];
        // The zone is put back before the assertion, because a failed one throws and would leave
        // the later tests in Auckland.
        MoveTo(own);
        // DateTimeOffset compares moments, not clock faces, so 18:30+02:00 equals 16:30Z.
        Assert.Equal(DateTimeOffset.Parse(meant), time);

        static void MoveTo(string? zone)
        {
            // Null removes the variable, which restores a machine that had no TZ. TimeZoneInfo
            // remembers the local zone, so the change only counts after its cache is cleared.
            Environment.SetEnvironmentVariable("TZ", zone);
            TimeZoneInfo.ClearCachedData();
        }
    }

    [Theory]
    [InlineData("a member", """{"Name":"Rose","Kind":{"a":1},"Beds":{"1":{"Size":4}}}""", "$.Kind")]
    [InlineData("a member of an entry", """{"Name":"Rose","Beds":{"1":{"Size":4},"2":{"Size":"wide"}}}""", "$.Beds.2.Size")]
    [InlineData("a key that is no number", """{"Name":"Rose","Beds":{"one":{"Size":9},"1":{"Size":4}}}""", "$.Beds.one")]
    [InlineData("an item of a list", """{"Name":"Rose","Tools":["rake",{},"hoe"],"Beds":{"1":{"Size":4}}}""", "$.Tools[1]")]
    [InlineData("a number beyond its kind", """{"Name":"Rose","Beds":{"1":{"Size":4},"2":{"Size":3000000000}}}""", "$.Beds.2.Size")]
    public void An_invalid_value_affects_only_itself(string what, string text, string place)
    {
        // An int ends at 2,147,483,647, so 3000000000 is as invalid for Size as a word is.
        Garden? garden = JsonHelper.DeserializeObject<Garden>(text);

        // Bed 1 must be read even where it comes after the invalid value, which shows that reading
        // goes on behind it.
        Assert.True(garden is { Name: "Rose", Kind: Kind.Tame } && garden.Beds[1].Size == 4, what);
        Assert.All(garden.Tools, tool => Assert.True(tool is "rake" or "hoe"));
        // The space makes sure that the path ends here and is not the start of a longer one.
        Assert.StartsWith(place + " ", Assert.Single(log));
    }

    [Theory]
    [InlineData("null")]
    [InlineData("{}")]
    public async Task A_text_with_very_many_unknown_properties_is_read_quickly(string odd)
    {
        // The null and the invalid list come after 300,000 unknown members. If each member had to
        // pass all the others, that would make 90 billion steps.
        string text = $$"""{"Name":"Rose",{{string.Join(',', Enumerable.Range(0, 300_000).Select(i => $"\"{i}\":{odd}"))}},"Tools":null,"Kind":[]}""";
        // Takes well below a second, unless every property moves or searches all others.
        Assert.Equal("Rose", (await Task.Run(() => JsonHelper.DeserializeObject<Garden>(text)).WaitAsync(TimeSpan.FromSeconds(20)))!.Name);
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(40, false)]
    public void A_text_with_too_many_invalid_values_is_rejected(int odd, bool isRead)
    {
        // Each [] is an invalid value where a tool's name belongs. 10 are within the limit of 20,
        // while 40 exceed it and the whole text gives null.
        string text = $$"""{"Name":"Rose","Tools":[{{string.Join(',', Enumerable.Repeat("[]", odd))}}]}""";
        Assert.Equal(isRead, JsonHelper.DeserializeObject(text, typeof(Garden), maxInvalidValues: 20) is not null);
    }

    [Fact]
    public void Records_are_written_completely_wherever_they_occur()
    {
        // The members are declared as Pot, yet the herb has to be written as well. The writer must
        // therefore go by the type of the object and not by that of the member.
        var shelf = new Shelf { Pots = [new Pot { id = 1 }, new HerbPot { id = 2, herb = "mint" }], First = new HerbPot { id = 3 } };

        Assert.Equal("""{"Pots":[{"id":1},{"herb":"mint","id":2}],"First":{"herb":"","id":3}}""", JsonHelper.SerializeObject(shelf));
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(JsonHelper.SerializeObject(shelf)),
            JsonHelper.ConvertObjectToJTokenWithOldJToken(shelf, new JsonObject())));
        // The text names no type, so for a declared Pot the herb is an unknown member that must
        // not disturb the id.
        Assert.Equal(2, JsonHelper.DeserializeObject<Shelf>(JsonHelper.SerializeObject(shelf))!.Pots[1].id);
    }

    [Theory]
    [InlineData("unknown members stay", """{"Old":1}""", """{"Old":1,"Name":"Rose","Beds":{"1":{"Size":5}},"Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("a null member leaves the old value", """{"Note":"kept"}""",
        """{"Note":"kept","Name":"Rose","Beds":{"1":{"Size":5}},"Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("maps keep what is in their entries, not lost keys", """{"Beds":{"1":{"Size":9,"Soil":"clay"},"2":{"Size":3}}}""",
        """{"Beds":{"1":{"Size":5,"Soil":"clay"}},"Name":"Rose","Tools":["rake"],"Kind":0,"Count":1}""")]
    [InlineData("lists are replaced", """{"Tools":["spade","hoe"]}""", """{"Tools":["rake"],"Name":"Rose","Beds":{"1":{"Size":5}},"Kind":0,"Count":1}""")]
    public void A_record_can_be_read_into_an_existing_one(string rule, string old, string expected)
    {
        var record = new Garden { Name = "Rose", Beds = { [1] = new Bed { Size = 5 } }, Tools = { "rake" } };

        JsonNode? merged = JsonHelper.ConvertObjectToJTokenWithOldJToken(record, JsonNode.Parse(old)!);

        // DeepEquals ignores the order of members in an object, so it doesn't matter whether old
        // or new ones come first.
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(expected), merged), $"{rule}: {merged}");
    }

    enum Kind { Tame, Wild }

    /// <summary>
    /// Beds and Tools start empty rather than null, so a null in the text leaves collections that
    /// can be used.
    /// </summary>
    sealed class Garden
    {
        public string? Name;
        public Dictionary<int, Bed> Beds = [];
        public List<string> Tools = [];
        /// <summary>
        /// Stays null in these tests, to show that a null member is neither written nor replaces an
        /// old value in a merge.
        /// </summary>
        public string? Note = null;
        public Kind Kind;
        public int Count => 1;
    }

    sealed class Bed
    {
        public int Size;
    }

    sealed record Reply(int count, string name, bool on, long big);

    sealed class Shelf
    {
        public List<Pot> Pots = [];
        public Pot? First;
    }

    class Pot
    {
        public int id;
    }

    sealed class HerbPot : Pot
    {
        public string herb = "";
    }
}
