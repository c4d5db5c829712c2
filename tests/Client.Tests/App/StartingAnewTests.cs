/*
 * Restarts a running game six times in a row while requests may still be under way.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>The game begins anew because somebody wants it, for another language or another edition.</summary>
public sealed class StartingAnewTests : PlayedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    [Fact]
    public void What_was_still_on_its_way_is_no_fault()
    {
        StartGame();
        for (var moment = 0; moment < 6; moment++)
        {
            App.get.RestartApp(dropSavedActions: false);
            // The old Bridge has to go first, or its Initialized would satisfy the next wait at
            // once.
            Watch("the Bridge to go", static () => App.get.VorrakBuilderMapView == null);
            Watch("the Bridge", static () => App.get.VorrakBuilderMapView is { Initialized: true });
            // The rounds wait 0, 5 and so on up to 25 frames, so that restarts strike at different
            // stages.
            Frames(moment * 5);
        }
        Network.End();
    }
}
