namespace Vorrak;

/// <summary>Whoever runs a world tick by tick. It knows the commands, the cards and the checkpoints.</summary>
public interface IBattleDriver
{
    /// <summary>The commands of a tick in the order of their numbers. False while some of them may still be on their way: the tick must wait.</summary>
    /// <param name="isSafePoint">No command can come any more for this tick or an earlier one, and this tick has none.</param>
    bool TryGetCommands(int tick, out IReadOnlyList<ActionData> commands, out bool isSafePoint);

    CardDeployManager GetCardManagerBySide(ActorSide side);

    /// <summary>The level that a card has in its side's deck.</summary>
    int GetCardLevelForSide(int cardCode, ActorSide side);

    BackupManager BackupManager { get; }
}
