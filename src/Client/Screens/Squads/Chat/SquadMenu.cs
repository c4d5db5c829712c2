using Vorrak;

namespace Vantorel;

/// <summary>The menu of the squad's chat: what the player may do in the squad by rank.</summary>
sealed class SquadMenu
{
    public static void Open(UISquadControlContentWidget panel) => NotYet.Say("The squad has no menu");
}
