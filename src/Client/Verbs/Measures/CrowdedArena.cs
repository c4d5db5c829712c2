using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The fullest evening that the game allows: six lights, fifty-four crews who walk, their feet, effects, and an interface of the size of the battle's.</summary>
static class CrowdedArena
{
    const int Crews = 54;

    /// <summary>Where the middle of the field lies in the world of the rules.</summary>
    static readonly Vector3 Middle = new(16, 0, 9);

    static readonly string[] Models =
        ["deckhand", "deckhand", "whirl", "flarist", "bellmender", "stilter", "kiteray", "crabbow", "keelguard", "captain", "cask", "mortar"];

    public static void Build()
    {
        Window.OpenHidden(640, 960);
        MainLoop.Reset();
        Chance.Seed(5);
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Far, camera.Lean, camera.Ink) = (true, 18, 140, 0.2f, 0.85f);
        camera.Object.SetPose(new Vector3(-17.6f, 41.6f, 9), Turn.FromEuler(54.129f, 90, 0));
        Place("arena_high_terrace", Middle);
        var feet = Place("BlobShadowPS", Vector3.Zero).Get<ParticleSystem>()!;
        foreach (var (side, x) in new[] { (ModelSide.Blue, -1f), (ModelSide.Red, 1f) })
        {
            Put("beacon", "Tower", side, Middle + new Vector3(x * 13, 0, 0));
            Put("watchlight", "Tower", side, Middle + new Vector3(x * 9.5f, 0, 5.5f));
            Put("watchlight", "Tower", side, Middle + new Vector3(x * 9.5f, 0, -5.5f));
        }
        for (var i = 0; i < Crews; i++)
        {
            var (side, place) = ((ModelSide)(i % 2), new Vector3(Chance.Range(4f, 28f), 0, Chance.Range(1f, 17f)));
            Walk(Put(Models[i % Models.Length], "Unit", side, place));
            feet.Emit(new EmitParams { Position = place + new Vector3(0, 0.05f, 0), Size = 3, Emitter = (int)side, Life = 1e6f });
        }
        Place("fx_area", Middle + new Vector3(1.4f, 0, -5.5f));
        Place("fx_aura", Middle + new Vector3(-4.7f, 0, 1.9f));
        BuildInterface(camera);
    }

    static SceneObject Place(string template, Vector3 at)
    {
        var copy = (Resources.Load<SceneObject>(template) ?? throw new ArgumentException($"There is no template \"{template}\".")).Copy();
        copy.LocalPosition = at;
        copy.Active = true;
        return copy;
    }

    static ModelRenderer Put(string model, string material, ModelSide side, Vector3 place)
    {
        var shown = new SceneObject(model) { LocalPosition = place, LocalRotation = Turn.FromEuler(0, side == ModelSide.Blue ? 90 : 270, 0) }.Add<ModelRenderer>();
        (shown.Model, shown.Side, shown.Shared) = (model, side, Resources.Load<Material>(material));
        shown.GrowChildren();
        return shown;
    }

    static void Walk(ModelRenderer model)
    {
        if (ClipSet.Find(model.Model) is not { } clips)
            return;
        var animator = model.Object.Add<Animator>();
        (animator.Clips, animator.Graph) = (clips, Resources.Load<AnimatorGraph>("crew"));
        animator.Play("Walk", Chance.Range(0f, 1f));
    }

    // Plates, a hand of cards and a bar with a number over every head.
    static void BuildInterface(Camera camera)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        Put("board", new Vector2(0, -390), new Vector2(640, 180));
        Put("board", new Vector2(-230, 450), new Vector2(172, 46));
        Put("board", new Vector2(230, 450), new Vector2(172, 46));
        for (var i = 0; i < 4; i++)
            Put("board", new Vector2(-150 + i * 134, -370), new Vector2(124, 143));
        for (var i = 0; i < Crews + 6; i++)
        {
            var at = new Vector2(-240 + i % 10 * 53, -240 + i / 10 * 110);
            Put("board", at, new Vector2(40, 8));
            var level = new SceneObject("Level", canvas.Object).Add<TextLabel>();
            level.Text = (i % 13 + 1).ToString();
            level.Rect.AnchoredPosition = at - new Vector2(24, 0);
            level.Rect.SizeDelta = new Vector2(16);
        }

        void Put(string sprite, Vector2 at, Vector2 size)
        {
            var image = new SceneObject(sprite, canvas.Object).Add<Image>();
            image.Sprite = Sprite.Named(sprite);
            image.Rect.AnchoredPosition = at;
            image.Rect.SizeDelta = size;
        }
    }
}
