/*
 * Builds sixty actors that share one graph, and times how long it takes to advance all their
 * animators by a sixtieth of a second. They are advanced directly, not through MainLoop.Frame, so
 * the rest of a frame is not counted.
 */
using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Posing sixty walking deckhands, each of twelve parts: the median frame, in milliseconds.</summary>
static class PoseMeasure
{
    const int Actors = 60;
    const int WarmUp = 10_000;
    const int Frames = 600;

    /// <summary>
    /// A parent must stand before its children, because Take looks it up while building; otherwise
    /// the lookup throws. The empty name is the actor itself.
    /// </summary>
    static readonly (string Name, string Parent)[] Bones =
    [
        ("root", ""), ("leg.l", "root"), ("leg.r", "root"), ("body", "root"), ("key", "body"), ("head", "body"), ("hat", "head"),
        ("plume", "hat"), ("armL", "body"), ("armR", "body"), ("tool", "armR"), ("tail", "body"),
    ];

    public static double Take()
    {
        var graph = new AnimatorGraph("walk", [new GraphLayer([new GraphState("Walk") { ClipNames = ["walk"] }])]);
        var animators = new Animator[Actors];
        for (var i = 0; i < Actors; i++)
        {
            // Stays inactive until its bones, graph and clips are in place.
            var actor = new SceneObject("Deckhand") { Active = false };
            var bones = new Dictionary<string, SceneObject> { [""] = actor };
            foreach (var (name, parent) in Bones)
                bones[name] = new SceneObject(name, bones[parent]);
            animators[i] = actor.Add<Animator>();
            animators[i].Graph = graph;
            animators[i].Clips = ClipSet.Find("deckhand");
            actor.Active = true;
            // Spreads the actors over the walk: the last starts 0.59 seconds in, so they don't all
            // share one pose.
            animators[i].Advance(i * 0.01f);
        }

        var times = new List<double>();
        for (var frame = 0; frame < WarmUp + Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            foreach (var animator in animators)
                animator.Advance(1 / 60f);
            if (frame >= WarmUp)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        MainLoop.Reset();
        times.Sort();
        return times[Frames / 2];
    }
}
