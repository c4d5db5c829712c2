namespace Vantorel;

/// <summary>Lets every screen of the lobby have the tutorial that points at things on it.</summary>
public static class LobbyTutorial
{
    /// <summary>Begins it anew, if the player still needs it.</summary>
    public static void CheckTutorialBuilderTool(this ToolBase tool, bool force = false)
    {
        tool.DestroyTutorialBuilderTool();
        if (tool.IsDestroying || SavedTools.IsRestoring || !force && !TutorialBuilderTool.IsNeeded())
            return;
        var tutorial = new TutorialBuilderTool(tool.View);
        Of(tool).Tutorial = tutorial;
        tutorial.SetupTool();
    }

    public static void DestroyTutorialBuilderTool(this ToolBase tool)
    {
        Of(tool).Tutorial?.Destroy();
        Of(tool).Tutorial = null;
    }

    public static void CompleteCurrentDialogTutorialBuilderTool(this ToolBase tool) => Of(tool).Tutorial?.CompleteCurrentDialog();

    public static void RemoveHighlightTutorialBuilderTool(this ToolBase tool, bool instantly) => Of(tool).Tutorial?.RemoveHightlight(instantly);

    static Slot Of(ToolBase tool) => tool.Companion(static _ => new Slot());

    sealed class Slot
    {
        public TutorialBuilderTool? Tutorial;
    }
}
