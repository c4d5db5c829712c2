using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The tool of what lies over every screen. The application makes it when it is first needed. What is asked of it before its form exists
/// is done when it does.
/// </summary>
public sealed class MessagesTool : ToolBase
{
    public MessagesTool() : base(null) => HasForm<UIFormMessages>(form => form.IsInBattle = IsInBattle, canvasName: UIFormManager.TOP_CANVAS);

    /// <summary>A tutorial that allows other forms only must not take the messages away.</summary>
    public override bool CheckFormsInModel() => false;

    public override void SubscribeToAllowEvents() { }

    public override void Initialize()
    {
        Subscribe(Network.Connection.onDisconnect, ShowSFDisconnected);
        Subscribe(Network.Connection.onLoggedIn, ShowSFConnected);
    }

    public void AddMessage(string message, MessageDetailsType type) => Do(form => form.AddMessage(message, type));

    public void AddMessage<T>(Action<T> setup) where T : UIMessage => Do(form => form.AddMessage(setup));

    public void AddMessage<T>(Action<T> setup, float delay) where T : UIMessage => Do(form => form.AddMessage(setup, delay));

    public void AddMessage<T>(Action<T> setup, Vector2 screen_position) where T : UIMessage => Do(form => form.AddMessage(setup, screen_position));

    public void ClearMessages() => Do(form => form.ClearAllMessages());

    public void LockInterface()
    {
        wzLog.Debug(this, "LockInterface called ...");
        Do(form => form.LockInterface());
    }

    public void UnlockInterface()
    {
        wzLog.Debug(this, "UnlockInterface called ...");
        Do(form => form.UnlockInterface());
    }

    public bool IsInterfaceLocked() => GetForm<UIFormMessages>()?.InterfaceLocker.Active ?? false;

    public void SetSpinner(bool active) => Do(form => form.SetSpinner(active));

    /// <summary>A screen in front has a wheel of its own.</summary>
    public void LetOthersWait(bool others) => Do(form => form.LetOthersWait(others));

    /// <summary>While that wheel of a waiting screen is there, the sign of a lost connection stands on it, and covers nothing else.</summary>
    public void LetSignStandOn(UIRect? wheel) => Do(form => form.Connection.StandOn(wheel));

    public void SetActiveToConnectionLostIcon(bool active) => Do(form => form.SetActiveConnectionLostIcon(active));

    public void ShowDownloadsSpinner(int currentDownloads, int totalDownloads) => Do(form =>
    {
        form.ShowDownloadSpinner();
        form.UpdateDownloadsCounter(currentDownloads, totalDownloads);
    });

    public void UpdateDownloadsSpinner(int currentDownloads, int totalDownloads) => Do(form => form.UpdateDownloadsCounter(currentDownloads, totalDownloads));

    public void HideDownloadsSpinner() => Do(form => form.HideDownloadSpinner());

    /// <summary>Shows a bubble beside something, with the content of class T filled by the callback.</summary>
    public void ShowPopup<T>(Action<T>? setup_cb, UIUniversalPopupWidget.ArrowPosition arrowPosition, UIRect startPosition, float pivot,
        Action<UIUniversalPopupWidget>? popupHiddenCallback = null) where T : UIUniversalPopupContent => Do(form =>
    {
        if (form.popupWidget.GetInvariantContentObject<T>() is not { } content)
            return;
        setup_cb?.Invoke(content);
        form.ShowPopup(arrowPosition, startPosition, pivot, popupHiddenCallback);
    });

    public void HidePopup(Action<UIUniversalPopupWidget>? popupHiddenCallback = null) => Do(form => form.popupWidget.Hide(popupHiddenCallback));

    /// <summary>Without the motion: what it would have led to happens now.</summary>
    public void EndPopup()
    {
        if (UniversalPopupShowed())
            GetPopupWidget()?.PopupClosed();
    }

    /// <summary>The bubble that points at things; null until there is the form.</summary>
    public UIUniversalPopupWidget? GetPopupWidget() => GetForm<UIFormMessages>()?.popupWidget;

    public bool UniversalPopupShowed() => GetForm<UIFormMessages>()?.UniversalPopupShowed() ?? false;

    /// <summary>Lets the screen be seen again.</summary>
    public void FadeIn(float duration) => Do(form => form.FadeIn(duration));

    /// <summary>Covers the screen.</summary>
    public void FadeOut(float duration) => Do(form => form.FadeOut(duration));

    void Do(Action<UIFormMessages> work) => GetUIForm(work);

    static bool IsInBattle() => App.get.VorrakMapView is { BattleStarted: true, BattleFinished: false };

    void ShowSFDisconnected()
    {
        // Whoever leaves the game has lost nothing.
        if (Network.HasEnded)
            return;
        wzLog.Warn(this, "ShowSFDisconnected ...");
        SetActiveToConnectionLostIcon(true);
    }

    void ShowSFConnected()
    {
        wzLog.Info(this, "ShowSFConnected ...");
        SetActiveToConnectionLostIcon(false);
    }
}
