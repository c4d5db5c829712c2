/*
 * Turns what the connection reports into popups, restart forms and messages of App, and answers
 * its questions about the server and the player's name. Services.Start hands it to Network.Start.
 * Most texts pass through Word, which takes them in the current locale from the preloader's
 * messages and fills in the data folder. No state is kept, so addresses, locale and connection are
 * read afresh at each call.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants.HintsStrings;

namespace Vantorel;

/// <summary>What the connection has to tell the player, it tells through the screens of the application.</summary>
sealed class NetworkHost : INetworkHost
{
    public string ServerUrl => ServerAddress.get.Url;
    public bool IsStage => Feature.IsItStage();

    /// <summary>There is one harbour, and no other machine for it.</summary>
    public string? BackupHost => null;

    /// <summary>
    /// A console name that is not empty wins. Otherwise the social name is taken, but only if
    /// SocialAPI already exists; else the answer is null.
    /// </summary>
    public string? NameElsewhere => NameOnConsole is { Length: > 0 } tag ? tag : SocialAPI.isInstantinated ? SocialAPI.get.SocialUser.name : null;
    public string? NameOnConsole => XboxLiveManager.XboxTagName;

    public void RestartApp(bool clearSavedActions) => App.get.RestartApp(clearSavedActions);

    public void StopReReceiveResponse() => App.get.StopReReceiveResponse();

    /// <summary>
    /// Picks title and message by the kind of trouble. A kind without an arm of its own falls to
    /// the last one and shows the general failure to log in.
    /// </summary>
    public void ShowConnectionPopup(ConnectionPopup popup) => App.get.ShowPopups([popup switch
    {
        ConnectionPopup.Banned => Popup(BannedTitleKey, BannedMessageKey, canRestart: false),
        ConnectionPopup.RunsElsewhere => Popup(PopupGameIsRunningOnAnotherDeviceTitleKey, PopupGameIsRunningOnAnotherDeviceMessageKey),
        ConnectionPopup.OtherVersion => Popup(LoginFailedTitleKey, OtherVersionMessageKey),
        ConnectionPopup.DamagedAccount => Popup(LoginFailedTitleKey, DamagedAccountMessageKey),
        ConnectionPopup.TooManyNewcomers => Popup(LoginFailedTitleKey, TooManyNewcomersMessageKey),
        ConnectionPopup.FolderInUse => Popup(LoginFailedTitleKey, FolderInUseMessageKey),
        ConnectionPopup.NewerStore => Popup(LoginFailedTitleKey, NewerStoreMessageKey),
        ConnectionPopup.DiskFull => Popup(LowDiskSpacePopupTitle, LowDiskSpacePopupStopped),
        ConnectionPopup.FolderTrouble => Popup(FolderTroubleTitleKey, FolderTroubleMessageKey),
        _ => Popup(LoginFailedTitleKey, LoginFailedMessageKey),
    }]);

    public void ShowConnectionProblems(bool maintenance)
    {
        // The order of the cases matters. Without maintenance it is a network error. With it, a
        // server elsewhere, or one that seems in maintenance, gets the maintenance text. Only for
        // a server in this program is the disk asked: 0 bytes free blames the disk, any other
        // amount the folder.
        var (title, message, button) = !maintenance ? (NetworkErrorTitleKey, NetworkErrorMessageKey, RestartKey)
            // Nobody looks after the server inside this program: it only ever fails to save, unless a tester wants to see the other message.
            : ServerAddress.get is not { IsElsewhere: false, SeemsInMaintenance: false } ? (MaintenanceTitleKey, MaintenanceMessageKey, TryAgainKey)
            : Etcetera.GetFreeDiskSpace() == 0 ? (LowDiskSpacePopupTitle, LowDiskSpacePopupStopped, TryAgainKey)
            : (FolderTroubleTitleKey, FolderTroubleMessageKey, TryAgainKey);
        // True only for a server elsewhere whose connection is not in an OK state. The message
        // then gives way to WhatToDo, while title and button stay those of the network error.
        var isLost = !maintenance && ServerAddress.get.IsElsewhere && !Network.Connection.SfStateMachingInOkState;
        App.get.ShowRestartAppForm(isLost ? WhatToDo() : Word(message), Word(title), Word(button), noButton: false);
    }

    public void HideConnectionProblems() => App.get.HideRestartAppForm();

    public void ShowServerErrors(IReadOnlyList<SyncData.SystemResponse.Errors> errors) => App.get.ShowHouston(errors);

    /// <summary>
    /// The key is looked up in L10N here, not among the preloader's messages that Word uses.
    /// </summary>
    public void ShowCriticalMessage(string key) => App.get.ShowMessage(L10N.GetLocalizedOrInputValue(key), MessageDetailsType.Critical);

    public void ShowDiskFull() => App.get.ShowMessage(Word(LowDiskSpacePopupWarning), MessageDetailsType.Critical);

    // These are there before any language file is.
    static string Word(string key) => GetPreloaderMessage(RulesContext.Client.Config.CurrentLocale, key).Replace("{folder}", WzText.AsTyped(Device.DataFolder));

    /// <summary>
    /// Names the server by host, and by port where that is not the scheme's usual one; the Url has
    /// to be absolute, or Uri throws. Word has to run before string.Format, which would fail on a
    /// {folder} still in the text.
    /// </summary>
    static string WhatToDo() =>
        string.Format(Word(Network.Connection.MetStranger ? ServerStrangerMessageKey : ServerSilentMessageKey), new Uri(ServerAddress.get.Url).Authority);

    /// <summary>
    /// Takes keys, not finished texts. With canRestart false, as for a ban, the popup has no
    /// buttons at all.
    /// </summary>
    static PopupParameters Popup(string title, string description, bool canRestart = true) => new()
    {
        popup_type = "info",
        title = Word(title),
        description = Word(description),
        no_close = true,
        buttons = canRestart ? [new() { text = Word(RestartKey), action = MainPopupTool.Restart }] : null,
    };
}
