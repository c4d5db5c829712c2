/*
 * Lays out a grid with one cell per model: a board behind, a portrait above, both sides in battle
 * view below, the name at the foot. Build makes two canvases that cover the picture and gives
 * every model its own place in the world and two cameras of its own. Cells and their parts are
 * fractions of the picture, counted from the lower left, and serve as camera viewports and as
 * anchors alike. Portraits share one light, which sees only their layer. Subclasses choose the
 * models, tiers and columns.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Models side by side: each as a portrait, and in both colours as the battle camera sees it.</summary>
public abstract class ModelSheet : ShotScene
{
    const int CellWidth = 200, CellHeight = 290;

    // Far enough apart that nobody stands in another one's picture.
    const float Apart = 60;

    static readonly Vector4 Paper = Colors.Parse("#E6D6B4");
    static readonly Vector4 Turf = Colors.Parse("#AAB880");
    static readonly Vector4[] Backs = [.. new[] { "#93A9EE", "#9CC6E6", "#97CDB8", "#E0B07E" }.Select(Colors.Parse)];

    protected abstract IReadOnlyList<string> Models { get; }

    protected virtual int Columns => 4;

    /// <summary>From tin, 1, to brass with lights, 4.</summary>
    protected virtual int TierOf(int number) => 3;

    public override (int Width, int Height) Size => (Columns * CellWidth, Rows * CellHeight);

    /// <summary>
    /// Rounds up, so that a last row that is not full still counts: 5 models in 4 columns give (5 +
    /// 3) / 4 = 2.
    /// </summary>
    int Rows => (Models.Count + Columns - 1) / Columns;

    public override void Build()
    {
        var paper = Screen("paper", -1);
        paper.Camera!.Background = Paper;
        var names = Screen("names", 1);
        // This camera covers the whole picture as well; if it cleared, it would wipe out what was
        // drawn beneath the names.
        names.Camera!.Clear = Clearing.Nothing;

        var portraitLight = new SceneObject("light").Add<Light>();
        portraitLight.LayerMask = Scene.LayerMask("RTT");
        portraitLight.Rim = new Vector4(0.8f, 0.85f, 1, 1);
        portraitLight.FarFog = 0;
        var unit = new Material(Shaders.Find("Unit"));
        for (var i = 0; i < Models.Count; i++)
        {
            // Rows count from the top but y from the bottom, hence the reversal. With 4 columns
            // and 2 rows, i = 5 gives (1, 0, 1, 1) / (4, 2, 4, 2) = (0.25, 0, 0.25, 0.5).
            var cell = new Vector4(i % Columns, Rows - 1 - i / Columns, 1, 1) / new Vector4(Columns, Rows, Columns, Rows);
            var place = new Vector3(i * Apart, 0, 0);
            Lay<Image>(paper, Part(cell, 0.01f, 0.99f, 0.01f)).Sprite = Sprite.Named("board");
            Portrait(Models[i], TierOf(i), unit, place, Part(cell, 0.43f, 0.97f, 0.04f), Backs[i % Backs.Length], portraitLight.Object);
            Field(Models[i], TierOf(i), unit, place, Part(cell, 0.10f, 0.41f, 0.04f));
            var name = Lay<TextLabel>(names, Part(cell, 0.015f, 0.095f, 0.06f));
            (name.Text, name.Flags, name.AutoSize) = (Models[i], FontFlags.Bold, true);
        }
    }

    /// <summary>A canvas over the whole picture, with its camera.</summary>
    static Canvas Screen(string name, int depth)
    {
        var canvas = new SceneObject(name).Add<Canvas>();
        canvas.Camera = new SceneObject("camera").Add<Camera>();
        (canvas.Camera.Orthographic, canvas.Camera.LayerMask, canvas.Camera.Depth) = (true, 0, depth);
        return canvas;
    }

    static T Lay<T>(Canvas on, Vector4 part) where T : Graphic, new()
    {
        // Anchors on the corners of the part with no extra size make the graphic fill exactly that
        // part, whatever the picture's size.
        var graphic = new SceneObject(on.Name, on.Object).Add<T>();
        graphic.Rect.SizeDelta = Vector2.Zero;
        (graphic.Rect.AnchorMin, graphic.Rect.AnchorMax) = (new Vector2(part.X, part.Y), new Vector2(part.X + part.Z, part.Y + part.W));
        return graphic;
    }

    /// <summary>
    /// Cuts a strip out of a cell: from and to are shares of its height, margin a share of its
    /// width left free on either side. The cell (0.25, 0, 0.25, 0.5) with 0.43, 0.97 and 0.04 gives
    /// (0.26, 0.215, 0.23, 0.27).
    /// </summary>
    static Vector4 Part(Vector4 cell, float from, float to, float margin) =>
        new(cell.X + cell.Z * margin, cell.Y + cell.W * from, cell.Z * (1 - 2 * margin), cell.W * (to - from));

    static void Portrait(string model, int tier, Material material, Vector3 place, Vector4 part, Vector4 back, SceneObject light)
    {
        var shown = Show(model, ModelSide.Blue, tier, material, place, ModelDensity.Portrait);
        shown.Object.LocalRotation = Turn.FromEuler(0, 208, 0);
        shown.Leans = false;
        // Field puts its two models at this same place, so only the layer keeps them out of the
        // portrait and this model out of the field.
        SetLayer(shown.Object, Scene.Layer("RTT"));
        var body = shown.Mesh!.Bounds.Transform(shown.Bones[0].WorldMatrix);
        var camera = Look(part, back, Turn.FromEuler(14, 0, 0), Scene.LayerMask("RTT"));
        camera.Fov = 22;
        // Width is divided by the aspect to compare it with height; the larger need sets the
        // distance. Aspect belongs to the viewport, so Look has to come first.
        var reach = MathF.Max(body.Size.Y, MathF.Max(body.Size.X, body.Size.Z) / camera.Aspect * 0.92f);
        camera.Object.Position = body.Center - Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation) * reach * 3.1f;
        // Light falls from the upper left on the viewer's side, reckoned from the camera. All
        // portrait cameras are turned alike, so each call sets the shared light to the same
        // rotation.
        light.LocalRotation = Turn.Look(-Vector3.Transform(Vector3.Normalize(new Vector3(-0.5f, 0.85f, -0.55f)), camera.Object.Rotation));
    }

    static void Field(string model, int tier, Material material, Vector3 place, Vector4 part)
    {
        var blue = Show(model, ModelSide.Blue, tier, material, place, ModelDensity.Battle);
        var red = Show(model, ModelSide.Red, tier, material, place, ModelDensity.Battle);
        red.Object.LocalRotation = Turn.FromEuler(0, 180, 0);
        var camera = Look(part, Turf, Turn.FromEuler(54.129f, 0, 0), Scene.LayerMask("Default"));
        camera.Orthographic = true;
        camera.Lean = 0.2f;
        camera.Ink = 0.85f;
        var size = blue.Mesh!.Bounds.Transform(blue.Bones[0].WorldMatrix).Size;
        // Half the distance between the two models, at least 1.4 * 0.62 = 0.868. For a model 2
        // wide it is 1.24, so the outer edge lies at 2.24, while the next line keeps half the
        // view's width at 2.48 or more.
        var side = MathF.Max(1.4f, MathF.Max(size.X, size.Z)) * 0.62f;
        camera.HalfHeight = MathF.Max((size.Y + size.Z) * 0.42f, side * 2 / camera.Aspect);
        blue.Object.LocalPosition -= new Vector3(side, 0, 0);
        red.Object.LocalPosition += new Vector3(side, 0, 0);
        // A flying model hangs above its place by this height, so the camera has to aim higher by
        // as much. The 50 units back don't alter its size, since the view is orthographic.
        var flight = blue.Bones[0].Parent!.LocalPosition.Y;
        camera.Object.Position = place + new Vector3(0, flight + size.Y * 0.4f, 0) - Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation) * 50;
    }

    static ModelRenderer Show(string model, ModelSide side, int tier, Material material, Vector3 place, ModelDensity density)
    {
        var shown = new SceneObject(model) { LocalPosition = place }.Add<ModelRenderer>();
        (shown.Model, shown.Side, shown.Tier, shown.Density, shown.Shared) = (model, side, tier, density, material);
        return shown;
    }

    static Camera Look(Vector4 part, Vector4 background, Quaternion turn, int layers)
    {
        var camera = new SceneObject("camera") { LocalRotation = turn }.Add<Camera>();
        (camera.Viewport, camera.Background, camera.LayerMask) = (part, background, layers);
        return camera;
    }

    static void SetLayer(SceneObject top, int layer)
    {
        top.Layer = layer;
        // A layer is set on each object by itself, so the parts below need it too.
        foreach (var child in top.Children)
            SetLayer(child, layer);
    }
}
