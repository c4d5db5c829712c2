/*
 * Fills the shared window with invented tabs, buttons and a ladder, and opens a whole example
 * screen with a click on one of its widgets. Both shots build a tool and call SetupTool on it;
 * what needs the finished window waits in callbacks that receive it. WindowTool fills the ladder
 * of UIWindowExample and listens to its row clicks.
 */
namespace Vantorel;

/// <summary>The window that most screens share, with all that it can have.</summary>
sealed class WindowShot : ScreenShot
{
    public override string Name => "window";

    protected override void Show() => new WindowTool().SetupTool();

    sealed class WindowTool : ToolBase
    {
        public WindowTool() : base(null) => HasWindow<UIWindowExample>(new UWData
        {
            TabButtons =
            [
                new() { Text = "Squads" },
                new()
                {
                    Text = "Players",
                    RightTopCounterValue = "3",
                    RadioButtons = [new() { Text = "Region" }, new() { Text = "World", RightTopCounterValue = "0" }],
                },
                new() { Text = "Friends", Disabled = true },
            ],
            ActionButtons =
            [
                new() { Value = UWData.ActionButtonSetup.ValueType.Fight, Style = UWData.ActionButtonSetup.ColorStyle.Red },
                new() { Value = UWData.ActionButtonSetup.ValueType.Apply },
            ],
        }, (screen, window) =>
        {
            // Counted from zero, tab 1 is "Players", the one tab with radio buttons, so radio
            // button 0 is "Region". The tab is assigned before the radio button.
            window.SetFormTitle("Squad ladder");
            (window.TabIndex, window.RadioButtonIndex) = (1, 0);
            screen.Ladder.Refresh(LadderExample.Ladder(200));
            screen.Ladder.PlayAppearance();
            Subscribe(screen.RowClickedEvent, row => ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
            {
                menu.RegisterMenuItem("Profile", null);
                menu.RegisterMenuItem_Accept("Invite", null);
            }, UIUniversalPopupWidget.ArrowPosition.bottom, row.rectTransform));
        });

        public override bool CheckFormsInModel() => false;
    }
}

/// <summary>The example of a whole screen, with its menu open.</summary>
sealed class ExampleShot : ScreenShot
{
    public override string Name => "screen-example";

    protected override void Show()
    {
        var tool = new ExampleTool(null);
        tool.SetupTool();
        // The click waits for the scroll to be initialized and half a second more. Index 2 is the
        // third visible widget, so the example must show at least three.
        tool.GetUIForm<UIFormUniversal>(window => window.Contents.Get<UIExample>()!.Places.ScrollInitialized.Subscribe(places =>
            wzTimer.Wait(0.5f, () => places.GetVisibleWidgets()[2].OnPointerClick(null))));
    }
}

/// <summary>Stands for the widgets of a screen.</summary>
public sealed class UIWindowExample : UIWindowContent
{
    public readonly UIAction<UILadderExampleRow> RowClickedEvent = new();
    /// <summary>
    /// WindowTool uses it without a null check, so it must be filled before the window callback
    /// runs.
    /// </summary>
    public UIScrollList Ladder = null!;
}
