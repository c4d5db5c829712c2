namespace Vantorel.Engine;

/// <summary>Copies a scene and draws a dark line where an actor's picture ends.</summary>
static class InkPass
{
    static readonly int Strength = Shaders.Id("_Strength");

    static Material? material;

    public static void Draw(RenderTexture scene, float strength)
    {
        material ??= new Material(Shaders.Need("Ink"));
        material.Set(Strength, strength);
        Engine.Draw.Over(material, scene);
    }
}
