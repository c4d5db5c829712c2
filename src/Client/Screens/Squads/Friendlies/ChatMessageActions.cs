using Vantorel.Engine;
using Arrow = Vantorel.UIUniversalPopupWidget.ArrowPosition;
using BattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel;

/// <summary>
/// What a press on a line of the squad's chat does, if the line is more than words: a deck, a friendly evening, or a replay. The chat's tab hears the
/// presses and calls these. A line that holds nothing of the kind does nothing.
/// </summary>
/// <param name="tab">The screen that shows the chat.</param>
/// <param name="refresh">Shows the chat's list anew.</param>
public sealed class ChatMessageActions(ToolBase tab, Action refresh)
{
    const float DeckPivot = 0.22f, InfoPivot = 0.95f;

    static readonly LibModel Model = LibModel.Instance;

    // A deck

    public void OpenCard(int code)
    {
        if (PresetManager.Instance.GetAllFoundCards().Find(found => found.Code == code) is { Code: > 0 } card)
            tab.Open(new CardInfoTool(tab.View, code, card.Level, dontShowProgress: true));
        else
            DeckCopying.ShowClosedMessage(tab, code);
    }

    /// <summary>Asks over which of the player's own decks it is copied.</summary>
    /// <param name="marker">At what the question points.</param>
    public void CopyDeck(ChatRow row, UIRect marker)
    {
        if (row.Message.Preset?.Cards is not { } cards)
            return;
        if (GetFirstUnavailableCardCode(cards, row.CardsAvailability) is var missing and not -1)
            DeckCopying.ShowClosedMessage(tab, missing);
        else
            DeckCopying.AskForPreset(tab, marker, new(cards), DeckPivot);
    }

    /// <returns>-1 when the player has them all.</returns>
    public static int GetFirstUnavailableCardCode(IReadOnlyDictionary<string, int> cards, IReadOnlyList<bool>? availability) =>
        cards.Values.Where((_, place) => availability?.ElementAtOrDefault(place) != true).FirstOrDefault(-1);

    // A friendly evening

    /// <summary>Accepts the challenge, watches the evening, or plays its replay: whatever there is by now.</summary>
    public void EnterFriendlyBattle(SyncData.ChatMessage line)
    {
        if (line.msg_data is not { battle_id: not 0 and var battle } data)
            return;
        if (data.msg_state == BattleState.ENDED)
        {
            if (string.IsNullOrEmpty(data.ident))
                wzLog.Error(this, "Ident is null");
            else
                ReplayHelper.instance.PlayReplay(data.ident);
        }
        else if (data.msg_state == BattleState.STARTED)
            Watch(tab, battle);
        else if (Model.Squad.IsSquadMemberOnline(line.sender_name ?? ""))
            tab.friendly_battle_mode(new() { ["battle_id"] = battle });
        else
        {
            tab.ShowMessage(GlobalConstants.DialogStrings.FriendlyBattleOwnerIsOffline, MessageDetailsType.Critical);
            refresh();
        }
    }

    /// <summary>Watches a member's evening.</summary>
    public static void Watch(ToolBase screen, int battle) =>
        screen.friendly_battle_mode(new() { ["battle_id"] = battle, [ScanAction.CUSTOM_ACTION_NAME] = ScanAction.SPECTATOR_JOIN_ACTION_NAME });

    // A replay

    public void PlayReplay(SyncData.ChatMessage line)
    {
        if (line.ShareReplayData is not { battle_options: var options } replay)
            return;
        if (!options.blue.AIVersionSupported() || !options.red.AIVersionSupported())
            tab.ShowMessage(GlobalConstants.SquadErrorCodes.ReplayIsNotAvailable, MessageDetailsType.Critical);
        else
            ReplayHelper.Prepare(tab, replay, () => !tab.IsDestroying, () => ReplayScreens.PlayFromLobby(replay));
    }

    /// <summary>Shows in a bubble how the evening went, and with which decks.</summary>
    /// <param name="above">Where it points when it opens upwards.</param>
    /// <param name="below">The same for downwards.</param>
    public void ShowReplayInfo(SyncData.ChatMessage line, UIRect above, UIRect below)
    {
        var opensDown = IsInUpperHalf(below);
        if (line.ShareReplayData is { } replay)
            tab.ShowUniversalPopup<UIBattleLogPopupWidget>(popup =>
            {
                tab.Subscribe(popup.CardClickEvent, card => ReplayScreens.ShowCard(tab, card));
                tab.Subscribe(popup.OurProfileClickEvent, row => ShowMenu(row.OurData, row.Our.Popup, Arrow.left));
                tab.Subscribe(popup.OpponentProfileClickEvent, row => ShowMenu(row.OpponentData, row.Opponent.Popup, Arrow.right));
                popup.Log.RefreshBase(new ArenaBattleLogData { replay = replay, Player = SenderOf(line, replay).Player.name, ShowButtons = false });
            }, opensDown ? Arrow.top : Arrow.bottom, opensDown ? below : above, InfoPivot);
    }

    public void ShowSenderMenu(SyncData.ChatMessage line, UIRect marker)
    {
        if (line.ShareReplayData is { } replay)
            ShowMenu(SenderOf(line, replay), marker, Arrow.left);
    }

    public void ShowOpponentMenu(SyncData.ChatMessage line, UIRect marker)
    {
        if (line.ShareReplayData is { } replay)
            ShowMenu(OpponentOf(line, replay), marker, Arrow.right);
    }

    static bool IsInUpperHalf(UIRect marker) => UICamera.get.Camera.ToScreen(marker.Object.Position).Y > Window.Height / 2f;

    // Nobody needs a door to themselves.
    void ShowMenu((PlayerBattleData Player, int Squad) whose, UIRect marker, Arrow arrow) =>
        ReplayScreens.ShowPlayerMenu(tab, whose.Player.name == UserInfo.Instance.userName ? "" : whose.Player.name ?? "",
            whose.Squad == Model.Squad.squadId ? 0 : whose.Squad, marker, arrow);

    void ShowMenu(PlayerBattleData player, UIRect marker, Arrow arrow) => ShowMenu((player, player.squad?.id ?? 0), marker, arrow);

    static (PlayerBattleData Player, int Squad) SenderOf(SyncData.ChatMessage line, SyncData.Replay replay) =>
        line.SenderSideIsBlueInReplay ? (replay.battle_options.blue, replay.blue_squad_id) : (replay.battle_options.red, replay.red_squad_id);

    static (PlayerBattleData Player, int Squad) OpponentOf(SyncData.ChatMessage line, SyncData.Replay replay) =>
        line.SenderSideIsBlueInReplay ? (replay.battle_options.red, replay.red_squad_id) : (replay.battle_options.blue, replay.blue_squad_id);
}
