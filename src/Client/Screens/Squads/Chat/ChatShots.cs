/*
 * Opens the chat screens with invented people and lines, so that each can be pictured in a known
 * state. A shot's Show or Fill first calls ChatExamples.ComeAboard, which writes the player, the
 * squad and the members' online states into the client's rules, and only then opens the window and
 * hands it lines. Squad shots differ mostly in the Lines they override; the menu shots let their
 * base open the screen and click in it a little later. ChatExamples builds its messages from the
 * Crew table, whose index says who speaks.
 */
using Vantorel.Engine;
using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel;

/// <summary>The squad's chat</summary>
class SquadChatShot : ScreenShot
{
    public override string Name => "screen-squad-chat";

    protected virtual IEnumerable<SyncData.ChatMessage> Lines => ChatExamples.Table();

    protected override void Show()
    {
        ChatExamples.ComeAboard();
        // Table and Battles are iterators, so no line is made here yet. That happens at ToList in
        // the window's callback, when ComeAboard has already set up the state that the rows read.
        new Opener(Lines).SetupTool();
    }

    sealed class Opener : ToolBase
    {
        public Opener(IEnumerable<SyncData.ChatMessage> lines) : base(null) =>
            HasWindow<UISquadControlContentWidget>(new UWData { ShowNeonBorder = true, IsTall = true }, (panel, window) =>
            {
                window.SetFormTitle(GlobalConstants.FormSquadsConstants.ChatOfSquad);
                Subscribe(panel.MenuClickEvent, () => new SquadMenu(this).Open(panel.MenuPopupPosition));
                panel.CurrentMode = UISquadControlContentWidget.Mode.SquadControl;
                panel.ShowHideChat(true);
                panel.ShowHideBottomText(false);
                panel.Refresh();
                // Run through once and kept, so that the count used for the jump belongs to the
                // very lines that are shown.
                var shown = lines.ToList();
                // Subscribed before the list is filled, or the event could pass unheard. The jump
                // goes to the newest line: the six of Table give index 5.
                Subscribe(panel.ChatScrollPopulatedEvent, () => panel.ChatScrollList.JumpTo(shown.Count - 1));
                panel.UpdateChatScrollList(shown, dontCheckSpinner: true, canShareContentWithOthers: true);
            });
    }
}

/// <summary>What there is to watch</summary>
sealed class SquadChatBattlesShot : SquadChatShot
{
    public override string Name => "screen-squad-chat-battles";

    protected override IEnumerable<SyncData.ChatMessage> Lines => ChatExamples.Battles();
}

/// <summary>A squad that has not found its words yet</summary>
sealed class SquadChatEmptyShot : SquadChatShot
{
    public override string Name => "screen-squad-chat-empty";

    protected override IEnumerable<SyncData.ChatMessage> Lines => [];
}

/// <summary>What can be done about the squad, while a message comes</summary>
sealed class SquadMenuShot : SquadChatShot
{
    public override string Name => "screen-squad-menu";

    protected override void Show()
    {
        base.Show();
        // The panel is looked up when the time has come, not when the wait is set, and the click
        // goes through the same event that Opener has subscribed to.
        wzTimer.Wait(0.5f, static () =>
        {
            var panel = Scene.First<UISquadControlContentWidget>()!;
            panel.InvokeUIAction(panel.MenuClickEvent);
        });
        // Counted from the same moment as the click, so it comes 0.7 seconds after the menu was
        // asked for.
        wzTimer.Wait(1.2f, static () => App.get.ShowMessage("Ferry Ann sends you 2 Deckhands."));
    }
}

/// <summary>Everybody talks while an opponent is sought.</summary>
class GlobalChatShot : ScreenShot
{
    public override string Name => "screen-global-chat";

    protected override void Show()
    {
        ChatExamples.ComeAboard();
        var screen = new GlobalChatTool(null);
        screen.SetupTool();
        // The lines are given straight to the panel and not through GlobalChatHelper, after the
        // tool has been set up with its own history or loading state.
        screen.GetInvariantContentObject<UIGlobalChatContentWidget>(static (panel, _) =>
            panel!.UpdateChatScrollList([.. ChatExamples.Talk(ChatMessageMode.GlobalChatMessage)], dontCheckSpinner: true, canShareContentWithOthers: true));
    }
}

/// <summary>Somebody has talked of biscuits once too often.</summary>
sealed class SpeakerMenuShot : GlobalChatShot
{
    public override string Name => "screen-global-chat-menu";

