using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Something that a canvas draws into a rectangle. A bare one draws nothing, but still takes the pointer.
/// </summary>
public class Graphic : Component
{
    static readonly List<Graphic> Fading = [];

    Vector4 color = Vector4.One;
    Vector4 tint = Vector4.One;
    Material? material;

    Vector4 fadeFrom;
    Vector4 fadeTo;
    float fadeTime;
    float fadeSeconds;

    /// <summary>Red, green, blue and opacity, from 0 to 1.</summary>
    public Vector4 Color { get => color; set => Set(ref color, value); }

    /// <summary>Draws it in another way than plainly.</summary>
    public Material? Material { get => material; set => Set(ref material, value); }

    /// <summary>Whether the pointer can hit it. What is transparent is still hit.</summary>
    public bool PointerTarget { get; set; } = true;

    public UIRect Rect => Object.Rect!;

    /// <summary>Lets a tint that multiplies the colour pass over into another one, in game time.</summary>
    public void FadeColor(Vector4 to, float seconds, bool alphaToo)
    {
        (fadeFrom, fadeTo) = (tint, alphaToo ? to : to with { W = tint.W });
        (fadeTime, fadeSeconds) = (0, seconds);
        if (seconds > 0)
        {
            if (!Fading.Contains(this))
                Fading.Add(this);
            return;
        }
        Fading.Remove(this);
        Set(ref tint, fadeTo);
    }

    /// <summary>Writes what it draws, in the space of its rectangle. Called when something has changed.</summary>
    protected virtual void Build(Quads quads) { }

    /// <summary>The length along an axis at which its content is shown best.</summary>
    protected internal virtual float PreferredSize(int axis) => Rect.OwnSize[axis];

    /// <summary>The texture that its quads show.</summary>
    protected internal virtual Texture Picture => Atlas.Texture;

    /// <summary>Where that texture is white, for quads that have colours and no picture.</summary>
    protected static Vector2 PlainSpot => Atlas.White;

    /// <summary>The material that its quads are drawn with; null for plain ones.</summary>
    internal virtual Material? DrawnWith => material;

    /// <summary>The colour to write into vertices.</summary>
    protected internal Rgba VertexColor => Rgba.From(color * tint);

    /// <summary>The opacity of that colour.</summary>
    protected internal float Opacity => color.W * tint.W;

    /// <summary>How many pixels one unit is long where it is drawn.</summary>
    public float Density { get; internal set; } = 1;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>Has it written anew in this frame.</summary>
    protected internal void MarkChanged() => Changed = true;

    internal bool Changed { get; set; } = true;

    internal void BuildInto(Quads quads)
    {
        Build(quads);
        foreach (var component in Object.ComponentList)
            if (component is QuadsEffect { Works: true } effect)
                effect.Change(quads);
    }

    internal override void OnAttached()
    {
        var rect = Object.Rect ?? Object.Add<UIRect>();
        if (rect.Graphic.Alive())
            throw new InvalidOperationException($"{Object.Path} already has a graphic: {rect.Graphic.GetType().Name}");
        rect.Graphic = this;
    }

    internal static void Reset() => Fading.Clear();

    internal static void AdvanceFades()
    {
        for (var i = Fading.Count - 1; i >= 0; i--)
        {
            var one = Fading[i];
            one.fadeTime += Clock.Delta;
            var part = Math.Min(1, one.fadeTime / one.fadeSeconds);
            one.Set(ref one.tint, Vector4.Lerp(one.fadeFrom, one.fadeTo, part));
            if (part == 1 || one.Gone)
                Fading.RemoveAt(i);
        }
    }
}
