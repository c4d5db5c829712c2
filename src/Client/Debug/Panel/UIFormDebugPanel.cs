/*
 * Draws one level of the testers' panel. ShowLevel sets the head of the form and hands the rows to
 * Pane, which shows them in Scroll, while UIDebugItemWidget draws a single row from its
 * UIDebugPanelItem. Which level is open is not remembered here: the caller passes it in.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows one level of the testers' panel.</summary>
public sealed class UIFormDebugPanel : UIForm
{
    public readonly UIAction CloseEvent = new(), BackEvent = new(), RootEvent = new();
    public readonly UIAction<UIDebugItemWidget> ItemClickEvent = new();

    public UIPane Pane = null!;
    public UIScrollList Scroll = null!;
    public WzText Title = null!;
    public UISelectableItem BackButton = null!, RootButton = null!;

    public void ShowLevel(IReadOnlyCollection<UIDebugPanelItem> items, bool isRoot, bool fromTop)
    {
        Title.text = $"DEBUG (build {BuildSettings.VERSION})";
        // On the top level there is nothing to go back to.
        BackButton.interactable = RootButton.interactable = !isRoot;
        Pane.ShowRows(Scroll, items, fromTop);
    }
}

public sealed class UIDebugItemWidget : UIScrollItem<UIDebugPanelItem>
{
    public Toggle Toggle = null!;
    public WzText Label = null!;
    public SceneObject Arrow = null!, Switch = null!;

    protected override void Show(UIDebugPanelItem data)
    {
        // Sets every part whatever the kind of row, so nothing stays from a row shown before. The
        // reason and the check state are asked for now, and change on screen only with the next
        // Show.
        Label.text = data.Title;
        Label.GrayScale = data.WhyNot != null;
        Arrow.Active = data.Rows != null;
        Switch.Active = data.IsCheckBox;
        Toggle.IsOn = data.CurrentCheckState;
    }
}
