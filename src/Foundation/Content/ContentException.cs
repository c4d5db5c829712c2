namespace Vantorel;

/// <summary>Something in a content file is wrong. The message begins with the file and the line.</summary>
public sealed class ContentException(string file, int line, string problem, Exception? inner = null)
    : Exception($"{file}({line}): {problem}", inner)
{
    public string File { get; } = file;
    public int Line { get; } = line;
}
