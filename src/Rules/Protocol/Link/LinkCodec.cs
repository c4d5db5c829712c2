/*
 * Turns a LinkMessage into bytes and back: a byte for the kind, a byte of flags, the name, then
 * one map of tagged values. Pack walks the values recursively through Write. Unpack goes through a
 * Reader, which eats the bytes from the front and checks tags, lengths, depth and the number of
 * values on the way. Write and Reader.Value mirror each other, so a change to the layout has to be
 * made in both, and at both ends of a link.
 */
using System.Buffers.Binary;
using System.Text;

namespace Vantorel;

/// <summary>Packs messages into bytes. Whatever is not exactly such a message is refused with an <see cref="InvalidDataException"/>.</summary>
public static class LinkCodec
{
    /// <summary>The largest message that either end accepts: a whole world with much to spare.</summary>
    public const int LargestMessage = 8 << 20;

    /// <summary>
    /// The message's own map lies at depth 0, so depth 16 is still read and 17 is refused. This
    /// bounds the recursion of the Reader, which could otherwise exhaust the stack.
    /// </summary>
    const int DeepestValue = 16;

    /// <summary>An empty map takes two bytes on the way and a hundred times as many in memory. The longest battle has not half so many values.</summary>
    public const int MostValues = 1 << 16;

    /// <summary>The same for what a client says: all that is long travels as bytes.</summary>
    public const int MostValuesOfClient = 1 << 12;

    /// <summary>
    /// The flags byte is either 0 or 1, and Unpack refuses larger ones. A second flag needs that
    /// check changed too.
    /// </summary>
    const byte FastFlag = 1;

    /// <summary>
    /// Strict in both directions: broken bytes raise the exception that Reader.Text catches, and a
    /// string with half a surrogate pair fails in Pack instead of being altered silently.
    /// </summary>
    static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    /// <summary>
    /// These numbers travel, from Null as 0 to Map as 9. Reordering them or inserting one in the
    /// middle would make the ends misread each other.
    /// </summary>
    enum Tag : byte { Null, False, True, Int, Long, Double, Text, Bytes, List, Map }

    /// <param name="before">How many bytes are left free at the beginning.</param>
    public static byte[] Pack(LinkMessage message, int before = 0)
    {
        // What is long is mostly bytes, and would be copied again and again while the stream grows.
        using var bytes = new MemoryStream(before + 256 + message.Values.Values.Sum(value => (value as byte[])?.Length ?? 0));
        // Writing beyond the end fills the gap with zeros. With before = 4 the kind stands at
        // index 4, and the caller may fill the first four bytes. Unpack expects the bytes without
        // this gap.
        bytes.Position = before;
        using var writer = new BinaryWriter(bytes, Utf8);
        writer.Write((byte)message.Kind);
        writer.Write(message.Fast ? FastFlag : (byte)0);
        writer.Write(message.Name);
        Write(writer, message.Values);
        return bytes.ToArray();
    }

    public static LinkMessage Unpack(byte[] bytes, int mostValues = MostValues)
    {
        var reader = new Reader(bytes, mostValues);
        var kind = (LinkKind)reader.Byte();
        // The cast accepts every byte, so the kind must be checked separately.
        if (!Enum.IsDefined(kind))
            throw new InvalidDataException($"There is no message of kind {(byte)kind}.");
        var flags = reader.Byte();
        if (flags > FastFlag)
            throw new InvalidDataException($"Unknown flags {flags}.");
        var name = reader.Text();
        var values = reader.Value(0) as JsonMap ?? throw new InvalidDataException("A message's values are a map.");
        return reader.AtEnd ? new(kind, name, values) { Fast = flags == FastFlag, Size = bytes.Length } : throw new InvalidDataException("Something follows the message.");
    }

