using System.IO.Compression;

namespace Vantorel.Engine;

/// <summary>The file that holds all takes of a sound, as small as it goes without a loss.</summary>
static class SoundFile
{
    /// <summary>Names all sounds, one a line.</summary>
    public const string List = "made/sounds.txt";

    public static string Of(string sound) => $"made/sounds/{sound}.sound";

    public static byte[] Write(int channels, IReadOnlyList<short[]> takes)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(channels);
        foreach (var take in takes)
        {
            var frames = take.Length / channels;
            writer.Write(frames);
            for (var part = 0; part < SoundData.CountParts(frames); part++)
            {
                var packed = Pack(take[SoundData.PartOf(part, frames, channels)], channels);
                writer.Write(packed.Length);
                writer.Write(packed);
            }
        }
        return file.ToArray();
    }

    /// <summary>Reads one take, or its beginning if it is long: the file is opened again for each part.</summary>
    public static SoundData Read(Func<Stream> open, int take)
    {
        using var file = open();
        using var reader = new BinaryReader(file);
        var channels = reader.ReadInt32();
        while (true)
        {
            var frames = reader.ReadInt32();
            var places = new long[SoundData.CountParts(frames)];
            for (var i = 0; i < places.Length; i++)
            {
                var size = reader.ReadInt32();
                places[i] = file.Position;
                file.Position += size;
            }
            if (take-- == 0)
                return new SoundData(frames, channels, part => ReadPart(open, places[part], SoundData.PartOf(part, frames, channels), channels));
        }
    }

    static short[] ReadPart(Func<Stream> open, long place, Range samples, int channels)
    {
        using var file = open();
        file.Position = place;
        return Unpack(file, samples.End.Value - samples.Start.Value, channels);
    }

    // Sound moves on nearly as it moved before: what is left of it when that is taken off are small numbers, whose upper halves are mostly 0.
    static byte[] Pack(short[] sound, int channels)
    {
        var halves = new byte[sound.Length * 2];
        for (var i = 0; i < sound.Length; i++)
        {
            var rest = (short)(sound[i] - Expected(sound, i, channels));
            var folded = rest << 1 ^ rest >> 15;
            (halves[i], halves[sound.Length + i]) = ((byte)(folded >> 8), (byte)folded);
        }
        var packed = new byte[BrotliEncoder.GetMaxCompressedLength(halves.Length)];
        return BrotliEncoder.TryCompress(halves, packed, out var size, quality: 6, window: 22) ? packed[..size]
            : throw new InvalidDataException("A sound cannot be packed");
    }

    // Piece by piece: music is read while a battle runs.
    static short[] Unpack(Stream packed, int length, int channels)
    {
        const int Piece = 16 * 1024;
        using var halves = new BrotliStream(packed, CompressionMode.Decompress, leaveOpen: true);
        Span<byte> piece = stackalloc byte[Piece];
        var sound = new short[length];
        foreach (var isUpper in (ReadOnlySpan<bool>)[true, false])
            for (var first = 0; first < length; first += Piece)
            {
                var count = Math.Min(Piece, length - first);
                halves.ReadExactly(piece[..count]);
                for (var i = first; i < first + count; i++)
                {
                    var folded = sound[i] << 8 | piece[i - first];
                    sound[i] = (short)(isUpper ? folded : (folded >> 1 ^ -(folded & 1)) + Expected(sound, i, channels));
                }
            }
        return sound;
    }

    static int Expected(short[] sound, int i, int channels) =>
        (i < channels ? 0 : 3 * sound[i - channels]) - (i < 2 * channels ? 0 : 3 * sound[i - 2 * channels]) + (i < 3 * channels ? 0 : sound[i - 3 * channels]);
}
