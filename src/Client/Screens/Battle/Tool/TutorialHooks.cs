namespace Vorrak;

/// <summary>Takes away what asked the player for a card, once he has played it.</summary>
sealed class TutorialHooks(MainVorrakTool tool)
{
    UIFormTutorial? Form => tool.GetForm<UIFormTutorial>();

    public void CheckDialogOnDeploy(int code)
    {
        if (Form is not { LastTutorialStep: { } step } form)
            return;
        foreach (var dialog in step.Dialogs)
            if (dialog.IsClosedBy(code))
            {
                form.ResetDialogs();
                return;
            }
    }

    /// <param name="code">Below 1 it stops whichever card it points at, and remembers that card.</param>
    public void StopHandPointer(int code)
    {
        if (Form?.HandPointerMarkerWidget is { } pointer && (code < 1 || pointer.Card?.Code == code))
            pointer.Stop(true, clearLastCardCode: code >= 1);
    }
}
