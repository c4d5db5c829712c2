/*
 * Fills a chat row for a friendly battle, whose look follows msg_state. Show sets the title,
 * prompt and button for that state and calls ShowOpponent once the battle has begun. The opponent
 * is not sent as such but worked out from the two sides in the battle's options.
 */
using Vantorel.Engine;
using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel;

/// <summary>A friendly evening: a challenge that somebody may accept, then the battle to watch, at last its replay.</summary>
public sealed class ChatFriendlyPart : ChatPart
{
    public UIChatSenderWidget Sender = null!;

    /// <summary>"Friendly evening", and the rules if they are special.</summary>
    public WzText FriendlyBattleTitleTextSprite = null!;

    /// <summary>Asks who will come, or says that there is a replay.</summary>
    public WzText FriendlyBattleMessageTextSprite = null!;

    public SceneObject FriendlyBattleOpponentVSGroup = null!;
    public WzText FriendlyBattleOpponentLevelTextSprite = null!, FriendlyBattleOpponentNameTextSprite = null!;
    public UISelectableItem FriendlyBattleButton = null!;

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        if (message.msg_data is not { } battle)
        {
            wzLog.Error(this, $"A friendly battle without its data: {Json.Write(message)}");
            return;
        }
        Sender.ShowMember(message);
        // Any state other than STARTED and ENDED counts as a challenge still open, here and in the
        // button's text below.
        var (mode, wasFought) = (ModeName(battle.data.battle_options), battle.msg_state is FriendlyBattleState.STARTED or FriendlyBattleState.ENDED);
        FriendlyBattleTitleTextSprite.text = GlobalConstants.FormSquadsConstants.FriendlyBattleWidgetTitleText + (mode == "" ? "" : $": #O{mode}##");
        FriendlyBattleMessageTextSprite.text = battle.msg_state == FriendlyBattleState.ENDED ? GlobalConstants.ShareStrings.ReplaySharePrompt
            : wasFought ? "" : GlobalConstants.FormSquadsConstants.FriendlyBattleLookingText;
        // A started battle has no prompt, so the empty text is switched off.
        FriendlyBattleMessageTextSprite.Object.Active = FriendlyBattleMessageTextSprite.text != "";
        FriendlyBattleOpponentVSGroup.Active = wasFought;
        if (wasFought)
            ShowOpponent(message.sender_name, battle.data.battle_options);
        FriendlyBattleButton.Text = battle.msg_state switch
        {
            FriendlyBattleState.STARTED => GlobalConstants.FormSquadsConstants.FriendlyBattleSeeText,
            FriendlyBattleState.ENDED => GlobalConstants.BattleLogConstants.Replay,
            _ => GlobalConstants.FormSquadsConstants.FriendlyBattleBtnText,
        };
        // An ended battle without an ident has no replay to name, so its button turns grey.
        FriendlyBattleButton.SetGrayScale(battle.msg_state == FriendlyBattleState.ENDED && string.IsNullOrEmpty(battle.ident));
        // Players can't accept or watch their own challenge from here, but may see its replay once
        // it has ended.
        FriendlyBattleButton.SetActive(!message.IsItOurs(Rules) || battle.msg_state == FriendlyBattleState.ENDED);
    }

    /// <summary>
    /// Empty when the mode has no config or no name, and then the title gets no colon.
    /// </summary>
    static string ModeName(in BattleOptions options) =>
        GameModeSettings.GetGameModeConfigByFunction(Rules.Config, options.extra?.mode ?? "")?.Get("name", "") is { Length: > 0 } name
            ? L10N.GetLocalizedOrInputValue(name) : "";

    void ShowOpponent(string? sender, in BattleOptions options)
    {
        // If the sender is blue, red is the opponent, and the other way round. If neither name
        // matches, the default side leaves the name empty.
        var opponent = options.blue.name == sender ? options.red : options.red.name == sender ? options.blue : default;
        FriendlyBattleOpponentNameTextSprite.text = opponent.GetDisplayUserName() ?? "";
        // The name is styled by the opponent's role in the player's squad, looked up by account
        // name and not by the displayed one.
        FriendlyBattleOpponentNameTextSprite.WzFontStyle = Sender.StyleOf(Rules.Model.Squad.GetSquadMemberRole(opponent.name ?? ""));
        FriendlyBattleOpponentLevelTextSprite.text = StringUtils.TextForm(opponent.player_lvl);
    }
}
