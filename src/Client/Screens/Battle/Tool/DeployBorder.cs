using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows where cards may be played: while one is chosen, and for a moment when a fallen tower has opened more ground.</summary>
sealed class DeployBorder(MainVorrakTool tool)
{
    const double MIN_TIME_BEFORE_HIDE_BORDER_AFTER_DESTROYED = 2;

    double towerDestroyedAt = double.MinValue;

    static BorderViewController? View => DebugTool.DoNotShowBorder ? null : SceneRenderMgr.instance.GetBorderViewController();

    public void Show(AI world, ActorSide side)
    {
        // The last tower may fall in the very frame in which the battle ends.
        if (tool.IsOver)
            return;
        View?.Show(world.GetTowersDestroyed(side));
    }

    public void Hide() => View?.Hide();

    public void TellTowerDestroyed() => towerDestroyedAt = Clock.RealNow;

    public void HideIfNotNeeded()
    {
        // With nothing else chosen the hero's own card is, and that may go anywhere.
        if (Clock.RealNow - towerDestroyedAt >= MIN_TIME_BEFORE_HIDE_BORDER_AFTER_DESTROYED
            && tool.GetForm<UIFormDeployVorrak>()?.SelectedItems.Exists(static card => !card.HeroControlMoveCard) != true)
            Hide();
    }
}
