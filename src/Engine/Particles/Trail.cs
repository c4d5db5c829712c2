/*
 * Keeps the places its object has passed, each with an age, and draws a band through them. Step
 * ages the marks of each enabled trail, drops the expired ones from the front and records the
 * present position at the back; Build and Bounds only read that list. Disabling empties it, so a
 * trail enabled again does not stretch from its old place.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The band that a moving object leaves behind.</summary>
public sealed class Trail : Band
{
    const float ShortestStep = 0.1f;

    static readonly List<Trail> Working = [];

    // The oldest first. The last one moves along with the object.
    readonly List<(Vector3 Place, float Age)> marks = [];

    /// <summary>Seconds until a place is forgotten.</summary>
    public float Time { get; set; } = 0.5f;

    /// <summary>Off, it grows no longer; what is there fades.</summary>
    public bool Emitting { get; set; } = true;

    /// <summary>How many points are left.</summary>
    public int Count => marks.Count;

    public override Box Bounds
    {
        get
        {
            Span<Vector3> places = marks.Count <= MostOnStack ? stackalloc Vector3[marks.Count] : new Vector3[marks.Count];
            for (var i = 0; i < places.Length; i++)
                places[i] = marks[i].Place;
            return Around(places);
        }
    }

    public void Clear() => marks.Clear();

    internal static void Step()
    {
        foreach (var trail in Working)
            trail.Advance(Clock.Delta);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Working.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Working.Remove(this);
        Clear();
    }

    protected override void Build(Quads quads, in View view)
    {
        Span<Vector3> places = marks.Count <= MostOnStack ? stackalloc Vector3[marks.Count] : new Vector3[marks.Count];
        Span<float> shares = marks.Count <= MostOnStack ? stackalloc float[marks.Count] : new float[marks.Count];
        // A fresh mark gets 1, an expiring one nearly 0: at age 0.125 of 0.5 seconds it is 0.75.
        for (var i = 0; i < places.Length; i++)
            (places[i], shares[i]) = (marks[i].Place, Math.Clamp(1 - marks[i].Age / MathF.Max(Time, 0.001f), 0, 1));
        Add(quads, view, places, shares);
    }

    void Advance(float seconds)
    {
        for (var i = 0; i < marks.Count; i++)
            marks[i] = marks[i] with { Age = marks[i].Age + seconds };
        var gone = 0;
        // Marks are added or renewed only at the back, with age 0, so the first young one ends the
        // search.
        while (gone < marks.Count && marks[gone].Age >= Time)
            gone++;
        marks.RemoveRange(0, gone);
        if (!Emitting || seconds <= 0 || Time <= 0)
            return;
        var place = Object.Position;
        // Measured from the last mark but one: with marks at 0 and 0.08, a place at 0.09 replaces
        // the second, while 0.12 is added.
        if (marks.Count > 1 && Vector3.DistanceSquared(marks[^2].Place, place) < ShortestStep * ShortestStep)
            marks[^1] = (place, 0);
        else
            marks.Add((place, 0));
    }
}
