namespace Vantorel;

/// <summary>The echo of a room: eight lines of different lengths that feed each other.</summary>
sealed class Room
{
    // Lengths without a common factor, or the room would sing.
    static readonly int[] Lengths = [1103, 1321, 1543, 1747, 1951, 2203, 2411, 2707];

    // High tones die away first, in cloth, wood and air.
    const float Softness = 0.35f;

    readonly float[][] lines = [.. Lengths.Select(l => new float[l])];
    readonly float[] soft = new float[Lengths.Length];
    readonly float[] keeps;
    readonly int[] places = new int[Lengths.Length];

    public Room(float seconds) => keeps = [.. Lengths.Select(l => MathF.Exp(Envelope.Thousandth * l / (seconds * SoundUnits.Rate)))];

    /// <summary>What comes back from the walls at the left and the right ear.</summary>
    public (float Left, float Right) Hear(float left, float right)
    {
        Span<float> heard = stackalloc float[Lengths.Length];
        var sum = 0f;
        for (var i = 0; i < heard.Length; i++)
        {
            soft[i] += (lines[i][places[i]] - soft[i]) * (1 - Softness);
            heard[i] = soft[i] * keeps[i];
            sum += heard[i];
        }
        // Each line goes on into all others; a quarter of the sum taken off keeps the loudness.
        sum *= 2f / Lengths.Length;
        for (var i = 0; i < heard.Length; i++)
        {
            lines[i][places[i]] = heard[i] - sum + ((i & 1) == 0 ? left : right);
            places[i] = places[i] + 1 == lines[i].Length ? 0 : places[i] + 1;
        }
        return (heard[0] - heard[2] + heard[4] - heard[6], heard[1] - heard[3] + heard[5] - heard[7]);
    }
}