    /// <summary>
    /// Takes just the types that Reader.Value gives back. The match is exact: a float or a
    /// List&lt;string&gt; ends in the ArgumentException, so callers must convert such values first.
    /// </summary>
    static void Write(BinaryWriter writer, object? value)
    {
        switch (value)
        {
            case null:
                writer.Write((byte)Tag.Null);
                break;
            case bool truth:
                writer.Write((byte)(truth ? Tag.True : Tag.False));
                break;
            case int number:
                writer.Write((byte)Tag.Int);
                writer.Write(number);
                break;
            case long number:
                writer.Write((byte)Tag.Long);
                writer.Write(number);
                break;
            case double number:
                writer.Write((byte)Tag.Double);
                writer.Write(number);
                break;
            case string text:
                writer.Write((byte)Tag.Text);
                writer.Write(text);
                break;
            case byte[] bytes:
                writer.Write((byte)Tag.Bytes);
                writer.Write7BitEncodedInt(bytes.Length);
                writer.Write(bytes);
                break;
            case List<object?> list:
                writer.Write((byte)Tag.List);
                writer.Write7BitEncodedInt(list.Count);
                foreach (var item in list)
                    Write(writer, item);
                break;
            case JsonMap map:
                writer.Write((byte)Tag.Map);
                writer.Write7BitEncodedInt(map.Count);
                foreach (var (key, item) in map)
                {
                    writer.Write(key);
                    Write(writer, item);
                }
                break;
            default:
                throw new ArgumentException($"No message can carry a {value.GetType().Name}.", nameof(value));
        }
    }

    /// <summary>Reads values from bytes that nobody vouches for: no length is believed that the rest of the bytes cannot hold.</summary>
    ref struct Reader(ReadOnlySpan<byte> bytes, int mostValues)
    {
        ReadOnlySpan<byte> rest = bytes;
        /// <summary>
        /// Counts over the whole message, not per list or map. Lists and maps count as values
        /// themselves, keys do not.
        /// </summary>
        int values;

        public readonly bool AtEnd => rest.IsEmpty;

        public byte Byte() => Take(1)[0];

        public string Text()
        {
            try
            {
                // The length is in bytes, not characters, in the form that BinaryWriter puts
                // before a string.
                return Utf8.GetString(Take(Length()));
            }
            catch (DecoderFallbackException e)
            {
                throw new InvalidDataException("A text is no UTF-8.", e);
            }
        }

        public object? Value(int depth)
        {
            // Checked before the value is read, so nothing is built for the one that exceeds the
            // limit.
            if (depth > DeepestValue || ++values > mostValues)
                throw new InvalidDataException("The values are too many, or lie too deep in each other.");
            return (Tag)Byte() switch
            {
                Tag.Null => null,
                Tag.False => false,
                Tag.True => true,
                Tag.Int => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int))),
                Tag.Long => BinaryPrimitives.ReadInt64LittleEndian(Take(sizeof(long))),
                Tag.Double => BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double))),
                Tag.Text => Text(),
                Tag.Bytes => Take(Length()).ToArray(),
                Tag.List => List(depth + 1),
                Tag.Map => Map(depth + 1),
                _ => throw new InvalidDataException("Unknown type of value."),
            };
        }

        List<object?> List(int depth)
        {
            // The list grows as items arrive instead of reserving room for the announced count,
            // which is only a claim until they are read.
            var list = new List<object?>();
            for (var left = Length(); left > 0; left--)
                list.Add(Value(depth));
            return list;
        }

        JsonMap Map(int depth)
        {
            var map = new JsonMap();
            for (var left = Length(); left > 0; left--)
            {
                var key = Text();
                // Assigning by key would let the later value replace the earlier one unnoticed.
                if (!map.TryAdd(key, Value(depth)))
                    throw new InvalidDataException("A key stands twice.");
            }
            return map;
        }

        /// <summary>
        /// Reads seven bits per byte, the lowest first; a byte of 0x80 or more announces another.
        /// The bytes AC 02 give 0x2C + (2 &lt;&lt; 7) = 300.
        /// </summary>
        int Length()
        {
            var length = 0;
            for (var shift = 0; shift < 32; shift += 7)
            {
                var part = Byte();
                length |= (part & 0x7f) << shift;
                // The fifth byte can reach the sign bit, hence the test for negative numbers.
                // Comparing with the remaining bytes suits counts too, since an item takes at
                // least one byte.
                if (part < 0x80 && length >= 0 && length <= rest.Length)
                    return length;
                if (part < 0x80)
                    break;
            }
            throw new InvalidDataException("A length is larger than the message.");
        }

        /// <summary>
        /// Returns a view and not a copy, which is why Value copies byte arrays before they leave
        /// the Reader. The count is never negative, as it comes from Length or a fixed size.
        /// </summary>
        ReadOnlySpan<byte> Take(int count)
        {
            if (count > rest.Length)
                throw new InvalidDataException("The message ends too early.");
            var taken = rest[..count];
            rest = rest[count..];
            return taken;
        }
    }
}
