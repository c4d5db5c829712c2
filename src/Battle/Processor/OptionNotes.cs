namespace Vorrak;

/// <summary>
/// What a battle's options say in their free parameters. A battle that begins on a player's machine notes there what only that machine
/// knows, so that its options and commands are enough to fight it again anywhere.
/// </summary>
public static class OptionNotes
{
    public const string TournamentMode = "tournament_mode";
    const string Learner = "learner", Setup = "setup", BotActivity = "bot_activity";

    /// <summary>The side whose player still learns the game; none in all other battles.</summary>
    public static ActorSide? LearnerIn(in BattleOptions options) => options.parameters?.Get(Learner, "") switch
    {
        nameof(ActorSide.b) => ActorSide.b,
        nameof(ActorSide.r) => ActorSide.r,
        _ => null,
    };

    /// <summary>The script function that the battle asks for, if it asks for one.</summary>
    public static string? ModeOf(in BattleOptions options) => options.parameters?.Get(Setup, "") is { Length: > 0 } setup ? setup : options.extra?.mode;

    /// <summary>The options of a battle that a script function sets up alone.</summary>
    public static BattleOptions ForSetup(string function, in PlayerBattleData blue, in PlayerBattleData red) =>
        new() { blue = blue, red = red, parameters = new() { [Setup] = function } };

    /// <summary>How far the server's bot holds back in this battle.</summary>
    public static BotActivityFeatures BotActivityIn(in BattleOptions options) => (BotActivityFeatures)(options.parameters?.Get(BotActivity, 0) ?? 0);

    /// <summary>The note that lets the server's bot hold back; none where it doesn't.</summary>
    public static JsonMap? For(BotActivityFeatures activity) => activity == 0 ? null : new() { [BotActivity] = (int)activity };

    /// <param name="side">The side of the player on this machine.</param>
    public static void Write(ref BattleOptions options, BattleContext context, ModeChoice choice, ActorSide side)
    {
        var notes = new JsonMap();
        if (!context.TutorialCompleted)
            notes[Learner] = $"{side}";
        else if (choice.OfflineMode != "")
        {
            options.extra = new() { mode = choice.OfflineMode };
            notes[TournamentMode] = (int)TournamentLevels.minimum_levels;
        }
        if (context.TournamentMode)
            notes[TournamentMode] = (int)TournamentLevels.fixed_levels;
        var asked = ModeOf(options) ?? "";
        if (choice.FunctionFor("", asked, isLocal: true) is var function && function != asked)
            notes[Setup] = function;
        if (notes.Count > 0)
            options.parameters = new([.. (options.parameters ?? []).Where(note => !notes.ContainsKey(note.Key)), .. notes]);
    }
}
