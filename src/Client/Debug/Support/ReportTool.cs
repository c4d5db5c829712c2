using Box = Vantorel.UIFormMessageBox;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>Tells the player where the report about his game lies, over whatever he is doing.</summary>
public sealed class ReportTool : ToolBase
{
    /// <param name="folder">Null when it could not be written.</param>
    public ReportTool(string? folder) : base(null) => HasForm<Box>(box =>
    {
        if (folder == null)
        {
            box.SetMessage(Box.ButtonsSetup.Yes, Words.SupportButtonText, Words.ReportFailed, mode: Box.WindowMode.Error);
            box.SetupButtonsTexts(GlobalConstants.DialogStrings.Ok, "");
        }
        else
        {
            box.SetMessage(Box.ButtonsSetup.YesClose, Words.SupportButtonText,
                L10N.Format(Words.ReportWritten, [WzText.AsTyped(folder)]));
            box.SetupButtonsTexts(Words.CopyPath, "");
        }
        Subscribe(box.CloseClickEvent, () => Destroy());
        Subscribe(box.YesClickEvent, () =>
        {
            Destroy();
            if (folder == null)
                return;
            ClipboardManager.SetClipboard(folder);
            ShowMessage(Words.ToClipboardMessage);
        });
    }, canvasName: UIFormManager.TOP_CANVAS);

    // The world decides about screens, not about help.
    public override bool CheckFormsInModel() => false;
}
