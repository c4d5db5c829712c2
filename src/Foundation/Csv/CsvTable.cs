using System.Text;

namespace Vantorel;

/// <summary>A table written as text: a line of column names, then one line for each record. Quotes keep commas together; there are no quoted quotes.</summary>
public sealed class CsvTable
{
    const char Separator = ',';
    const char Quote = '"';

    /// <summary>Lines may end as any system ends them. A line break at the very end gives one more, empty record.</summary>
    public CsvTable(string text) : this(text.ReplaceLineEndings("\n").Split('\n')) { }

    public CsvTable(IEnumerable<string> lines)
    {
        foreach (var line in lines)
        {
            var fields = CsvRowToStringArray(line, Separator, Quote);
            if (Columns.Count == 0)
                Columns = fields;
            else
                Records.Add(new CsvRecord(fields, Columns));
        }
    }

    public List<string> Columns { get; set; } = [];
    public List<CsvRecord> Records { get; set; } = [];

    public CsvRecord this[int index] => Records[index];

    public static List<string> CsvRowToStringArray(string row, char fieldSep, char stringSep)
    {
        var fields = new List<string>();
        var field = new StringBuilder();
        var quoted = false;
        foreach (var c in row)
        {
            if (c == fieldSep && !quoted)
            {
                fields.Add(field.ToString());
                field.Clear();
            }
            else if (c == stringSep)
                quoted = !quoted;
            else
                field.Append(c);
        }
        fields.Add(field.ToString());
        return fields;
    }
}
