/*
 * Checks how a CSV line is split and how records are keyed by the header.
 */
namespace Vantorel.Tests;

public class CsvTableTests
{
    [Theory]
    [InlineData("a,\"b,c\",d", "a|b,c|d")]
    [InlineData("a,,b", "a||b")]
    [InlineData("ab\"c,d\"e", "abc,de")]
    [InlineData("", "")]
    public void Quotes_keep_commas_together(string line, string fields) =>
        Assert.Equal(fields, string.Join('|', CsvTable.CsvRowToStringArray(line, ',', '"')));

    [Theory]
    [InlineData("\n")]
    [InlineData("\r\n")]
    public void Each_line_is_a_record_on_every_system(string end)
    {
        var table = new CsvTable($"Code,A,B{end}1,2,3,4{end}5,6{end}");
        Assert.Equal(["Code", "A", "B"], table.Columns);
        Assert.Equal("3", table[0]["B"]);
        // A short record lacks the key instead of holding an empty text, while the final line
        // break adds a record with an empty Code.
        Assert.False(table[1].ContainsKey("B"));
        Assert.Equal([new("Code", "")], table[2]);
    }
}
