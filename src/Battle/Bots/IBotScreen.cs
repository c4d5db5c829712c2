namespace Vorrak;

/// <summary>The battle screen, through which a bot plays like a person.</summary>
public interface IBotScreen
{
    /// <summary>Plays a card for the earliest tick; false when it can't be played.</summary>
    bool UseCard(int x, int y, int code, int level, ActorSide side);

    /// <summary>Shows an emoticon as if it had come from the server.</summary>
    void EmoticonReceivedHandler(EmoticonData data);

    /// <summary>The first battle of a new player has left its explanations behind.</summary>
    bool TutorialBattleStarted { get; }
}