    protected override void Show()
    {
        base.Show();
        // Index 2 in Talk is Old Tansy's line about the good biscuit. The row there must have a
        // ChatLinePart, or this throws.
        wzTimer.Wait(0.5f, static () => Scene.First<UIGlobalChatContentWidget>()!.Rows().ElementAt(2).Part<ChatLinePart>()!.Sender.OnMenuClick());
    }
}

/// <summary>A chat in passing</summary>
class WaitingChatShot(string name, UIFormVorrakBattleStart.Mode mode) : BattleStartShot(name, mode, waits: true)
{
    /// <summary>
    /// Gives the plain picture its name and mode; LeagueSearchShot passes its own pair to the
    /// primary constructor instead and shares Fill.
    /// </summary>
    public WaitingChatShot() : this("battle-search-chat", UIFormVorrakBattleStart.Mode.ChatWithOpenChatButon) { }

    protected override void Fill(UIFormVorrakBattleStart form)
    {
        ChatExamples.ComeAboard();
        base.Fill(form);
        var chat = form.ChatsDisplayManager;
        // Both chats are declared available by hand, so the picture does not depend on being in a
        // room of the server.
        chat.SquadChatIsAvailable = chat.GlobalChatIsAvailable = true;
        chat.CurrentChatMode = UIChatDisplayManager.ChatMode.SquadChat;
        chat.ShowHide(true, showOpenChatButtonGroup: true);
        chat.ShowLines([.. ChatExamples.Talk(ChatMessageMode.Message)]);
    }
}

/// <summary>The same on an evening of the league</summary>
sealed class LeagueSearchShot() : WaitingChatShot("battle-search-league", UIFormVorrakBattleStart.Mode.ChatWithOpenChatButonWithLeagueInfo);

/// <summary>A squad and what it says, for pictures and tests.</summary>
static class ChatExamples
{
    /// <summary>
    /// Stands both in the members' online states and in the text of the Asking, so the two agree.
    /// </summary>
    const int Card = 150009;

    /// <summary>
    /// Line takes an index into this table, so reordering it changes who says what. Index 0 has to
    /// stay Marlow, whom ComeAboard makes the player; his lines are the player's own.
    /// </summary>
    static readonly (string Name, SquadMemberRole Role, int Level)[] Crew =
    [
        ("Marlow", SquadMemberRole.sergeant, 7), ("Tamsin Roe", SquadMemberRole.commander, 11), ("Old Tansy", SquadMemberRole.general, 9),
        ("Ferry Ann", SquadMemberRole.recruit, 4), ("Юля Свечкина", SquadMemberRole.major, 8),
    ];

    static RulesContext Rules => RulesContext.Client;

    /// <summary>The player is Marlow, Bosun of the Red Gannets.</summary>
    public static void ComeAboard()
    {
        ResourcesBarShot.OpenBar("practised");
        (Rules.User.userName, Rules.User.displayName, Rules.User.level) = ("Marlow", "Marlow", 7);
        // Whoever asks wants Deckhands, and has got some.
        foreach (var (name, _, _) in Crew)
            Rules.Onlines.UpdateOnlineState(name, new()
            {
                ["dnts"] = new JsonMap { ["cc"] = Card, ["l"] = 20, ["ll"] = 7, ["ul"] = 4 },
                ["dntus"] = new JsonMap { ["Marlow"] = 1 },
                ["ddl"] = new JsonMap { ["l"] = 60, ["c"] = 2 },
            }, version: 1, force: true);
        var badge = new SyncData.Badge { IconIndex = 3, BorderIndex = 2, BackIndex = 5 };
        badge.UpdateColorByIndex(Rules.Config.Constants, 2);
        var squad = Rules.Model.Squad;
        squad.squadId = 1;
        squad.OurSquadBasicInfo = new() { id = 1, name = "Red Gannets", badge = badge };
        // Members come from Crew, so the list and members_count can't drift apart. Fame follows
        // the level: Marlow at level 7 gets 7 * 120 = 840.
        squad.OurSquadInfo = new()
        {
            id = 1,
            name = "Red Gannets",
            badge = badge,
            total_fame = 5340,
            members_count = Crew.Length,
            members = [.. Crew.Select(one => new SyncData.SquadMember { name = one.Name, type = (int)one.Role, level = one.Level, fame = one.Level * 120 })],
        };
    }

