/*
 * Lays out the templates whose code begins with "fx_" in a grid of four columns and keeps
 * restarting them. Build copies and places each one, starts a Repeat routine for it, and sets up a
 * single camera that takes in the whole grid.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>All effects of the battle on turf, each beginning again after a second and a half. Made for strips.</summary>
public sealed class EffectSheet : ShotScene
{
    const int Columns = 4;
    const float Apart = 7;
    const float Pause = 1.5f;

    public override string Name => "effects";

    public override void Build()
    {
        // Codes with a dot are left out. The ordinal order gives an effect the same cell under any
        // culture.
        var codes = Resources.TemplateCodes.Where(c => c.StartsWith("fx_", StringComparison.Ordinal) && !c.Contains('.'))
            .Order(StringComparer.Ordinal).ToArray();
        var rows = (codes.Length + Columns - 1) / Columns;
        for (var i = 0; i < codes.Length; i++)
        {
            var effect = Resources.Load<SceneObject>(codes[i])!.Copy();
            // Centres the grid on the origin. With 10 effects there are 3 rows, and number 5
            // stands at x = -3.5, z = 0.
            effect.Position = new Vector3((i % Columns - (Columns - 1) / 2f) * Apart, 0, ((rows - 1) / 2f - i / Columns) * Apart);
            Routines.Start(Repeat(effect));
        }

        var camera = new SceneObject("camera") { LocalRotation = Turn.FromEuler(54.129f, 0, 0) }.Add<Camera>();
        (camera.Orthographic, camera.Lean, camera.Background) = (true, 0.2f, Colors.Parse("#B6CA6C"));
        // Takes the larger of what rows and columns need, so that the grid fits both ways: 3 rows
        // ask for about 9, the 4 columns for 14 / Aspect.
        camera.HalfHeight = MathF.Max(rows * Apart * 0.43f, Columns * Apart / 2 / camera.Aspect);
        camera.Object.Position = new Vector3(0, 1, 0) - camera.Object.Forward * 50;
    }

    static IEnumerator<Wait?> Repeat(SceneObject effect)
    {
        while (true)
        {
            effect.Active = true;
            yield return Wait.Game(Pause);
            // No wait lies between this and the switching on at the top of the loop, so both
            // happen in one step and the effect begins anew without a gap.
            effect.Active = false;
        }
    }
}
