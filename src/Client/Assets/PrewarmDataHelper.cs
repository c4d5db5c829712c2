namespace Vorrak;

/// <summary>Knows what every battle needs, whichever cards are played.</summary>
public sealed class PrewarmDataHelper : ClassSingleton<PrewarmDataHelper>
{
    /// <summary>The sounds of the towers are not among them: those belong to the player's level.</summary>
    public IReadOnlyList<string> StandartBattleSoundNameListForPrewarm { get; } =
    [
        "phase_start", "card_pick", "card_back", "card_refused", "oil_full", "trick_ready", "pennant", "gui_card_fly_start", "button_click",
        "build_tower_deploy", "build", "collapse", "thud", "unwind", "scrap", "Buildings_destroyBig", "Buildings_destroyMid", "Buildings_destroyLittle",
        "Hero_Activation", "Hero_Death", "Hero_Deploy", "battle_star", "gui_emotion_text_received",
        "phase_double_oil", "phase_overtime", "phase_countdown", "phase_countdown_last", "phase_end",
    ];
}