    /// <summary>Words, a notice, an Asking and a deck.</summary>
    public static IEnumerable<SyncData.ChatMessage> Table()
    {
        // The last argument is the age in seconds. It falls from line to line, from 9000 (two and
        // a half hours) to 20, which keeps the list oldest first.
        yield return Line(2, "Kettle's on. Who is up for an evening?", 9000);
        yield return Line(0, "Me, after the biscuits.", 8600);
        var notice = Kind(Line(1, "squad_notice_aboard", 7200), ChatMessageMode.MessageToRoom);
        notice.message_params = ["Ferry Ann"];
        yield return notice;
        // ChatAskingPart takes the card from Ferry Ann's online state and not from this text, so
        // the row needs what ComeAboard has stored for her.
        yield return Kind(Line(3, $"{Card}", 3000), ChatMessageMode.DonateMessage);
        // Without Preset and its Cards, ChatDeckPart would log an error and leave the row
        // unfilled.
        var deck = Kind(Line(1, "", 2400), ChatMessageMode.CardsPreset);
        deck.Preset = new() { AverageCost = 3.4f, Cards = new(Rules.Presets.GetTechsForPresetNew(1)) };
        yield return deck;
        // Mixes tags, colour marks, something like a text key and Cyrillic, to show whether a
        // player's words stay untouched.
        yield return Line(0, "<b>#G</b> ds_yes Жук, exactly as typed.", 20);
    }

    /// <summary>A replay, and friendly evenings in each state.</summary>
    public static IEnumerable<SyncData.ChatMessage> Battles()
    {
        // One replay serves all four rows; Friendly takes the battle's options from it.
        var replay = ReplayExamples.Make(5);
        var shown = Kind(Line(4, "Look at the teapot near the end!", 1300), ChatMessageMode.ShareReplayMessage);
        shown.ShareReplayData = replay;
        yield return shown;
        yield return Friendly(2, FriendlyBattleState.ENDED, 700, replay);
        yield return Friendly(4, FriendlyBattleState.STARTED, 200, replay);
        yield return Friendly(1, FriendlyBattleState.CREATED, 20, replay);
    }

    public static IEnumerable<SyncData.ChatMessage> Talk(ChatMessageMode kind)
    {
        string[] words =
        [
            "Ahoy!", "Has anybody seen my left boot? It was on deck this morning, next to the big lamp, and now there is only a biscuit.",
            "That was a good biscuit.", "Evening, all.", "The moths have eaten my sail again.", "Then sail with the moths.",
            "Good wind tonight!", "And to you.",
        ];
        // The speaker wraps round after five, so the sixth line is Marlow's again. Ages run from
        // 4000 down to 4000 - 7 * 480 = 640; with nine or more lines they would near zero and then
        // lie in the future.
        return words.Select((text, i) =>
        {
            var line = Kind(Line(i % Crew.Length, text, 4000 - i * 480), kind);
            // Crew 0 and 1 are of the player's squad, 2 is of another, and 3 and 4 have none, so
            // the rows show each case.
            line.sender_squad_name = (i % Crew.Length) switch { 0 or 1 => "Red Gannets", 2 => "Wind Otters", _ => null };
            return line;
        });
    }

    /// <summary>
    /// The age doubles as the id, so two lines of one list need different ages.
    /// </summary>
    static SyncData.ChatMessage Line(int who, string text, int ago) => new()
    {
        id = ago,
        type = ChatMessageMode.Message,
        message = text,
        sender_name = Crew[who].Name,
        sender_uid = Crew[who].Name,
        sender_level = Crew[who].Level,
        sender_squad_role = (int)Crew[who].Role,
        timestamp = Rules.ServerTimeSec - ago,
    };

    /// <summary>
    /// Changes the line it is given and returns that same one, for use inside an expression.
    /// </summary>
    static SyncData.ChatMessage Kind(SyncData.ChatMessage line, ChatMessageMode kind)
    {
        line.type = kind;
        return line;
    }

    /// <summary>
    /// Blue gets the sender's name because ChatFriendlyPart looks for the sender among the two
    /// sides and shows the other; here that is red. The filled ident keeps the replay button of an
    /// ended battle from turning grey.
    /// </summary>
    static SyncData.ChatMessage Friendly(int who, FriendlyBattleState state, int ago, SyncData.Replay replay)
    {
        var line = Kind(Line(who, "", ago), ChatMessageMode.FriendlyBattleMessage);
        var options = replay.battle_options;
        options.blue = options.blue with { name = line.sender_name };
        line.msg_data = new() { battle_id = ago, msg_state = state, ident = "example", data = new() { battle_options = options } };
        return line;
    }
}
