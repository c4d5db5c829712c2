/*
 * Plays Marigold's random animations for 1500 steps of 0.1 seconds, 150 in all, and gathers the
 * names of the states seen: there must be 7 to 11 of them, and "Point" must not be among them.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class MarigoldTests : FormTest
{
    [Fact]
    public void She_always_finds_something_else_to_do_and_points_only_when_asked()
    {
        var marigold = ArenaObjectsPool.get.request_object(GlobalConstants.DefaultRenderer3DAvatarId)!;
        Render3DRandomAnimationsController.PlayAvatarAnimations(marigold, mainAnimationIndex: 0, randomNoAttention: false, forcedAnimation: -1);
        var done = new HashSet<string>();
        for (var moment = 0; moment < 1500; moment++)
        {
            Frames(1, 0.1);
            done.Add(marigold.Get<Animator>()!.StateName());
        }
        Assert.InRange(done.Count, 7, 11);
        Assert.DoesNotContain("Point", done);
    }
}
