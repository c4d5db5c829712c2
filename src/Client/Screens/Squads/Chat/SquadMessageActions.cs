/*
 * Answers presses on replays, profiles, friendly battles, decks and cards in the squad's chat with
 * a fixed sentence passed to NotYet.Say. Follow connects each of the panel's events to its own
 * static handler through the tool, so the panel must exist by then. The handlers read neither
 * their argument nor the tool, and no state passes between them.
 */
using Vorrak;

namespace Vantorel;

/// <summary>What a press on a line of the squad's chat does when it is about a battle or a deck.</summary>
sealed class SquadMessageActions(ToolBase tool)
{
    /// <summary>
    /// A handler's parameter must match what its event delivers: a replay click brings the message
    /// itself, a replay info click the whole row.
    /// </summary>
    public void Follow(UISquadControlContentWidget panel)
    {
        tool.Subscribe(panel.ReplayClickedEvent, ReplayClickedEventHandler);
        tool.Subscribe(panel.ReplayInfoClickedEvent, ReplayInfoClickedEventHandler);
        tool.Subscribe(panel.OnChatWidgetLeftProfileEvent, OnChatWidgetLeftProfileEventHandler);
        tool.Subscribe(panel.OnChatWidgetRightProfileEvent, OnChatWidgetRightProfileEventHandler);
        tool.Subscribe(panel.OnChatWidgetFriendlyBattleClickedEvent, OnChatWidgetFriendlyBattleClickedEventHandler);
        tool.Subscribe(panel.OnChatWidgetCopyCardsPresetEvent, OnChatWidgetCopyCardsPresetEventHandler);
        tool.Subscribe(panel.OnChatPresetCardWidgetClickedEvent, OnChatPresetCardWidgetClickedEventHandler);
        tool.Subscribe(panel.BattleLogPopupCardClickedEvent, BattleLogPopupCardClickedEventHandler);
        tool.Subscribe(panel.OurProfileClickEvent, OurProfileClickEventHandler);
        tool.Subscribe(panel.OpponentProfileClickEvent, OpponentProfileClickEventHandler);
    }

    static void ReplayClickedEventHandler(SyncData.ChatMessage message) => NotYet.Say("A replay in the squad's chat does not play");

    static void ReplayInfoClickedEventHandler(UIChatMessageWidget row) => NotYet.Say("A replay in the squad's chat tells no more");

    static void OnChatWidgetLeftProfileEventHandler(UIChatMessageWidget row) => NotYet.Say("The players of a replay have no menu");

    /// <summary>
    /// Gives the same sentence as the left side, so a change of wording must be made in both, and
    /// in the two profile handlers at the end.
    /// </summary>
    static void OnChatWidgetRightProfileEventHandler(UIChatMessageWidget row) => NotYet.Say("The players of a replay have no menu");

    static void OnChatWidgetFriendlyBattleClickedEventHandler(UIChatMessageWidget row) => NotYet.Say("Challenges can't be accepted");

    static void OnChatWidgetCopyCardsPresetEventHandler(UIChatMessageWidget row) => NotYet.Say("A deck in the squad's chat can't be copied");

    /// <summary>
    /// Gets the card as a number, whereas the popup's card handler below gets the widget.
    /// </summary>
    static void OnChatPresetCardWidgetClickedEventHandler(int code) => NotYet.Say("A card in the squad's chat has no page");

    static void BattleLogPopupCardClickedEventHandler(UIDeckItemWidget card) => NotYet.Say("A card in a replay's bubble has no page");

    static void OurProfileClickEventHandler(UIArenaBattleLogWidget row) => NotYet.Say("The players of a replay have no menu");

    static void OpponentProfileClickEventHandler(UIArenaBattleLogWidget row) => NotYet.Say("The players of a replay have no menu");
}
