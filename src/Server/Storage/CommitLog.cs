using System.Buffers.Binary;

namespace Vantorel;

/// <summary>Reads the log of commits beside the store's file, to find what SQLite passes over in silence.</summary>
static class CommitLog
{
    const int HeaderSize = 32, FrameHeaderSize = 24, Magic = 0x377f0682;

    /// <summary>
    /// Whether a damaged place in the log cuts off commits behind it, which SQLite takes for never made. A last one that is only half there was never
    /// finished, and is no damage.
    /// </summary>
    public static bool IsCut(string file)
    {
        if (!File.Exists(file))
            return false;
        using var log = File.OpenRead(file);
        var header = new byte[HeaderSize];
        if (log.ReadAtLeast(header, HeaderSize, throwOnEndOfStream: false) < HeaderSize)
            return false;
        var magic = BinaryPrimitives.ReadInt32BigEndian(header);
        var sum = new Sum(IsBigEndian: (magic & 1) == 1, 0, 0).With(header.AsSpan(0, 24));
        var pageSize = BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(8));
        if ((magic & ~1) != Magic || !sum.Is(header.AsSpan(24)) || pageSize is < 512 or > 65536)
            return log.Length > HeaderSize;
        var salt = header.AsSpan(16, 8);
        var frame = new byte[FrameHeaderSize + pageSize];
        var isWhole = true;
        while (log.ReadAtLeast(frame, frame.Length, throwOnEndOfStream: false) == frame.Length)
        {
            var isOfThisLog = frame.AsSpan(8, 8).SequenceEqual(salt);
            if (!isWhole && isOfThisLog)
                return true;
            sum = sum.With(frame.AsSpan(0, 8)).With(frame.AsSpan(FrameHeaderSize));
            isWhole = isWhole && isOfThisLog && sum.Is(frame.AsSpan(16));
        }
        return false;
    }

    /// <summary>The running sum that each frame of the log continues.</summary>
    readonly record struct Sum(bool IsBigEndian, uint First, uint Second)
    {
        public Sum With(ReadOnlySpan<byte> bytes)
        {
            var (first, second) = (First, Second);
            for (; bytes.Length >= 8; bytes = bytes[8..])
            {
                first += Word(bytes) + second;
                second += Word(bytes[4..]) + first;
            }
            return this with { First = first, Second = second };
        }

        public bool Is(ReadOnlySpan<byte> written) =>
            (First, Second) == (BinaryPrimitives.ReadUInt32BigEndian(written), BinaryPrimitives.ReadUInt32BigEndian(written[4..]));

        uint Word(ReadOnlySpan<byte> bytes) =>
            IsBigEndian ? BinaryPrimitives.ReadUInt32BigEndian(bytes) : BinaryPrimitives.ReadUInt32LittleEndian(bytes);
    }
}
