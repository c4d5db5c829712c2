using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Every unit and building on one lawn, through the battle camera and all at one scale: blue from behind, red from the front.
/// Here it shows who can be mistaken for whom. They stand in the order of the sheet "models".
/// </summary>
public sealed class ParadeSheet : ShotScene
{
    const int Columns = 8;

    // In metres: the place of one pair, and how far each of the two stands from its middle.
    const float Wide = 8.4f, Deep = 7, Aside = 1.9f;

    public override string Name => "parade";

    /// <summary>About as many pixels a metre as in a battle.</summary>
    public override (int Width, int Height) Size => (1800, 1260);

    public override void Build()
    {
        string[] models = [.. Model.NamesIn("crew"), .. Model.NamesIn("buildings")];
        var rows = (models.Length + Columns - 1) / Columns;
        var unit = new Material(Shaders.Find("Unit"));
        for (var i = 0; i < models.Length; i++)
            foreach (var (side, aside, turn) in (ReadOnlySpan<(ModelSide, float, float)>)[(ModelSide.Blue, -Aside, 0), (ModelSide.Red, Aside, 180)])
            {
                var shown = new SceneObject(models[i]) { LocalRotation = Turn.FromEuler(0, turn, 0) }.Add<ModelRenderer>();
                (shown.Model, shown.Side, shown.Tier, shown.Density, shown.Shared) = (models[i], side, 2, ModelDensity.Battle, unit);
                // Flyers come down, or they would stand before the next row.
                var flight = shown.Bones[0].Parent!.LocalPosition.Y;
                shown.Object.Position = new Vector3((i % Columns - (Columns - 1) / 2f) * Wide + aside, -flight / 2, ((rows - 1) / 2f - i / Columns) * Deep);
            }

        var camera = new SceneObject("camera") { LocalRotation = Turn.FromEuler(54.129f, 0, 0) }.Add<Camera>();
        (camera.Orthographic, camera.Lean, camera.Ink, camera.Background) = (true, 0.2f, 0.85f, Colors.Parse("#AAB880"));
        camera.HalfHeight = Columns * Wide / 2 / camera.Aspect;
        camera.Object.Position = new Vector3(0, 2, 0) - camera.Object.Forward * 40;
    }
}
