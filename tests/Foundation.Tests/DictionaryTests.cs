/*
 * Checks how JSON maps are merged, flattened, read and indented, often by writing the result back
 * to text, so that key order counts too. DeepMerge changes its target in place and only adds what
 * the target lacks.
 */
namespace Vantorel.Tests;

public class DictionaryTests
{
    static JsonMap Map(string json) => Json.ParseMap(json);

    [Fact]
    public void What_was_merged_first_stays()
    {
        var target = Map("""{"a": 1, "b": {"x": 1}, "list": [1], "null": null}""");
        var source = Map("""{"a": 2, "b": {"x": 2, "y": 3}, "list": {"z": 1}, "null": 5, "c": [7]}""");
        // Two maps under one key are merged in turn. In any other clash the target wins, and its
        // null counts as present, so the 5 is not taken.
        DictionaryUtils.DeepMerge(target, source);
        Assert.Equal("""{"a":1,"b":{"x":1,"y":3},"list":[1],"null":null,"c":[7]}""", Json.Write(target));
        // The list is shared and not copied: a change through one map shows in the other.
        Assert.Same(source["c"], target["c"]);
    }

    [Fact]
    public void A_typed_map_becomes_an_object_when_it_is_merged()
    {
        var target = new JsonMap { ["m"] = new Dictionary<string, int> { ["a"] = 1 } };
        // A Dictionary of ints cannot hold "x", so the merge has to put a map of objects in its
        // place.
        DictionaryUtils.DeepMerge(target, Map("""{"m": {"a": 2, "b": "x"}}"""));
        Assert.Equal("""{"m":{"a":1,"b":"x"}}""", Json.Write(target));
        Assert.Null(DictionaryUtils.ToDictionaryStringObject(new Dictionary<int, int>()));
        Assert.Equal([1, 2], (int[])DictionaryUtils.ToDictionaryStringObject(new Dictionary<string, int[]> { ["l"] = [1, 2] })!["l"]!);
    }

    [Fact]
    public void Members_become_texts_without_the_null_ones()
    {
        Assert.Equal([new("b", "True"), new("c", "1.5")], DictionaryUtils.ParseToDictionaryStringString("""{"a": null, "b": true, "c": 1.5}""")!);
        Assert.All(new[] { "[1]", "{", "", "null", null }, text => Assert.Null(DictionaryUtils.ParseToDictionaryStringString(text)));
    }

    [Fact]
    public void A_read_never_converts()
    {
        var map = Map("""{"n": 5, "f": 5.0, "null": null}""");
        Assert.Equal((5, 7), (map.Get("n", 0), map.Get("missing", 7)));
        Assert.Null(map.Get("null", "text"));
        // 5.0 is kept as a double, and Get refuses to make an int of it. Number takes both forms.
        Assert.Throws<System.Text.Json.JsonException>(() => map.Get("f", 0));
        Assert.Equal((5.0, 5.0), (map.Number("n", 0), map.Number("f", 0)));
    }

    [Fact]
    public void Json_is_indented_for_people()
    {
        Assert.Equal("{\n\t\"a\": {\n\t\t\"b\": 1\n\t\t}\n}", StringUtils.FormatJson("""{"a":{"b":1}}"""));
        Assert.Equal("{\n\t\n}", StringUtils.FormatJson("{}"));
    }
}
