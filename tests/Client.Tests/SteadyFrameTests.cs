using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A scene in which everything moves leaves no garbage behind: a battle runs for minutes.</summary>
public sealed class SteadyFrameTests : EngineTest
{
    [Fact]
    public void Moving_sounding_and_glowing_things_allocate_nothing_in_a_frame()
    {
        var actor = new SceneObject("actor");
        foreach (var bone in new[] { "root", "body", "head", "hat", "leg.l", "leg.r" })
            _ = new SceneObject(bone, actor);
        var animator = actor.Add<Animator>();
        animator.Clips = ClipSet.Find("keelguard");
        animator.Graph = Resources.Load<AnimatorGraph>("crew");
        animator.Play("Walk");
        var effect = Resources.Load<SceneObject>("fx_gathering")!.Copy();
        effect.Active = true;
        actor.Add<Trail>();
        var player = actor.Add<SoundPlayer>();
        player.Clip = new AudioClip("hum", new float[44100]);
        player.Loop = true;
        player.Play();

        // By then the lists have grown. One may still grow once, but what every frame leaves behind comes both times.
        Run(900);
        Assert.InRange(Math.Min(Garbage(), Garbage()), 0, 1000);

        long Garbage()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Run(100);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                actor.Position = new Vector3(MathF.Sin(i * 0.1f), 0, 0);
                MainLoop.Frame(1 / 60.0);
            }
        }
    }
}
