/*
 * Walks every screen whose shot name begins with "screen-" as a gamepad's cross would, and checks
 * that no open control is left out. The screen is built and run until its shot time, then
 * FocusKeeper is asked for a first control. From there a breadth-first search follows
 * NavigationSteps.Next in four directions, and the set it reaches must contain all that
 * NavigationSearch.FindOpen lists.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Who plays with the cross of a gamepad alone comes to each control of each screen.</summary>
public sealed class CrossTests : EngineTest
{
    const double Frame = 1 / 30.0;

    static readonly Vector2[] ways = [Vector2.UnitY, -Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    public static TheoryData<string> Screens => [.. Shots.Names.Where(static name => name.StartsWith("screen-", StringComparison.Ordinal))];

    public override void Dispose()
    {
        // One of the screens is that of a phone.
        PlatformHelper.debugPlatform = Platforms.unknown;
        base.Dispose();
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Steps_lead_to_every_control(string screen)
    {
        Window.Resize(640, 960);
        var scene = Shots.Find(screen)!;
        scene.Build();
        // An After of 0.5 gives 15 + 1 = 16 frames.
        Frames((int)(scene.After / Frame) + 1, Frame);
        UINavigation.InjectNavigation();
        var keeper = new FocusKeeper();
        UINavigation? first = null;
        // Focus may need time to settle on something, so it gets up to 150 frames, five seconds at
        // this frame length.
        for (var i = 0; i < 150 && first == null; i++)
        {
            Frames(1, Frame);
            first = keeper.Keep(null, new Vector2(Window.Width, Window.Height) / 2);
        }
        UINavigation[] open = [.. NavigationSearch.FindOpen()];
        var reached = new HashSet<UINavigation>();
        var middle = new Vector2(Window.Width, Window.Height) / 2;
        // With no first control the search begins at the middle of the window, with whatever lies
        // each way from there.
        var ahead = new Queue<UINavigation>(first != null ? [first] : ways.Select(way => NavigationSteps.Next(null, middle, way)).OfType<UINavigation>());
        while (ahead.TryDequeue(out var control))
            if (reached.Add(control))
                foreach (var way in ways)
                    // A slider moves itself that way.
                    if ((way.X == 0 || control.Object.Get<Slider>() == null) && NavigationSteps.Next(control, control.Middle, way) is { } next)
                        ahead.Enqueue(next);
        Assert.True(reached.IsSupersetOf(open), string.Join('\n', open.Except(reached).Select(static control => control.Object.Path)));
    }
}
