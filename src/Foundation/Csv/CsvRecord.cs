namespace Vantorel;

/// <summary>One line of a table: column names to fields. Columns that the line does not reach are missing.</summary>
public sealed class CsvRecord : Dictionary<string, string>
{
    public CsvRecord(IReadOnlyList<string> fields, IReadOnlyList<string> columns)
    {
        for (var i = 0; i < Math.Min(fields.Count, columns.Count); i++)
            this[columns[i]] = fields[i];
    }
}
