using Vorrak;

namespace Vantorel;

/// <summary>
/// The squad's window. Each tab is a tool of its own that fills the window, see <see cref="SquadPageTool"/>; here are the tabs and what their badges
/// count. Whoever has no squad finds one here, or founds one.
/// </summary>
public sealed class SquadTool : ToolBase
{
    public const string ChatTabName = "ChatTab";
    public const string LeagueTabName = "LeagueTab";
    public const string MembersTabName = "MembersTab";
    public const string ApprenticesTabName = "ApprenticesTab";
    public const string SquadSearchTabName = "SquadSearchTab";

    readonly string startingTabName;

    /// <param name="startingTabName">One of the names above; nothing for the chat.</param>
    public SquadTool(MapView? view, string startingTabName = "") : base(view) => this.startingTabName = startingTabName;

    public override void Initialize() => NotYet.Say($"The squad's window does not open at {startingTabName}");

    /// <summary>Leads to the chat, for tabs that have come to an end.</summary>
    public void SelectChatTab() => NotYet.Say("The squad's window has no tabs");

    /// <summary>Opens a squad in front of a screen: the window of the player's own, or what there is to know about another.</summary>
    public static void Open(ToolBase screen, int squad)
    {
        ToolBase page = squad == LibModel.Instance.Squad.squadId ? new SquadTool(screen.View) : new SquadInfoTool(screen.View, squad, null);
        page.SetupTool();
        screen.AddChildTool(page);
    }
}
