namespace Vantorel;

[Given]
public static class StreamUtils
{
    /// <summary>Everything from where the reader stands to the end.</summary>
    public static byte[] ReadAllBytes(BinaryReader reader)
    {
        using var all = new MemoryStream();
        reader.BaseStream.CopyTo(all);
        return all.ToArray();
    }
}
