using Box = Vantorel.UIFormMessageBox;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>Tells the player where the report about his game lies, over whatever he is doing.</summary>
public sealed class ReportTool : ToolBase
{
    /// <param name="file">Null when it could not be written.</param>
    public ReportTool(string? file) : base(null) => HasForm<Box>(box =>
    {
        if (file == null)
        {
            box.SetMessage(Box.ButtonsSetup.Yes, Words.SupportButtonText, Words.ReportFailed, mode: Box.WindowMode.Error);
            box.SetupButtonsTexts(GlobalConstants.DialogStrings.Ok, "");
        }
        else
        {
            box.SetMessage(Box.ButtonsSetup.YesClose, Words.SupportButtonText,
                L10N.Format(Words.ReportWritten, [WzText.AsTyped(file), BuildSettings.SUPPORT_EMAIL]));
            box.SetupButtonsTexts(Words.CopyPath, "");
        }
        Subscribe(box.CloseClickEvent, () => Destroy());
        Subscribe(box.YesClickEvent, () =>
        {
            Destroy();
            if (file == null)
                return;
            ClipboardManager.SetClipboard(file);
            ShowMessage(Words.ToClipboardMessage);
        });
    }, canvasName: UIFormManager.TOP_CANVAS);

    // The world decides about screens, not about help.
    public override bool CheckFormsInModel() => false;
}
