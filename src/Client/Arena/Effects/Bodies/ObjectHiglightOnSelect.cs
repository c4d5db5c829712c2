using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lights up what can be chosen in a scene, by another shader for its materials.</summary>
public static class ObjectHiglightOnSelect
{
    /// <summary>Adds a material of its own for each body below the object that is drawn with that shader.</summary>
    public static void FindObjectsForHighlight(List<Material> highlightTargets, SceneObject parentTransform, string targetShadersName)
    {
        var bodies = new List<Renderer>();
        parentTransform.GetAllBelow(bodies);
        highlightTargets.AddRange(bodies.Where(body => body.Shared?.Shader?.Name == targetShadersName).Select(body => body.Own));
    }

    public static void SetupHighlightShader(List<Material> materials) => SetShader(materials, "Unit/HIGHLIGHT");

    [Given] public static void RestoreInitialShaders(List<Material> materials) => SetShader(materials, "Unit");

    /// <param name="value">1 leaves the colours as they are.</param>
    public static void SetupHighlightColorForShader(List<Material> materials, float value) =>
        materials.ForEach(material => material.Set(ShaderPropertyIDHolder.Color, value * Vector4.One));

    static void SetShader(List<Material> materials, string name) => materials.ForEach(material => material.Shader = Shaders.Find(name));
}
