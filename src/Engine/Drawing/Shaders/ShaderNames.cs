namespace Vantorel.Engine;

/// <summary>Properties that the engine itself reads or writes.</summary>
static class ShaderNames
{
    public static readonly int Opacity = Shaders.Id("_Opacity");
    public static readonly int MainTexture = Shaders.Id("_MainTex");
}
