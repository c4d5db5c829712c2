namespace Vantorel.Tests;

public class JsonTests
{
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
}
