namespace Vantorel;

sealed class ExitShot : FormShot
{
    public override string Name => "exit";

    protected override void Show() => App.get.ShowExitWindow();
}

/// <summary>A modal box with everything that a box can have.</summary>
sealed class MessageBoxShot : FormShot
{
    public override string Name => "message-box";

    protected override void Show()
    {
        var tool = new EmptyTool();
        tool.SetupTool();
        tool.AddMessageBoxTool(box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNoClose, "The winch is busy", "It still has 2 hours of work. For a few Glints the whole harbour pulls along, and the crate is up at once.",
                messageIconType: ResourceType.redmin, redNoButtonStyle: true);
            box.SetupButtonsTexts("", "Wait");
            box.SetupYesButtonCost("36", ResourceType.redmin);
            box.SetupSmoothCounters("In the crate", false, new CostValueType(1250, ResourceType.minerals, 80), new CostValueType(4, ResourceType.redmin));
        });
    }

    sealed class EmptyTool() : ToolBase(null);
}
