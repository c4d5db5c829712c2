using Vantorel.Engine;

namespace Vantorel;

/// <summary>Knows what on the level is there for the lobby alone.</summary>
public sealed class LevelManager : Component
{
    public SceneObject? NonBattleArenaItemsGroup;

    public void ShowOrHideNonBattleArenaItems(bool show) => NonBattleArenaItemsGroup?.Active = show;
}
