using Vantorel.Engine;

namespace Vantorel;

/// <summary>What the lists of replays do alike when something on a row is pressed.</summary>
static class ReplayScreens
{
    /// <summary>Leads from a list into a replay. The list comes back after it.</summary>
    public static void Watch(ToolBase list, SyncData.Replay replay, Func<bool> isOpen, Action leave) =>
        ReplayHelper.Prepare(list, replay, isOpen, () =>
        {
            ReplayHelper.instance.PlayReplay(replay);
            if (list.View is { } view)
                SavedTools.Save(view);
            leave();
        });

    /// <summary>Plays a replay that the player has asked for by its name. What was open in the lobby comes back after it.</summary>
    public static void PlayFromLobby(SyncData.Replay replay)
    {
        ReplayHelper.instance.PlayReplay(replay);
        if (App.get.VorrakBuilderMapView.OrNull() is not { ActiveTool: { } bridge } lobby)
            return;
        SavedTools.Save(lobby);
        bridge.RemoveChildTool();
    }

    public static void ShowCard(ToolBase list, UIDeckItemWidget card)
    {
        if (card.Data is not { } data)
            return;
        if (!PresetManager.Instance.GetAllFoundCards().Exists(found => found.Code == data.card_code))
            list.ShowMessage(GlobalConstants.AchievementConstants.Closed, MessageDetailsType.Critical);
        else
            list.Open(new CardInfoTool(list.View, data.card_code, data.level, dontShowProgress: true));
    }

    /// <summary>Opens what there is to know about somebody who has fought.</summary>
    public static void ShowPlayerMenu(ToolBase list, in PlayerBattleData player, UIRect at, UIUniversalPopupWidget.ArrowPosition arrow) =>
        ShowPlayerMenu(list, player.name ?? "", player.squad?.id ?? 0, at, arrow);

    /// <param name="name">Nothing offers no profile.</param>
    /// <param name="squad">0 offers no squad.</param>
    public static void ShowPlayerMenu(ToolBase list, string name, int squad, UIRect at, UIUniversalPopupWidget.ArrowPosition arrow)
    {
        if (name == "" && squad == 0)
            return;
        list.ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
        {
            if (name != "")
                menu.RegisterMenuItem(GlobalConstants.FormProfileConstants.ProfileText, _ => list.HideUniversalPopup(_ => ShowProfile(list, name)));
            if (squad > 0)
                menu.RegisterMenuItem(GlobalConstants.FormSquadsConstants.ViewSquad, _ =>
                    list.HideUniversalPopup(_ => RulesContext.Client.Screens.OpenSquadInfo(squad)));
        }, arrow, at);
    }

    /// <summary>Whether a replay can be shown to anybody: by a link, or in the squad's chat.</summary>
    public static bool CanShare => Feature.CommunicationsAvailable && Feature.CanShareContentWithOthers
        && (ShareHelper.IsAvailable || LaunchOptions.get.IsTester || LibModel.Instance.Squad.IsInSquad);

    /// <summary>Lets the player show a replay to the squad, or pass on a link to it. Testers without links get its name, which F9 takes.</summary>
    /// <param name="source">The screen, as links name it.</param>
    /// <param name="shared">Called after either; true when it has left the game.</param>
    public static void Share(ToolBase list, SyncData.Replay replay, string source, Action<bool>? shared = null) =>
        list.Open(new ShareToSquadDialogTool(list.View, replay,
            ShareHelper.IsAvailable
                ? args => ShareLink(new(), replay, source, ShareToSquadDialogTool.GetCustomShareReplayMessage(args), () => shared?.Invoke(true))
            : LaunchOptions.get.IsTester ? _ => CopyName(list, replay)
            : null, () => shared?.Invoke(false), canShareToSquad: true));

    /// <param name="shared">Called if there was a link.</param>
    public static void ShareLink(LinkSharing sharing, SyncData.Replay replay, string source, string? message, Action? shared = null) =>
        sharing.Begin(new(source) { ReplayIdent = replay.ident }, link =>
        {
            if (ShareHelper.ShareReplay(replay, link, message))
                shared?.Invoke();
        });

    static void CopyName(ToolBase list, SyncData.Replay replay)
    {
        ClipboardManager.SetClipboard(replay.ident ?? "");
        list.ShowMessage(GlobalConstants.FormTVConstants.IdentCopied);
    }

    public static void ShowProfile(ToolBase list, string name)
    {
        if (UserProfileTool.CheckUserProfileToolAvailable(name, showErrorMessage: true))
            list.Open(new UserProfileTool(list.View, name, userUid: null));
    }
}
