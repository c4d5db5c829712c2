using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What is left of a paper moon that bursts: the light goes out of its scraps, and then they burn away.</summary>
public sealed class MegaOrbSphereDestroyViewController : Component
{
    static readonly Vector4 dark = Colors.Parse("#3B3468");

    readonly BodyEffect shade = new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.HIGHLIGHT);
    readonly List<ModelRenderer> scraps = [];
    float age;

    public ArenaPhisxExplosionParts PhisXParts = null!;

    /// <summary>The blast: metres a second in its middle, from the least to the most, and how far it reaches.</summary>
    public Vector2 ExplosionForceRange;
    public float ExplosionRadius;

    /// <summary>How long the light takes to go out, in seconds.</summary>
    public float ColorFadeoutTimelenght = 0.5f;

    /// <param name="palette">The colours that the moon had last.</param>
    public void Setup(string palette)
    {
        if (scraps.Count == 0)
            Object.GetAllBelow(scraps, inactiveToo: true);
        foreach (var scrap in scraps)
            scrap.Palette = palette;
        age = 0;
        shade.Begin(Object);
        PhisXParts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
        PhisXParts.AddExplosion(Chance.Range(ExplosionForceRange.X, ExplosionForceRange.Y), Object.Position, ExplosionRadius);
    }

    protected override void OnFrame()
    {
        if (!shade.Works)
            return;
        age += Clock.Delta;
        shade.Values.Set(ShaderPropertyIDHolder.HighlightColor, dark with { W = 0.75f * Math.Min(1, age / ColorFadeoutTimelenght) });
        shade.Show();
    }

    protected override void OnDisabled()
    {
        shade.End();
        PhisXParts.OnRelease();
    }
}
