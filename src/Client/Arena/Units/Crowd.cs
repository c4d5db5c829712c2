using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>All who walk and fly over the field. They make room for each other, and where many are, less lies over them.</summary>
sealed class Crowd : ClassSingleton<Crowd>
{
    /// <summary>How often a frame all of them give way to each other.</summary>
    const int Rounds = 6;

    /// <summary>Who is that near belongs to it, in metres; from how many on it is one, and how many make a thick one.</summary>
    const float Near = 2;
    const int Few = 2, Many = 6;

    readonly List<ElbowRoom> all = [];
    int frame;

    public void Add(ElbowRoom one) => all.Add(one);
    public void Remove(ElbowRoom one) => all.Remove(one);

    /// <summary>How thick it is there, from 0, where hardly anybody is, to 1.</summary>
    public float At(Vector3 place)
    {
        var count = 0;
        foreach (var one in all)
            if (Vector2.DistanceSquared(one.Seen, new(place.X, place.Z)) < Near * Near)
                count++;
        return Math.Clamp((count - Few) / (float)(Many - Few), 0, 1);
    }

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
