/*
 * Builds a grid of still poses, one row per clip and one column per moment, each with its own
 * actor, camera and viewport. Build takes one view height from the model's bounds for all cells,
 * so sizes can be compared. Pose then freezes an actor at a share of its clip. Rows alternate
 * between the two sides.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A model by itself: each of its clips is a row of moments, as the battle camera sees them.</summary>
sealed class ModelShot(string model) : ShotScene
{
    const int Moments = 10;

    // Far enough apart that nobody stands in another one's picture.
    const float Apart = 40;

    static readonly Quaternion BattleView = Turn.FromEuler(54.129f, 0, 0);
    static readonly Vector4[] Turf = [Colors.Parse("#AAB880"), Colors.Parse("#B4C28A")];

    /// <summary>
    /// Without a clip set this is empty: Size still keeps the height of one row, and Build places
    /// nothing.
    /// </summary>
    readonly Clip[] clips = [.. ClipSet.Find(model)?.Clips.Values ?? []];

    public override string Name => model;

    public override (int Width, int Height) Size => (Moments * 128, Math.Max(1, clips.Length) * 150);

    public override void Build()
    {
        var body = Model.Load(model);
        var room = body.Mesh(ModelSide.Blue, 3).Bounds;
        // As large as in a battle, unless it would not fit.
        var half = MathF.Max(2.7f, MathF.Max(room.Max.Y, room.Size.X * 0.8f) * body.Scale * 0.88f);
        for (var row = 0; row < clips.Length; row++)
            for (var moment = 0; moment < Moments; moment++)
            {
                var place = new Vector3(moment, 0, row) * Apart;
                // A looping clip is cut at 0, 0.1 up to 0.9, as its end would repeat its start.
                // Others are divided by 9.5, so the last picture, 9 / 9.5 = 0.95, comes close to
                // the end.
                Pose(clips[row], moment / (Moments - (clips[row].Loop ? 0 : 0.5f)), (ModelSide)(row % 2), place);
                var camera = new SceneObject("Camera").Add<Camera>();
                (camera.Orthographic, camera.HalfHeight, camera.Lean, camera.Ink) = (true, half, 0.2f, 0.85f);
                camera.Viewport = new Vector4(moment, clips.Length - 1 - row, 1, 1) / new Vector4(Moments, clips.Length, Moments, clips.Length);
                camera.Background = Turf[(row + moment) % 2];
                camera.Object.SetPose(place + new Vector3(0, half / 2 + body.Flight * 0.9f, 0) - Vector3.Transform(Vector3.UnitZ, BattleView) * 50, BattleView);
            }
    }

    void Pose(Clip clip, float part, ModelSide side, Vector3 place)
    {
        // Stays inactive until model, children and graph are in place, so that activation meets a
        // complete actor. Speed 0 then holds the moment that Play sets.
        var actor = new SceneObject(model) { Active = false, LocalPosition = place, LocalRotation = Turn.FromEuler(0, 148, 0) };
        var body = actor.Add<ModelRenderer>();
        (body.Model, body.Side, body.Shared) = (model, side, new Material(Shaders.Find("Unit")));
        body.GrowChildren();
        var animator = actor.Add<Animator>();
        animator.Graph = new AnimatorGraph(clip.Name, [new GraphLayer([new GraphState(clip.Name) { Clip = clip }])]);
        animator.Speed = 0;
        actor.Active = true;
        animator.Play(clip.Name, part);
    }
}
