using System.Buffers.Binary;

namespace Vorrak;

/// <summary>The eight bytes as which a command travels: their version, the card's code, the field's cell in metres, the card's level.</summary>
public static class DeployCommand
{
    const byte Version = 3;
    const int Length = 8;
    const int CellSize = MovingState.METERS_TO_INTS_COEFF;

    public static string Write(int cardCode, int level, Int2 position)
    {
        Span<byte> bytes = stackalloc byte[Length];
        bytes[0] = Version;
        BinaryPrimitives.WriteInt32LittleEndian(bytes[1..], cardCode);
        bytes[5] = (byte)(position.x / CellSize);
        bytes[6] = (byte)(position.y / CellSize);
        bytes[7] = (byte)Math.Clamp(level, 0, byte.MaxValue);
        return Convert.ToBase64String(bytes);
    }

    /// <summary>Reads a command as the server relayed it; on every machine it lands in the middle of its cell.</summary>
    /// <param name="fault">Why it can't be read.</param>
    public static bool TryRead(BattleActionStruct record, out ActionData action, out string fault)
    {
        action = default;
        Span<byte> bytes = stackalloc byte[Length];
        if (record.a == null || !Convert.TryFromBase64String(record.a, bytes, out var length) || length < Length)
        {
            fault = $"Unreadable command: {record.a}";
            return false;
        }
        fault = $"Unsupported version: {bytes[0]}";
        if (bytes[0] != Version)
            return false;
        var position = new Int2(CentreOf(bytes[5]), CentreOf(bytes[6]));
        action = new(BinaryPrimitives.ReadInt32LittleEndian(bytes[1..]), ReadSide(record.s), position, (int)record.t, record.n, bytes[7]);
        return true;
    }

    static int CentreOf(byte cell) => cell * CellSize + CellSize / 2;

    static ActorSide ReadSide(string? side)
    {
        if (side is not ("b" or "r"))
            wzLog.Error(nameof(ActionsManager), "BAD SIDE");
        return side switch { "b" => ActorSide.b, "r" => ActorSide.r, _ => ActorSide.v };
    }
}
