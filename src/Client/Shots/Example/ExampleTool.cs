namespace Vantorel;

/// <summary>A whole screen, for whoever writes another: a ladder with two tabs, and a menu on each of its rows.</summary>
sealed class ExampleTool : ToolBase
{
    public ExampleTool(MapView? view) : base(view) => HasWindow<UIExample>((ladder, window) =>
    {
        Subscribe(window.TabButtonClickedEvent, tab => window.TabIndex = tab);
        Subscribe(window.TabChangedEvent, tab => Fetch(ladder, tab));
        Subscribe(ladder.RowClickedEvent, OpenMenu);
        window.TabIndex = 0;
    });

    static void Fetch(UIExample ladder, int tab)
    {
        ladder.Pane.ShowWaiting();
        LadderExample.Ask(tab, places => ladder.Pane.ShowRows(ladder.Places, places, fromTop: true));
    }

    void OpenMenu(UILadderExampleRow row) => ShowUniversalPopup<UIExampleMenu>(menu =>
    {
        Subscribe(menu.InviteEvent, () => ShowMessage($"{WzText.AsTyped(menu.Who)} is thinking about it."));
        menu.Who = row.Data!.Who;
    }, UIUniversalPopupWidget.ArrowPosition.top, row.rectTransform);
}
