using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// The light of some layers, with their air. It falls along its object's forward direction, so it turns with it.
/// Unless told otherwise it is the dawn in which the players' colours look as they should.
/// </summary>
public sealed class Light : Component
{
    static readonly List<Light> Working = [];

    public int LayerMask { get; set; } = -1;

    /// <summary>What the key light adds where it falls.</summary>
    public Vector4 Color { get; set; } = new(0.70f, 0.58f, 0.40f, 1);

    /// <summary>What comes from above, and from below.</summary>
    public Vector4 Sky { get; set; } = new(0.60f, 0.65f, 0.78f, 1);
    public Vector4 Ground { get; set; } = new(0.44f, 0.38f, 0.44f, 1);

    /// <summary>On edges that face the sky.</summary>
    public Vector4 Rim { get; set; } = new(0.55f, 0.62f, 0.75f, 1);

    public Vector4 Fog { get; set; } = new(0.66f, 0.62f, 0.85f, 1);

    /// <summary>What it meets keeps it away from what lies behind, as far as <see cref="Shadows.Settings"/> say.</summary>
    public bool CastsShadows { get; set; }

    /// <summary>How much of the fog's colour far things take at most.</summary>
    public float FarFog { get; set; } = 0.55f;

    /// <summary>All that is seen of it, to tell whether it has changed.</summary>
    internal (Vector4, Vector4, Vector4, Vector4, Vector4, float, Quaternion) Air => (Color, Sky, Ground, Rim, Fog, FarFog, Object.Rotation);

    /// <summary>The one that shades a layer; null leaves it in plain dawn.</summary>
    internal static Light? On(int layer)
    {
        foreach (var light in Working)
            if ((light.LayerMask & 1 << layer) != 0)
                return light;
        return null;
    }

    /// <summary>The first that casts shadows on some layers.</summary>
    internal static Light? Casting(int layerMask)
    {
        foreach (var light in Working)
            if (light.CastsShadows && (light.LayerMask & layerMask) != 0)
                return light;
        return null;
    }

    protected override void OnEnabled() => Working.Add(this);

    protected override void OnDisabled() => Working.Remove(this);
}
