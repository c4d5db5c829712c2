/*
 * Puts a message box on the top canvas and leaves both answers to the application: yes quits, no
 * has App take the window away.
 */
namespace Vantorel;

/// <summary>Asks whether to leave the game. The application has one at most.</summary>
public sealed class ExitTool : ToolBase
{
    public ExitTool(UIFormMessageBox.ButtonsSetup buttonSetup, string? title, string? message) : base(null) =>
        HasForm<UIFormMessageBox>(form =>
        {
            // Title and message fall back separately: a given title with an empty message keeps
            // that title.
            form.SetMessage(buttonSetup,
                string.IsNullOrEmpty(title) ? GlobalConstants.DialogStrings.AreYouSure : title,
                string.IsNullOrEmpty(message) ? GlobalConstants.DialogStrings.ExitApplication : message);
            form.BeginsWithNo = true;
            Subscribe(form.YesClickEvent, _ => App.get.QuitNow());
            Subscribe(form.NoClickEvent, _ => App.get.HideExitWindow());
        }, canvasName: UIFormManager.TOP_CANVAS);
}
