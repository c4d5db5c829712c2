namespace Vorrak;

/// <summary>What testers let bots do instead of playing well.</summary>
public enum BotTest
{
    None,

    /// <summary>Both sides play the same card at the same time, each at its own place.</summary>
    TwoSameBotsBattle,

    /// <summary>Everything is free, and both sides play by chance as fast as they can.</summary>
    EpicBots,

    /// <summary>One bot judges and plays for both sides.</summary>
    AiBots,
}
