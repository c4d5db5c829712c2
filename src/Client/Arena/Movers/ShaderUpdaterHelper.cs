using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets clips move a colour of its renderer, which they can't reach by themselves.</summary>
public sealed class ShaderUpdaterHelper : Component
{
    /// <summary>As the shader calls it.</summary>
    public string ColorPropertyName = "";

    public Vector4 CurrentAnimationColorValue = Vector4.One;

    /// <summary>While it is off, the renderer keeps the colour that it has.</summary>
    public bool UpdateShader = true;

    // Clips have moved by then.
    protected override void OnLateFrame()
    {
        if (UpdateShader)
            Object.Get<Renderer>()?.SetValue(Shaders.Id(ColorPropertyName), CurrentAnimationColorValue);
    }
}
