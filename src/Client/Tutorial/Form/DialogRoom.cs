using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What a dialog over a battle should leave in sight, and the place where it hides least of it: the hand that shows where a card goes, and the crews.
/// All places are those of the layout, from the lower left corner of the window.
/// </summary>
sealed class DialogRoom(Vector2 layout)
{
    /// <summary>Between two places that are compared.</summary>
    const float Step = 12;

    /// <summary>Free above for names, stars and clock, and below for the player's cards.</summary>
    const float Above = 122, Below = 200;

    /// <summary>How much of a card and its hand is seen around the middle of the card, to both sides, below and above.</summary>
    const float CardAside = 56, CardBelow = 112, CardAbove = 62;

    /// <summary>A body in metres, to each side and up; and how far along the field he may come while the dialog is read.</summary>
    const float Aside = 1.1f, Tall = 4, Walk = 3;

    /// <summary>So much higher is the arrow that points at our Captain.</summary>
    const float Arrow = 3;

    /// <summary>Of the speaker's place, free at its outer side.</summary>
    const float Free = 28;

    // What it costs to hide a whole body, and what to stand away from the usual place: from one end of the window to the other, and on half the width.
    const float HandCost = 60, HandWayCost = 15, CrewCost = 30, WayCost = 1, RivalCost = 2, FarCost = 2, NarrowCost = 0.4f;

    readonly List<(Vector2 From, Vector2 To, float Cost)> hidden = [];

    /// <summary>A hand carries a card from one place to another, again and again.</summary>
    public void KeepHand(Vector2 from, Vector2 to)
    {
        const int Places = 5;
        for (var i = 1; i <= Places; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / Places);
            Keep(at - new Vector2(CardAside, CardBelow), at + new Vector2(CardAside, CardAbove), i == Places ? HandCost : HandWayCost);
        }
    }

    public void KeepCrews()
    {
        foreach (var one in Crowd.instance.All)
        {
            if (one.Stays)
                KeepBody(one.Place, 0, Tall + Arrow, one.IsEnemy ? RivalCost : CrewCost);
            else
            {
                KeepBody(one.Place, 0, Tall, CrewCost);
                KeepBody(one.Place, Walk, Tall, WayCost);
            }
        }
    }

    /// <summary>The lower left corner of the best place for it.</summary>
    /// <param name="usual">The corner where it stands if it hides nothing there.</param>
    /// <param name="cost">What it hides there.</param>
    public Vector2 Place(Vector2 usual, Vector2 size, Vector2 speaker, float margin, out float cost)
    {
        var (best, full) = (usual, layout.X - 2 * margin);
        cost = Cost(usual);
        for (var y = Below; y <= layout.Y - Above - Math.Max(size.Y, speaker.Y); y += Step)
            foreach (var x in size.X < full ? (ReadOnlySpan<float>)[margin, layout.X - margin - size.X] : [usual.X])
                if (Cost(new(x, y)) is var other && other < cost)
                    (best, cost) = (new(x, y), other);
        return best;

        float Cost(Vector2 at)
        {
            var sum = MathF.Abs(at.Y - usual.Y) / layout.Y * FarCost + (size.X < full ? NarrowCost : 0);
            foreach (var (from, to, cost) in hidden)
                sum += cost * (Part(from, to, at + new Vector2(Free, 0), at + speaker) + Part(from, to, at + new Vector2(speaker.X, 0), at + size));
            return sum;
        }
    }

    void KeepBody(Vector3 place, float way, float height, float cost)
    {
        if (Seen(place - new Vector3(way, 0, Aside)) is not { } one || Seen(place + new Vector3(way, height, Aside)) is not { } other)
            return;
        Keep(Vector2.Min(one, other), Vector2.Max(one, other), cost);
    }

    void Keep(Vector2 from, Vector2 to, float cost) => hidden.Add((from, to, cost));

    Vector2? Seen(Vector3 place) => ArenaPoints.ToViewport(place) * layout;

    /// <summary>How much of the first area the second one covers.</summary>
    static float Part(Vector2 from, Vector2 to, Vector2 low, Vector2 high)
    {
        var common = Vector2.Max(Vector2.Zero, Vector2.Min(to, high) - Vector2.Max(from, low));
        return common.X * common.Y / ((to.X - from.X) * (to.Y - from.Y));
    }
}
