using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The light that leaks out of a crate: its colour tells how rare the card is that comes next.</summary>
public sealed class CrateLight : Component, ILocalAnimationSpeedChangable
{
    /// <summary>How much of the way to the next colour is left after a second.</summary>
    const float Rest = 1e-6f;

    /// <summary>What shines in that colour.</summary>
    public List<Graphic> Lit = [];

    /// <summary>Lets it leak while the lid strains.</summary>
    public ClipPlayer LeakClips = null!;

    // Of mere resources, then from common to legendary cards
    public Vector4 Plain = Vector4.One, Common = Vector4.One, Rare = Vector4.One, Epic = Vector4.One, Legendary = Vector4.One;

    Vector4 color = Vector4.One, wanted = Vector4.One;

    /// <param name="rarity">Null for resources.</param>
    public void Show(RarityType? rarity) => wanted = rarity switch
    {
        null => Plain,
        RarityType.Rare => Rare,
        RarityType.Epic => Epic,
        RarityType.Legendary => Legendary,
        _ => Common,
    };

    public void ChangeSpeed(float speed)
    {
        foreach (var clip in LeakClips.States)
            clip.Speed = speed;
    }

    protected override void OnFrame()
    {
        if (color == wanted)
            return;
        color = Vector4.Distance(color, wanted) < 0.01f ? wanted : Vector4.Lerp(wanted, color, MathF.Pow(Rest, Clock.UnscaledDelta));
        foreach (var graphic in Lit)
            graphic.Color = color;
    }
}
