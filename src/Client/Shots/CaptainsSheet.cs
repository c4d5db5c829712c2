/*
 * Draws 27 Captains, nine to a row, each in two pictures one above the other: a portrait, and a
 * blue and a red one as in battle. For each picture Build makes the figures and a camera of its
 * own, whose viewport is one cell of the sheet. All figures share one material and one world,
 * where only distance keeps them out of each other's pictures.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Every Captain that three bodies, three weapon hands and three lamp hands make, from nearby and as a battle shows him.</summary>
public sealed class CaptainsSheet : ShotScene
{
    const int Columns = 9;

    // In metres; far enough apart that nobody stands in another one's picture.
    const float Apart = 30;

    static readonly string[] bodies = ["vane", "barrow", "lark"], weapons = ["pinwheel", "bigglove", "corker"],
        lamps = ["lanterndome", "letterbox", "supperbell"];

    public override string Name => "captains";

    /// <summary>
    /// Cells of 190 by 200, in three rows of Captains with two views each: 1710 by 1200.
    /// </summary>
    public override (int Width, int Height) Size => (Columns * 190, 3 * 2 * 200);

    public override void Build()
    {
        var unit = new Material(Shaders.Find("Unit"));
        for (var i = 0; i < 27; i++)
            for (var view = 0; view < 2; view++)
            {
                // Each row of Captains takes two rows of cells. Captain 14 has his portrait in row
                // 2, column 5, and his battle view right below in row 3.
                var (row, column) = (i / Columns * 2 + view, i % Columns);
                var place = new Vector3(column, 0, row) * Apart;
                foreach (var (side, aside, turn) in view == 0
                    ? (ReadOnlySpan<(ModelSide, float, float)>)[(ModelSide.Blue, 0, 152)]
                    : [(ModelSide.Blue, -1.9f, 0), (ModelSide.Red, 1.9f, 180)])
                {
                    // Kept inactive until figure and animator have their values, so that neither
                    // starts half set up.
                    var captain = new SceneObject("captain") { Active = false, LocalPosition = place + new Vector3(aside, 0, 0) };
                    captain.LocalRotation = Turn.FromEuler(0, turn, 0);
                    var figure = captain.Add<CaptainFigure>();
                    (figure.Side, figure.Shared, figure.Density) = (side, unit, view == 0 ? ModelDensity.Portrait : ModelDensity.Battle);
                    // The number is read as three digits to the base of three: 14 gives 1, 1 and
                    // 2, so barrow, bigglove and supperbell.
                    figure.Models = [bodies[i / 9], weapons[i / 3 % 3], lamps[i % 3]];
                    captain.Add<Animator>().Graph = Resources.Load<AnimatorGraph>("crew");
                    captain.Active = true;
                }
                var looks = Turn.FromEuler(view == 0 ? 16 : 54.129f, 0, 0);
                var camera = new SceneObject("camera") { LocalRotation = looks }.Add<Camera>();
                (camera.Orthographic, camera.HalfHeight, camera.Lean, camera.Ink) = (true, view == 0 ? 2.5f : 3.8f, view == 0 ? 0 : .2f, .85f);
                // Rows count from the top but the viewport from the bottom, hence 5 - row. The
                // division turns cells into parts of the screen.
                camera.Viewport = new Vector4(column, 5 - row, 1, 1) / new Vector4(Columns, 6, Columns, 6);
                camera.Background = Colors.Parse(view == 0 ? "#9CC6E6" : "#AAB880");
                // Steps back along its own line of sight from a point above the place. The view is
                // orthographic, so the 50 does not change how large anybody appears.
                camera.Object.Position = place + new Vector3(0, 2, 0) - Vector3.Transform(Vector3.UnitZ, looks) * 50;
            }
    }
}
