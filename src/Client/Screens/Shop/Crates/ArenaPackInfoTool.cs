using System.Numerics;
using Vantorel;
using static Vantorel.GlobalConstants;

namespace Vorrak;

/// <summary>The screen of one crate: what it holds and what can be done with it, then the opening, card by card.</summary>
public sealed class ArenaPackInfoTool : ToolBase
{
    /// <summary>The Legend's Crate with the cards of all arenas.</summary>
    const int LegendaryArenaPackCode = 116;

    const float UsableLag = 1000;

    /// <summary>Tells what is in a crate.</summary>
    /// <param name="packId">Its winch ("1st" to "4th"), "free", "stars", or its id in the shop.</param>
    /// <param name="startScreenPoint">The pixel from which the crate flies in.</param>
    /// <param name="additionalResources">What else comes with it, by "redmin" and "minerals".</param>
    public ArenaPackInfoTool(MapView? view, PackOpenModeType openMode, int packCode, string? packId, Vector2 startScreenPoint, int arenaLevel,
        JsonMap? additionalResources = null) : base(view) => NotYet.Say("Crates do not tell what they hold");

    /// <summary>Opens a crate whose contents the player already has.</summary>
    /// <param name="packCode">0 for the Free Crate and the Star Crate, which their ids tell.</param>
    public ArenaPackInfoTool(MapView? view, PackContentData? content, string? packId, Vector2 startScreenPoint, int packCode = 0, int arenaLevel = 0)
        : base(view) => NotYet.Say("Crates are not seen opening");

    /// <summary>Whether the line to the server is good enough to open a crate; otherwise the player reads why not.</summary>
    public static bool CanBeOpen()
    {
        if (Network.Connection.Pinger.AverageLagMilliseconds < UsableLag && Network.Connection.SfStateMachingInOkState)
            return true;
        App.get.ShowMessage(DialogStrings.ConnectingFail, MessageDetailsType.Normal);
        return false;
    }

    public static string GetPackInfoFormContentTypeTitle(int packCode, string? packId) =>
        packCode != 0 ? Packs.Instance.GetPackName(packCode, withArena: packCode != LegendaryArenaPackCode)
        : packId == "free" ? FormPackInfoConstants.TitleFreePack
        : packId == "stars" ? FormPackInfoConstants.TitleStarsPack
        : "";
}
