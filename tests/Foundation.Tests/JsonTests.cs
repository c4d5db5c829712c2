/*
 * Checks the JSON reader and writer: which types numbers become, how deep text may nest, how
 * classes travel and how faults are told. Without a type, text is read into JsonMap, lists and
 * plain values. With one, it fills an object such as Record, whose members cover the kinds of type
 * that can go wrong. Parse throws a JsonException, while TryRead hands it to a callback and
 * returns null.
 */
using System.Text.Json;

namespace Vantorel.Tests;

public class JsonTests
{
    /// <summary>
    /// The notation counts, not only the value: 5.0 and 1e2 become doubles. Whole numbers become
    /// int, or long once they pass its range, but 1234567890123456789 becomes a double although a
    /// long could hold it.
    /// </summary>
    [Theory]
    [InlineData("7", 7)]
    [InlineData("-2147483648", int.MinValue)]
    [InlineData("2147483648", 2147483648L)]
    [InlineData("1234567890123456789", 1234567890123456789d)]
    [InlineData("5.0", 5d)]
    [InlineData("1e2", 100d)]
    public void Numbers_keep_the_kind_they_were_written_in(string text, object expected) => Assert.Equal(expected, Json.Parse(text));

    [Fact]
    public void Keys_keep_their_order()
    {
        var map = (JsonMap)Json.Parse("""{"b": 1, "a": [true, null], "c": {}}""")!;
        Assert.Equal(["b", "a", "c"], map.Keys);
    }

    [Fact]
    public void Values_come_back_as_they_were_written()
    {
        const string Text = """{"b":[1,-2.5,1E+100,"é\"\\\n\u0001",true,null,{}],"a":9007199254740992,"c":"9007199254740993"}""";
        Assert.Equal(Text, Json.Write(Json.Parse(Text)));
        // NaN has no JSON form and turns into null. A long this large is written as text, an enum
        // by its name, and 0.1f without the digits that widening to double would show.
        Assert.Equal("""[null,"9223372036854775807","Second",0.1]""", Json.Write(new object[] { double.NaN, long.MaxValue, Kind.Second, 0.1f }));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{} 1")]
    [InlineData("{\"a\": }")]
    [InlineData("[\"\\ud800\"]")]
    public void Malformed_text_is_refused(string text) => Assert.ThrowsAny<JsonException>(() => Json.Parse(text));

    [Fact]
    public void Text_is_nested_25_levels_at_most()
    {
        static object Nested(int levels) => levels == 0 ? 1 : new List<object?> { Nested(levels - 1) };
        // Each level adds two brackets around the digit: 25 * 2 + 1 = 51.
        Assert.Equal(51, Json.Write(Nested(25)).Length);
        Assert.Throws<JsonException>(() => Json.Write(Nested(26)));
        // SerializeNoNulls leaves out a value that is too deep, just as it does a null, where
        // Write would throw.
        Assert.Equal("""{"b":1}""", StringUtils.SerializeNoNulls(new JsonMap { ["null"] = null, ["deep"] = Nested(26), ["b"] = 1 }));
    }

    public enum Kind { First, Second }

    public class Record
    {
        public string? text = "kept";
        public long stamp;
        public Kind kind;
        public List<Record>? children;
        public string[]? names;
        public Dictionary<string, int>? counts;
        public OrderedDictionary<string, int>? ordered;
        public object? any;
        public int Property { get; set; }
    }

    [Fact]
    public void Records_travel_as_objects_of_their_public_members()
    {
        var record = new Record { stamp = long.MaxValue, kind = Kind.Second, children = [new Record()], counts = new() { ["a"] = 1 }, Property = 3 };
        var text = Json.Write(record);
        Assert.StartsWith("""{"Property":3,"text":"kept","stamp":"9223372036854775807","kind":"Second","children":[{"Property":0""", text);
        Assert.Equal(text, Json.Write(ObjectCopy.DeepCloneJSON(record)));
        // Unknown keys are skipped, absent members keep their initial value, and an enum may also
        // come as a number.
        var read = Json.Parse<Record>("""{"unknown": 1, "kind": 1, "any": {"x": [1]}}""")!;
        Assert.Equal(("kept", Kind.Second), (read.text, read.kind));
        Assert.IsType<JsonMap>(read.any);
    }

    /// <summary>
    /// An object in place of a list must be refused before its members are looked at: setting
    /// Capacity would reserve two billion places.
    /// </summary>
    [Theory]
    [InlineData("""{"stamp": """)]
    [InlineData("""{"stamp": 1.5}""")]
    [InlineData("""{"stamp": 1e300}""")]
    [InlineData("""{"stamp": "soon"}""")]
    [InlineData("""{"text": 5}""")]
    [InlineData("""{"text": {}}""")]
    [InlineData("""{"text": "\ud800"}""")]
    [InlineData("""{"children": 1}""")]
    [InlineData("""{"children": {"Capacity": 2000000000}}""")]
    [InlineData("""{"names": {"0": "x"}}""")]
    [InlineData("""{"ordered": [1]}""")]
    [InlineData("""{"kind": "Third"}""")]
    public void Whatever_is_wrong_with_a_text_is_told_in_one_way(string text)
    {
        var faults = new List<JsonException>();
        // An exception of another type would escape and fail the test, and Single notices a fault
        // that is swallowed or told twice.
        Assert.Null(Json.TryRead<Record>(text, faults.Add));
        Assert.Single(faults);
    }

    [Fact]
    public void No_text_is_no_fault() => Assert.Null(Json.TryRead<Record>("", static e => throw e));
}
