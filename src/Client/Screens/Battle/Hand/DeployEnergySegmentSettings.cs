using Vantorel.Engine;

namespace Vorrak;

/// <summary>How one cell of the energy looks in each of its states.</summary>
public sealed class DeployEnergySegmentSettings : Thing
{
    public Sprite EmptySprite = null!;
    public Sprite EmptySelectedSprite = null!;
    public Sprite FilledSprite = null!;
    public Sprite FilledSelectedSprite = null!;
}
