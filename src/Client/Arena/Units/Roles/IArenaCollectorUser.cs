namespace Vorrak;

/// <summary>Shows how much oil it has gathered. The main renderer tells it each tick.</summary>
public interface IArenaCollectorUser
{
    void OnCollectEnergyDone();
    void UpdateFillLevelVisuals(int in_currentTick);
}
