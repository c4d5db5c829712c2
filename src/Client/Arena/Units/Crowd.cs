using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>All who walk and fly over the field. They make room for each other, and where many are, less lies over them.</summary>
sealed class Crowd : ClassSingleton<Crowd>
{
    /// <summary>How often a frame all of them give way to each other.</summary>
    const int Rounds = 6;

    /// <summary>Who is seen that near to a place hides it or is hidden, in metres; more than so few are a crowd, and so many a thick one.</summary>
    const float Near = 2.6f;
    const int Few = 2, Many = 5;

    /// <summary>How much less is seen of the effects over a thick crowd, and how much smaller blows are there.</summary>
    const float Veil = 0.55f, Shrink = 0.4f;

    /// <summary>Whoever is a metre high is seen before those who stand so many metres behind him.</summary>
    const float Rise = 0.92f;

    readonly List<ElbowRoom> all = [];
    int frame;

    /// <summary>How far along the field something is seen for each metre of its height.</summary>
    public static Vector2 Ahead => new(MainRendererHelper.IsBlueMapSide ? Rise : -Rise, 0);

    /// <summary>The place on the ground before which something is seen, in metres.</summary>
    public static Vector2 Seen(Vector3 place) => new Vector2(place.X, place.Z) + Ahead * place.Y;

    public IReadOnlyList<ElbowRoom> All => all;

    public void Add(ElbowRoom one) => all.Add(one);
    public void Remove(ElbowRoom one) => all.Remove(one);

    /// <summary>How thick it is where something is seen, from 0, where hardly anybody is, to 1.</summary>
    public float At(Vector2 seen)
    {
        var count = 0;
        foreach (var one in all)
            if (Vector2.DistanceSquared(one.Middle, seen) < Near * Near)
                count++;
        return Math.Clamp((count - Few) / (float)(Many - Few), 0, 1);
    }

    /// <summary>Lets an effect somewhere hide less of those who are there.</summary>
    public void Thin(ParticleSystem? effect, Vector3 place) => effect?.Presence = 1 - Veil * At(Seen(place));

    /// <summary>How large a blow is drawn there that shows no radius of the rules, as a part of its usual size.</summary>
    public float SizeOfBlow(Vector3 place) => 1 - Shrink * At(Seen(place));

    /// <summary>For all of them, once a frame.</summary>
    public void MakeRoom()
    {
        if (frame == Clock.Frame)
            return;
        frame = Clock.Frame;
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var one in all)
                one.Forget();
            for (var i = 1; i < all.Count; i++)
                for (var j = 0; j < i; j++)
                    ElbowRoom.Part(all[i], all[j]);
            foreach (var one in all)
                one.StayOnGround();
        }
    }
}
