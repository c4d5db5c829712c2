using System.Globalization;

namespace Vantorel.Engine;

/// <summary>A piece of motion: values over time for the parts below an object, and events along the way.</summary>
public sealed class Clip : Thing
{
    /// <summary>The method that an attack calls in the moment of its blow.</summary>
    public const string OnBlow = nameof(OnBlow);

    public Clip(string name, float length, bool loop, IReadOnlyList<ClipTrack> tracks, IReadOnlyList<ClipEvent> events, Curve? takeOver = null)
    {
        Name = name;
        Length = MathF.Max(length, takeOver?.End ?? 0);
        TakeOver = takeOver;
        Loop = loop;
        Tracks = tracks;
        Events = [.. events.OrderBy(e => e.Time)];
        Blow = Events.FirstOrDefault(e => e.Method == OnBlow).Time;
    }

    public float Length { get; }
    public bool Loop { get; }

    /// <summary>How the clip takes its parts over from wherever they are: 0 leaves them there, 1 is what the clip says. Without it they jump.</summary>
    public Curve? TakeOver { get; }

    public IReadOnlyList<ClipTrack> Tracks { get; }

    /// <summary>In order of time.</summary>
    public IReadOnlyList<ClipEvent> Events { get; }

    /// <summary>When the blow falls, in seconds; 0 for a clip without one.</summary>
    public float Blow { get; }

    internal RigPlan OwnPlan => field ??= new RigPlan([this]);
}

/// <summary>
/// One value of one part over time. The part is "." for the animated object, a path below it, or a name anywhere below;
/// "*leg" means all that are called so, as in a ring of legs.
/// </summary>
/// <param name="Field">With <see cref="PartValue.Field"/>, the component and its field, such as "CanvasGroup.Alpha" or "Image.Color.w".</param>
/// <param name="Relative">Counted from the authored value instead of replacing it.</param>
public sealed record ClipTrack(string Part, PartValue Value, Curve Curve, bool Relative = false, string Field = "");

/// <summary>Calls a public method of the animated object, or of the nearest one above it that has it.</summary>
public readonly record struct ClipEvent(float Time, string Method, object? Argument = null)
{
    /// <param name="call">The name of a method, with a number or a text in brackets if it takes one.</param>
    public static ClipEvent Parse(float time, string call)
    {
        var parts = call.Split('(', 2);
        var argument = parts.Length == 1 ? null : parts[1].TrimEnd(')');
        return new(time, parts[0], float.TryParse(argument, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : argument);
    }
}
