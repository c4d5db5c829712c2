using System.Buffers.Binary;

namespace Vantorel;

/// <summary>A file that only grows: records in the order in which they came, each behind its length. The system has each as soon as it is written.</summary>
sealed class RecordFile(string path) : IDisposable
{
    readonly FileStream stream = new(path, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);

    public string Path => path;

    public void Write(byte[] record)
    {
        var bytes = new byte[sizeof(int) + record.Length];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, record.Length);
        record.CopyTo(bytes, sizeof(int));
        stream.Write(bytes);
    }

    public void Dispose() => stream.Dispose();

    /// <summary>All that is whole: a record that was cut short is the last.</summary>
    public static List<byte[]> Read(string path)
    {
        var records = new List<byte[]>();
        for (var rest = File.ReadAllBytes(path).AsSpan(); rest.Length > sizeof(int);)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(rest);
            if (length <= 0 || length > rest.Length - sizeof(int))
                break;
            records.Add(rest.Slice(sizeof(int), length).ToArray());
            rest = rest[(sizeof(int) + length)..];
        }
        return records;
    }
}
