/*
 * Lays out a grid of animated models, a column for each clip set and a row for each clip name, and
 * frames it with one camera. Build picks the sets and computes the places, and Show builds one
 * actor whose animator repeats a single clip. The CuePlayer on each actor turns the name of a cue
 * into an effect placed at that actor.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Everybody who has clips, from left to right; from the far row to the near one he arrives, rests, walks, strikes,
/// is hit and runs down, again and again, with all effects. Made for strips.
/// </summary>
public sealed class MotionSheet : ShotScene
{
    const float Apart = 4.4f;
    const float RowsApart = 6.4f;

    /// <summary>
    /// The index is the row, with 0 farthest away; the camera's height follows the length of this
    /// array.
    /// </summary>
    static readonly string[] Clips = ["arrive", "idle", "walk", "attack", "hit", "rundown"];

    public override string Name => "motion";

    public override void Build()
    {
        // Sets without a model are dropped before columns are counted, so they leave no gap. A set
        // that merely lacks a clip leaves its cell empty.
        var sets = ClipSet.All.Where(s => Model.Exists(s.Name)).ToArray();
        // Sides alternate like a chessboard. Places are centred on the origin: with six rows, row
        // 0 lies at z = 2.5 * 6.4 = 16 and row 5 at -16.
        for (var row = 0; row < Clips.Length; row++)
            for (var column = 0; column < sets.Length; column++)
                if (sets[column].Clips.ContainsKey(Clips[row]))
                    Show(sets[column], Clips[row], (column + row) % 2 == 0 ? ModelSide.Blue : ModelSide.Red,
                        new Vector3((column - (sets.Length - 1) / 2f) * Apart, 0, ((Clips.Length - 1) / 2f - row) * RowsApart));

        var camera = new SceneObject("camera") { LocalRotation = Turn.FromEuler(54.129f, 0, 0) }.Add<Camera>();
        (camera.Orthographic, camera.Lean, camera.Ink, camera.Background) = (true, 0.2f, 0.85f, Colors.Parse("#B6CA6C"));
        // Takes the larger of what the rows and the columns need. Six rows ask for 6 * 6.4 * 0.42,
        // about 16.1; at an aspect of 2, 20 sets ask for 20 * 4.4 / 2 / 2 = 22, which wins.
        camera.HalfHeight = MathF.Max(Clips.Length * RowsApart * 0.42f, sets.Length * Apart / 2 / camera.Aspect);
        // Backs away 50 along its own view, so the point (0, 1, 0) stays in the middle.
        camera.Object.Position = new Vector3(0, 1, 0) - camera.Object.Forward * 50;
    }

    static void Show(ClipSet clips, string clip, ModelSide side, Vector3 place)
    {
        // Stays inactive until the model, clips, graph and cue player are in place; the last line
        // of the method switches it on.
        var actor = new SceneObject(clips.Name) { Active = false, LocalPosition = place, LocalRotation = Turn.FromEuler(0, 148, 0) };
        var body = actor.Add<ModelRenderer>();
        (body.Model, body.Side, body.Shared) = (clips.Name, side, new Material(Shaders.Find("Unit")));
        body.GrowChildren();
        var animator = actor.Add<Animator>();
        animator.Clips = clips;
        // The only state names itself in Then, which makes the clip follow itself.
        animator.Graph = new AnimatorGraph(clip, [new GraphLayer([new GraphState(clip) { ClipName = clip, Then = [clip] }])]);
        actor.Add<CuePlayer>();
        actor.Active = true;
    }

    /// <summary>Plays the effect that belongs to each cue of a clip.</summary>
    sealed class CuePlayer : Component
    {
        public void OnCue(string cue)
        {
            // A cue without a case of its own goes by its name, so "hit" loads "fx_hit".
            var effect = Resources.Load<SceneObject>(cue switch { "light" => "fx_death", "shot" => "fx_muzzle", "burst" => "fx_explosion", "step" => "fx_dust", _ => "fx_" + cue })!.Copy();
            // Three cues put the effect 2 ahead of the actor and 1.2 up; the others leave it at
            // the actor's position.
            effect.Position = Object.Position + (cue is "hit" or "slam" or "shot" ? Object.Forward * 2 + new Vector3(0, 1.2f, 0) : Vector3.Zero);
            effect.Rotation = Object.Rotation;
            effect.Active = true;
        }
    }
}
