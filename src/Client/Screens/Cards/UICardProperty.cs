using Vantorel.Engine;

namespace Vorrak;

/// <summary>One of a card's numbers: its sign, its name, its value, and what the next level adds.</summary>
public sealed class UICardProperty : UIBase
{
    public Image Icon = null!;
    public WzText ProperyName = null!;
    public WzText PropertyValueMain = null!;

    /// <summary>Without it, the whole value stands in the other one.</summary>
    public WzText? PropertyValueAdd;

    /// <summary>Opens the rows under this one.</summary>
    public UISelectableItem? InfoButton;
    public Image? Back;

    public InfoSetup.InfoData? Data { get; set; }
}
