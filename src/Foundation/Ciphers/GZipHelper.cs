using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Vantorel;

/// <summary>Packs requests and files, and unpacks answers. What cannot be unpacked whole gives nothing.</summary>
public static class GZipHelper
{
    const int CompressionLevel = 5;
    const int LargestResult = 128 << 20;
    const int TrailerBytes = 8;

    public static byte[]? Compress(byte[]? data)
    {
        if (data is not { Length: > 0 })
            return null;
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, new ZLibCompressionOptions { CompressionLevel = CompressionLevel }))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <param name="largest">How many bytes may come out.</param>
    public static string? DecompressImmediatelyToString(byte[]? data, int largest = LargestResult) =>
        DecompressImmediatelyToBytes(data, largest) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>The bytes that come out at most. Where more would, nothing does.</summary>
    public static uint SizeOf(byte[]? data) => data is { Length: > TrailerBytes } ? BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(^4)) : 0;

    public static byte[]? DecompressImmediatelyToBytes(byte[]? data, int largest = LargestResult)
    {
        if (data is not { Length: > TrailerBytes } || SizeOf(data) is var size && size > largest)
            return null;
        try
        {
            using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
            var (result, length) = (new byte[Math.Min(size, 1 << 16)], 0);
            while (gzip.Read(result.AsSpan(length)) is > 0 and var read)
            {
                length += read;
                // The size may be a lie, so memory grows only with what really comes out.
                if (length == result.Length && length < size)
                    Array.Resize(ref result, (int)Math.Min(size, 4L * length));
            }
            return length == size && gzip.ReadByte() < 0 ? result : null;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
