using Vantorel.Engine;

namespace Vorrak;

/// <summary>What one effect wants a body to look like: a flash, a glow, a veil, the light of an arrival, fire.</summary>
public sealed class BodyEffect(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM type)
{
    MaterialPropertyBlockHolder? look;

    public GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM Type => type;

    /// <summary>For the effect's variant of the shader. They are seen from the next <see cref="Show"/> on.</summary>
    public PropertyBlock Values { get; } = new();

    public bool Works => look != null;

    /// <summary>Everything on the body that effects dress, with the material that it has by itself.</summary>
    public IReadOnlyList<MaterialPropertyBlockHolder.Worn> Renderers => look?.Renderers ?? [];

    public void Begin(SceneObject body)
    {
        End();
        look = MaterialPropertyBlockHolder.TakeMPB(body, this);
    }

    public void Show()
    {
        if (look.Alive())
            look.Show();
    }

    /// <param name="part">So much of the body is there to cast a shadow, from 0 to 1.</param>
    public void Shade(float part)
    {
        for (var i = 0; i < Renderers.Count; i++)
            if (Renderers[i].Renderer is MeshRenderer body)
                body.Shadow = part;
    }

    public void End()
    {
        if (look.Alive())
        {
            Shade(1);
            look.TakeBackMPB(this);
        }
        look = null;
    }
}
