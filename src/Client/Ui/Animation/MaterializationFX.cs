using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A lamp that circles before a picture of the interface and brings out its relief, also while the game stands still.</summary>
public sealed class MaterializationFX : Component
{
    const string USE_GRAYSCALE = "USE_GRAYSCALE_ON";

    static readonly int FakeLightDirection = Shaders.Id("_FakeLightDirection");

    Material? own, lit;
    float turned;

    /// <summary>Degrees by which the light comes from the side, and by which it circles each second.</summary>
    public float Angle = 20, Speed = 80;

    /// <summary>The picture has lost its colours.</summary>
    public bool IsGrayscaleMode
    {
        get;
        set
        {
            field = value;
            lit?.Keyword(USE_GRAYSCALE, value);
        }
    }

    protected override void OnEnabled()
    {
        own = Object.Get<Graphic>()?.Material;
        if (own == null)
            return;
        lit = new Material(own);
        lit.Keyword(USE_GRAYSCALE, IsGrayscaleMode);
        Object.Get<Graphic>()!.Material = lit;
        turned = 0;
    }

    protected override void OnFrame()
    {
        if (lit == null)
            return;
        turned = (turned + Speed * Clock.UnscaledDelta) % 360;
        var light = Vector3.Transform(Vector3.UnitZ, Turn.About(Vector3.UnitZ, turned) * Turn.About(Vector3.UnitX, Angle));
        // The lamp doesn't turn with the picture.
        lit.Set(FakeLightDirection, new Vector4(Object.DirectionToLocal(light), 0));
    }

    protected override void OnDisabled()
    {
        if (lit == null)
            return;
        Object.Get<Graphic>()!.Material = own;
        lit.Dispose();
        lit = null;
    }
}
