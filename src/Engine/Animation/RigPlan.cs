namespace Vantorel.Engine;

/// <summary>
/// The parts and values that a set of clips moves, and where each of them lies in a list of numbers. Made once for all
/// objects that play these clips.
/// </summary>
sealed class RigPlan
{
    /// <summary>Numbers a part takes up: one for each <see cref="PartValue"/> before <see cref="PartValue.Field"/>.</summary>
    public const int PartSize = (int)PartValue.Field;

    readonly List<string> parts = [];
    readonly List<int> used = [];
    readonly List<(string Part, string Field)> fields = [];
    readonly Dictionary<Clip, Move[]> moves = [];

    public RigPlan(IEnumerable<Clip> clips)
    {
        var all = clips.Distinct().ToArray();
        foreach (var track in all.SelectMany(c => c.Tracks))
        {
            if (track.Value == PartValue.Field)
            {
                if (!fields.Contains((track.Part, track.Field)))
                    fields.Add((track.Part, track.Field));
                continue;
            }
            var part = parts.IndexOf(track.Part);
            if (part < 0)
            {
                part = parts.Count;
                parts.Add(track.Part);
                used.Add(0);
            }
            used[part] |= 1 << (int)track.Value;
        }
        foreach (var clip in all)
            moves[clip] = [.. clip.Tracks.Select(t => new Move(IndexOf(t), t.Curve, t.Relative))];
    }

    public IReadOnlyList<string> Parts => parts;

    /// <summary>For each part, a bit for each value that some clip moves.</summary>
    public IReadOnlyList<int> Used => used;

    public IReadOnlyList<(string Part, string Field)> Fields => fields;

    public int Size => parts.Count * PartSize + fields.Count;

    /// <summary>Writes a moment of a clip over the authored values.</summary>
    public void Sample(Clip clip, float time, ReadOnlySpan<float> authored, Span<float> into)
    {
        authored.CopyTo(into);
        foreach (ref readonly var move in moves[clip].AsSpan())
        {
            var value = move.Curve.At(time);
            into[move.Index] = move.Relative ? into[move.Index] + value : value;
        }
    }

    /// <summary>Puts what a clip moves in the place of what others do with it.</summary>
    public void Override(Clip clip, ReadOnlySpan<float> pose, Span<float> values, float weight)
    {
        foreach (ref readonly var move in moves[clip].AsSpan())
            values[move.Index] = float.Lerp(values[move.Index], pose[move.Index], weight);
    }

    int IndexOf(ClipTrack track) => track.Value == PartValue.Field
        ? parts.Count * PartSize + fields.IndexOf((track.Part, track.Field))
        : parts.IndexOf(track.Part) * PartSize + (int)track.Value;

    readonly record struct Move(int Index, Curve Curve, bool Relative);
}
