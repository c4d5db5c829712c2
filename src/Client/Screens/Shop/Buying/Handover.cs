using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Hands the player what a command brings: he sees it come out of a crate or fly, and only then does the bar count it. Screens that open crates or sell
/// what flies do it this way; what money buys, and what <see cref="BuyForSpiceTool"/> sells, holds the bar by itself.
/// </summary>
static class Handover
{
    /// <param name="pay">Runs the command, after a question if there is one, then calls the first when that is done, and the second when it never will be.</param>
    /// <param name="deliver">Shows what it has brought.</param>
    public static void HandOver(this ToolBase screen, Action<Action, Action> pay, Action deliver)
    {
        var hold = BarHold.On(screen);
        pay(() =>
        {
            deliver();
            End();
        }, End);

        void End()
        {
            hold.Dispose();
            // What is in the air, or still in its crate, counts when it lands.
            screen.View.OrNull()?.ResourcesTool?.CatchUp();
        }
    }

    /// <summary>The same for a command that asks nothing.</summary>
    /// <returns>Whether the rules have allowed it; otherwise the player has read why not.</returns>
    public static bool HandOver(this ToolBase screen, ActionBase action, Action deliver)
    {
        var isDone = false;
        screen.HandOver((paid, refused) =>
        {
            isDone = screen.ExecuteAction(action, showMessage: true);
            if (isDone)
                MapView.SendActions(true);
            (isDone ? paid : refused)();
        }, deliver);
        return isDone;
    }

    /// <summary>Lets a crate open in front of a screen.</summary>
    /// <param name="opened">What its opening has changed.</param>
    /// <returns>What was in it; null when that was nothing, and the screen stays as it is.</returns>
    public static PackContentData? ShowCrate(this ToolBase screen, Changes? opened, string? packId, Vector2 from, int code)
    {
        var inside = PackContentData.GetPackContentData(RulesContext.Client, opened);
        if (inside != null)
            screen.OpenInstead(new ArenaPackInfoTool(screen.View, inside, packId, from, code));
        return inside;
    }
}
