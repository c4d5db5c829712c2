using Vantorel.Engine;

namespace Vorrak;

/// <summary>The monitor in the middle of the desk: the arena where the player fights next, as a battle shows it.</summary>
public sealed class CockpitArenaMonitor : Component
{
    public RawImage Picture = null!;
    public WzText ArenaName = null!, Shine = null!;

    public void Show(int arena, int shine) => (ArenaName.text, Shine.text) = (L10N.GetArenaName($"{arena}", null), L10N.ToDigitNumber(shine));
}
