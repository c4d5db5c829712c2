using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>The menu of the squad's chat: what the player may do in the squad by rank.</summary>
sealed class SquadMenu(ToolBase tool)
{
    public void Open(UIRect marker) => NotYet.Say($"The squad has no menu for {tool.GetType().Name} at {marker.Object.Name}");
}
