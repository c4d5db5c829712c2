/*
 * Shows one model under twelve combinations of shader and property value, in a grid of four
 * columns and three rows. Build sets up a fixed orthographic camera, then walks through Looks and
 * makes one object for each entry. The shader goes into a material of the object's own, and the
 * value into a property block on its renderer.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What can happen to an actor's surface: hit, buffed, half there, arriving, burning away, and the preview of a card.</summary>
public sealed class MaterialShot : ShotScene
{
    /// <summary>
    /// The order here is the order in the picture: four to a row, starting with the far row. For a
    /// property that ends in "Color", Value becomes the fourth component of a vector.
    /// </summary>
    static readonly (string Shader, string Property, float Value)[] Looks =
    [
        ("Unit", "", 0), ("Unit", "_HighlightColor", 0.6f), ("Unit/HIGHLIGHT", "_RimColor", 1), ("Unit", "_Opacity", 0.5f),
        ("Unit/TELEPORTATION", "_IncinerationLevel", 2.2f), ("Unit/TELEPORTATION", "_IncinerationLevel", 1.2f),
        ("Unit/TELEPORTATION", "_IncinerationLevel", 0.3f), ("Ghost", "", 0),
        ("Unit/INCINERATION", "_IncinerationLevel", 0.1f), ("Unit/INCINERATION", "_IncinerationLevel", 0.35f),
        ("Unit/INCINERATION", "_IncinerationLevel", 0.6f), ("Unit/INCINERATION", "_IncinerationLevel", 0.8f),
    ];

    public override string Name => "materials";

    public override void Build()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Lean, camera.Ink) = (true, 5.5f, 0.2f, 0.85f);
        camera.Background = Colors.Parse("#AAB880");
        // The camera's axis meets the ground near z = 0.65, as 41 / tan(54.129°) is about 29.65.
        // Moving the grid means moving the camera too.
        camera.Object.SetPose(new Vector3(0, 41, -29), Turn.FromEuler(54.129f, 0, 0));
        for (var i = 0; i < Looks.Length; i++)
        {
            var (shader, property, value) = Looks[i];
            // Entry 5 is in column 1 and row 1, so it stands at x = 1 * 3 - 4.5 = -1.5 and z = 3.4
            // - 4.2 = -0.8.
            var shown = new SceneObject(shader)
            {
                LocalPosition = new Vector3(i % 4 * 3 - 4.5f, 0, 3.4f - i / 4 * 4.2f),
                LocalRotation = Turn.FromEuler(0, 150, 0)
            }.Add<ModelRenderer>();
            shown.Model = "keelguard";
            shown.Shared = new Material(Shaders.Find(shader));
            var values = new PropertyBlock();
            values.Set(Shaders.Id(property), value);
            // Colours need a vector, so the same id is set again: 0.6 for _HighlightColor becomes
            // (1, 0.97, 0.9, 0.6).
            if (property.EndsWith("Color", StringComparison.Ordinal))
                values.Set(Shaders.Id(property), new Vector4(1, 0.97f, 0.9f, value));
            shown.SetBlock(values);
        }
    }
}
