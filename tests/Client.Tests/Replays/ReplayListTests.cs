/*
 * Opens the game's own forms for the battle log and the channels and reads the texts and buttons
 * that a player would see. The constructor sets the name, state and world that all clients of the
 * rules share, and the tests then open a tool, let it settle and look up its widgets in the scene.
 * Replay and Side make the evenings, and Row shows two of them one after the other in the same
 * widget.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The log and the channels: what their rows say, and whose list stands under which heading.</summary>
public sealed class ReplayListTests : FormTest
{
    const string Player = "Marlow", Rival = "Odalys";

    /// <summary>
    /// xUnit makes a new instance for each test, so this shared state is set again before every
    /// one.
    /// </summary>
    public ReplayListTests()
    {
        (RulesContext.Client.User.userName, App.get.AppState) = (Player, AppState.VorrakBuilder);
        RulesContext.Client.Model.world = RulesContext.Client.Model.our_world = StartingWorld.Make(RulesContext.Client.Config, 1);
    }

    /// <summary>
    /// The columns are whether the player is red, the stars of both sides, the type of battle, the
    /// word, the change of fame and whether that change is visible. A friendly battle is won 1 to 0
    /// here, but its word stays "Friendly" and its change is hidden.
    /// </summary>
    public static TheoryData<bool, int, int, BattleRoomTypes, string, string, bool> Evenings => new()
    {
        { false, 3, 1, BattleRoomTypes.vorrak, "Victory", "+30", true },
        { true, 3, 1, BattleRoomTypes.vorrak, "Victory", "+30", true },
        { true, 0, 2, BattleRoomTypes.vorrak, "Defeat", "-20", true },
        { false, 1, 1, BattleRoomTypes.vorrak, "Draw", "0", true },
        { false, 1, 0, BattleRoomTypes.friendly, "Friendly", "+30", false },
    };

    [Theory]
    [MemberData(nameof(Evenings))]
    public void A_row_tells_the_evening_from_the_players_side(bool isRed, int ours, int theirs, BattleRoomTypes type, string word, string change,
        bool showsChange)
    {
        // The row has shown another evening before.
        var row = Row(new[] { Replay(false, 3, 0), Replay(isRed, ours, theirs, type) });
        Assert.Equal((Player, Rival, $"{ours}  -  {theirs}"), (row.Our.PlayerName.text, row.Opponent.PlayerName.text, row.starsCounter.text));
        // The changes +30 and -20 come from win_fame and lose_fame in Side. The text is set even
        // where its layout is hidden.
        Assert.Equal((word, change, showsChange), (row.VictoryDefeatText.text, row.fameCounter.text, row.FameCounterLayout.Active));
    }

    [Fact]
    public void Cards_that_are_gone_and_battles_under_old_rules_are_not_offered()
    {
        var replay = Replay(false, 1, 0);
        (replay.battle_options.blue.c7, replay.battle_options.blue.c8) = (0, 999_999);
        // Of eight cards one is empty and one has an unknown number, which leaves six. The row has
        // shown a full deck before, so it must hide the other two again.
        var row = Row([Replay(false, 1, 0), replay]);
        Assert.Equal(6, row.Our.Cards.Count(card => card.Object.Active));
        Assert.True(row.ReplayButton.Object.ActiveInTree);
        // Old rules on one side are enough to withdraw both buttons, as blue still has the newest.
        replay.battle_options.red.ai_version = 22;
        row.RefreshBase(new ArenaBattleLogData { replay = replay });
        Assert.False(row.ReplayButton.Object.ActiveInTree || row.ShareButton.Object.ActiveInTree);
    }

    [Fact]
    public void Only_the_open_channels_list_is_shown_and_without_a_server_the_player_reads_why_there_is_none()
    {
        var screen = new TVTool(null, arena: 9, replayIdent: "");
        screen.SetupTool();
        Settle();
        // The lessons lie in front of the channels, as long as there are any to win.
        var window = Shown<UIFormUniversal>()!;
        window.InvokeUIAction(window.TabButtonClickedEvent, 1);
        var channel = Scene.First<UITVContentWidget>()!;
        Assert.True(channel.Pane.Failed.Active);
        // One step back and one forward lead to the channel where the walk began.
        channel.InvokeUIAction(channel.PreviousArenaEvent);
        Assert.Equal("Lanternfall", channel.ArenaName.text);
        channel.InvokeUIAction(channel.NextArenaEvent);
        Assert.Equal("Crown Regatta", channel.ArenaName.text);
        screen.Destroy();
    }

    [Fact]
    public void A_card_of_a_shared_evening_is_no_business_of_the_channel_behind_the_chat()
    {
        var (channel, chat) = (new TVTool(null, arena: 9, replayIdent: ""), new EmptyTool());
        channel.SetupTool();
        Settle();
        channel.AddChildTool(chat);
        var place = Shown<UIFormUniversal>()!.rectTransform;
        // The evening is a 3 to 0 win for the player, so seen from the rival's side it reads 0 to
        // 3.
        new ChatMessageActions(chat, () => { }).ShowReplayInfo(new() { ShareReplayData = Replay(false, 3, 0) }, place, place);
        Settle();
        var row = Scene.First<UIBattleLogPopupWidget>()!.Log;
        // The rival has shared it.
        Assert.Equal((Rival, "0  -  3"), (row.Our.PlayerName.text, row.starsCounter.text));
        Click(row.Our.Cards[0].Object);
        Assert.IsType<CardInfoTool>(chat.ChildTool);
        // Had the card opened from the channel, it would have taken the chat's place as the
        // channel's child.
        Assert.Same(chat, channel.ChildTool);
        channel.Destroy();
    }

    /// <summary>
    /// The first evening reaches the widget through the log's tool, the second by a refresh of that
    /// same widget. Anything left over from the first would show, so the array needs two.
    /// </summary>
    static UIArenaBattleLogWidget Row(SyncData.Replay[] evenings)
    {
        ReplayHelper.instance.Replays = [evenings[0]];
        new BattleLogTool(null, battleLogDataScrollingIndex: -1).SetupTool();
        Settle();
        var row = Scene.First<UIArenaBattleLogWidget>()!;
        row.RefreshBase(new ArenaBattleLogData { replay = evenings[1] });
        return row;
    }

    /// <summary>
    /// The stars are given from the player's side and turned into colours here: Replay(true, 0, 2)
    /// gives blue, the rival, 2 stars and red, the player, 0.
    /// </summary>
    static SyncData.Replay Replay(bool isRed, int ours, int theirs, BattleRoomTypes type = BattleRoomTypes.vorrak)
    {
        var (player, rival) = (Side(Player), Side(Rival));
        return new()
        {
            ident = "one",
            created_at = 1,
            battle_options = new() { blue = isRed ? rival : player, red = isRed ? player : rival, battle_type = (int)type },
            blue_stars = isRed ? theirs : ours,
            red_stars = isRed ? ours : theirs,
        };
    }

    static PlayerBattleData Side(string name)
    {
        // Both sides get the same deck and fame, so a row can only tell them apart by name, colour
        // and stars. The newest rules keep the replay on offer.
        var side = new PlayerBattleData { name = name, win_fame = 30, lose_fame = -20, ai_version = PlayerBattleData.NewestRules };
        side.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetAllDecks()[0].deck));
        return side;
    }
}
