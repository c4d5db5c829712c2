using Words = Vantorel.GlobalConstants.FormProblemReportRefreshConstants;

namespace Vantorel;

/// <summary>Says that something has gone wrong: the server's errors one after the other, or in general, with a button to tell us.</summary>
public sealed class UIFormHouston : UIForm
{
    public readonly UIAction ReportEvent = new();

    /// <summary>The player has read the last error.</summary>
    public readonly UIAction CloseEvent = new();

    public WzText TitleTextSprite = null!;
    public WzText MessageTextSprite = null!;
    public UISelectableItem ReportButton = null!;
    public UISelectableItem RefreshButton = null!;

    Queue<SyncData.SystemResponse.Errors> unread = [];

    public void InitErrors(IEnumerable<SyncData.SystemResponse.Errors> errors)
    {
        unread = new(errors.Where(error => !error.ignore));
        ButtonRefreshClicked();
    }

    public void InitDefaultError()
    {
        unread.Clear();
        Show(Words.Message, canReport: true);
    }

    // Called by the buttons

    public void ButtonRefreshClicked()
    {
        if (unread.TryDequeue(out var error))
            Show(L10N.GetLocalizedL10NInfo(error.message_code) is { Length: > 0 } text ? text : Words.Message, canReport: false);
        else
            InvokeUIAction(CloseEvent);
    }

    public void ButtonReportClicked() => InvokeUIAction(ReportEvent);

    void Show(string message, bool canReport)
    {
        (TitleTextSprite.text, MessageTextSprite.text) = (Words.Title, message);
        RefreshButton.Text = unread.Count > 0 ? GlobalConstants.DialogStrings.Next : GlobalConstants.DialogStrings.Ok;
        ReportButton.Text = Words.ReportButtonText;
        ReportButton.SetActive(canReport);
    }
}
