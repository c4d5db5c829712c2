/*
 * Opens the popups and boxes of the app, one for each shot. All shots but MessageBoxShot call a
 * method of App.get and leave the window to it, passing at most its contents. MessageBoxShot sets
 * up a tool of its own, adds a message box to it and fills that in the callback.
 */
namespace Vantorel;

sealed class ExitShot : FormShot
{
    public override string Name => "exit";

    protected override void Show() => App.get.ShowExitWindow();
}

sealed class RestartShot : FormShot
{
    public override string Name => "popup-restart";

    protected override void Show()
    {
        // Looked up by key among the preloader's messages, so the picture has the app's own words
        // and not invented ones.
        var words = GlobalConstants.HintsStrings.GetPreloaderMessages(null);
        App.get.ShowRestartAppForm(words["network_error_message"], words["network_error_title"], words["restart"], noButton: false);
    }
}

sealed class WarningShot : FormShot
{
    public override string Name => "popup-warning";

    protected override void Show() => App.get.ShowPopups([new()
    {
        // The times put the countdown partway, at 40 of 120, so that neither an untouched nor a
        // finished one is pictured.
        popup_type = MainPopupTool.Warning,
        title = "Sweeping time",
        description = "The harbour closes for a moment. Your crates are safe.",
        warning_param = new() { total_time = 120, current_time = 40 },
        buttons = [new() { text = "Hurry", content_type = PopupButton.ContentType.Cost, cost_value = 12, icon_resource_type = ResourceType.redmin }],
    }]);
}

/// <summary>More than fits on a screen</summary>
sealed class LongPopupShot : FormShot
{
    public override string Name => "popup-long";

    protected override void Show() => App.get.ShowPopups([new()
    {
        // The text becomes 24 paragraphs with blank lines between them, enough to outgrow the
        // screen, and the long title puts the heading to the same test.
        title = "The long and windy history of one very small harbour",
        description = string.Join("\n\n", Enumerable.Repeat("The harbour closes for a moment. Your crates are safe, and your crews are fed.", 24)),
        buttons = [new() { text = "I have read it" }],
    }]);
}

sealed class ErrorsShot : FormShot
{
    public override string Name => "popup-errors";

    protected override void Show() => App.get.ShowHouston(null);
}

/// <summary>A modal box with everything that a box can have.</summary>
sealed class MessageBoxShot : FormShot
{
    public override string Name => "message-box";

    protected override void Show()
    {
        // A message box is added to a tool, and this one brings no form or window of its own. It
        // is set up before the box is added.
        var tool = new EmptyTool();
        tool.SetupTool();
        tool.AddMessageBoxTool(box =>
        {
            // The choice of buttons comes first, because the calls below put words and a price on
            // them.
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNoClose, "The winch is busy",
                "It still has 2 hours of work. For a few Glints the whole harbour pulls along, and the crate is up at once.",
                messageIconType: ResourceType.redmin);
            box.SetupButtonsTexts("", "Wait");
            box.SetupYesButtonCost("36", ResourceType.redmin);
            box.SetupSmoothCounters("In the crate", false, new CostValueType(1250, ResourceType.minerals, 80), new CostValueType(4, ResourceType.redmin));
        });
    }

    sealed class EmptyTool() : ToolBase(null);
}
