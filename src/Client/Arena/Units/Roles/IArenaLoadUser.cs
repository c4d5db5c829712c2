namespace Vorrak;

/// <summary>Shows how far its next shot is loaded. The main renderer tells it each tick.</summary>
public interface IArenaLoadUser
{
    /// <param name="in_progress">From 0 to 1.</param>
    void SetAttackReadyProgressLevel(float in_progress);
}
