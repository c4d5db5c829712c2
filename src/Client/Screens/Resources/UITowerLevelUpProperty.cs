using Vantorel.Engine;

namespace Vantorel;

/// <summary>One of a tower's numbers, with what a level adds to it.</summary>
public sealed class UITowerLevelUpProperty : UIBase
{
    public Image Icon = null!;
    public WzText ProperyName = null!, PropertyValueMain = null!, GrowCounterText = null!;
}
