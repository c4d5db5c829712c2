using System.Globalization;

namespace Vantorel;

/// <summary>One note of a part, in beats from the part's beginning.</summary>
readonly record struct ScoreNote(float Beat, float Beats, float Frequency, float Force);

/// <summary>
/// Reads notes from text: <c>C5 E5:.5 G+C6:2! - A4</c>. An octave, and a length in beats, count on until others are given;
/// + joins notes, - is a rest, ! plays harder, ? softer, | is only there for the eye. Drums are written as
/// <c>X..x xx..</c>: each sign is one step, X harder than x.
/// </summary>
static class Score
{
    const float Plain = 0.75f, Hard = 1, Soft = 0.45f;
    const float DrumFrequency = 440;

    public static (IReadOnlyList<ScoreNote> Notes, float Beats) Read(string text, float step)
    {
        var notes = new List<ScoreNote>();
        var (beat, length, octave) = (0f, step, 4);
        foreach (var word in text.Split([' ', '\n', '\r', '\t', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            if (word.All(c => c is 'x' or 'X' or '.'))
            {
                foreach (var sign in word)
                {
                    if (sign != '.')
                        notes.Add(new(beat, step, DrumFrequency, sign == 'X' ? Hard : Plain));
                    beat += step;
                }
                continue;
            }
            var force = word[^1] switch { '!' => Hard, '?' => Soft, _ => Plain };
            var bare = word.TrimEnd('!', '?');
            var colon = bare.IndexOf(':');
            if (colon >= 0)
            {
                if (!float.TryParse(bare[(colon + 1)..], NumberStyles.Float, CultureInfo.InvariantCulture, out length) || length <= 0)
                    throw new FormatException($"\"{word}\" has no length in beats behind its colon");
                bare = bare[..colon];
            }
            if (bare != "-")
                foreach (var name in bare.Split('+'))
                    notes.Add(new(beat, length, Frequency(name, ref octave, word), force));
            beat += length;
        }
        return (notes, beat);
    }

    /// <summary>The frequency of a name such as A4, C#5 or Eb3. A name without an octave lies in that of the note before it.</summary>
    static float Frequency(string name, ref int octave, string word)
    {
        var steps = name.Length == 0 ? -1 : "C D EF G A B".IndexOf(name[0]);
        if (steps < 0 || name[0] == ' ')
            throw new FormatException($"\"{word}\" is no note; notes are written as C4, F#5 or Bb3");
        var digits = 1;
        for (; digits < name.Length && name[digits] is '#' or 'b'; digits++)
            steps += name[digits] == '#' ? 1 : -1;
        if (digits < name.Length && !int.TryParse(name[digits..], CultureInfo.InvariantCulture, out octave))
            throw new FormatException($"\"{word}\" has no octave behind its note");
        return 440 * MathF.Pow(2, octave - 4 + (steps - 9) / 12f);
    }
}
