/*
 * Checks what models, materials, render textures and scenery look like once drawn. Some tests let
 * Photographer take a ShotScene (Sheet, Stage or Slant, declared at the end) and compare it with a
 * kept picture or with a second shot; others open a small hidden window, render into a
 * RenderTexture and read single bytes. A few look only at values of blocks and bones. Dispose puts
 * the static shadow settings back and resets the engine after each case, so a test has to set up
 * all that it draws.
 */
using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine.Tests;

/// <summary>Models, materials and scenery as they are seen.</summary>
[Collection("engine")]
public sealed class DrawingTests : IDisposable
{
    public void Dispose()
    {
        // The settings are static and the compile test changes them, so they are put back for
        // whichever test comes next.
        Shadows.Settings = default;
        MainLoop.Reset();
    }

    [Fact]
    public void Models_look_as_they_did() => Pictures.AssertAsBefore("models", Photographer.Take(new Sheet(), 480, 300, 0));

    [Fact]
    public void Scenery_marks_actors_and_ink_lie_over_each_other_as_they_did() =>
        Pictures.AssertAsBefore("scene", Photographer.Take(new Stage(Vector2.Zero), 320, 240, 0.1));

    [Theory]
    [InlineData(7, 0)]
    [InlineData(-20, 12)]
    public void A_shaken_camera_shifts_all_of_its_picture_alike(int x, int y)
    {
        using var still = Photographer.Take(new Stage(Vector2.Zero), 320, 240, 0.1);
        using var shaken = Photographer.Take(new Stage(new Vector2(x, y)), 320, 240, 0.1);
        using var shifted = new SKBitmap(still.Info);
        using (var canvas = new SKCanvas(shifted))
        {
            // The shaken picture goes in first to fill the strip that the moved one leaves open,
            // which then compares as equal to itself.
            canvas.DrawBitmap(shaken, 0, 0, SKSamplingOptions.Default);
            // Content moves against the camera: 7 pixels to the right shift it 7 to the left. Rows
            // of a bitmap count downwards, so a camera that rises by 12 moves the content by +12.
            canvas.DrawBitmap(still, -x, y, SKSamplingOptions.Default);
        }
        Assert.InRange(Pictures.Difference(shifted, shaken), 0, 2);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Lower_qualities_look_like_the_same_game(int quality)
    {
        using var highest = Photographer.Take(new Stage(Vector2.Zero), 320, 240, 0.1);
        Shaders.Chosen = quality;
        // The scene of the first shot still stands and no frame runs in between, so only the
        // quality can differ.
        Camera.DrawAll();
        using var lower = new SKBitmap(highest.Info);
        // The bytes are copied as they are, which works only because the bitmap has the size and
        // format of the first shot.
        Window.ReadPixels().CopyTo(lower.GetPixelSpan());
        // The lower bound matters as well: no difference at all would mean that the quality had
        // changed nothing.
        Assert.InRange(Pictures.Difference(highest, lower), 0.01, 4);
    }

    [Theory]
    [InlineData(DrawQueue.Scenery)]
    [InlineData(DrawQueue.Solid)]
    public void Calm_scenes_have_smooth_edges_without_many_samples_too(DrawQueue queue)
    {
        using var many = Photographer.Take(new Slant(queue, isCalm: false), 96, 64, 0.1);
        using var one = Photographer.Take(new Slant(queue, isCalm: false), 96, 64, 0.1, quality: 1);
        using var calm = Photographer.Take(new Slant(queue, isCalm: true), 96, 64, 0.1, quality: 1);
        // The picture with many samples is the measure. If the plain single-sample one is off by
        // 1, the calm one may be off by 0.5 at most.
        Assert.InRange(Pictures.Difference(many, calm), 0, Pictures.Difference(many, one) / 2);
    }

    [Theory]
    [InlineData(127, true)]
    [InlineData(0, false)]
    public void What_has_gloss_mirrors_what_lies_around(byte shine, bool isBrighter)
    {
        Window.OpenHidden(16, 16);
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Target) = (true, 1, new RenderTexture(16, 16));
        camera.Object.SetPose(new Vector3(0, 5, 0), Turn.FromEuler(90, 0, 0));
        var plate = new SceneObject("Plate").Add<MeshRenderer>();
        (plate.Mesh, plate.Shared) = (new Mesh(), new Material(Shaders.Find("Unit")));
        // The plate is 4 units wide and the view only 2, so the plate fills the picture and its
        // middle pixel cannot miss. The normals point up, towards the camera that looks down.
        ModelVertex[] corners = [.. new[] { (-2, -2), (-2, 2), (2, 2), (2, -2) }.Select(at =>
            new ModelVertex { Position = new(at.Item1, 0, at.Item2), NormalY = 127, R = 90, G = 90, B = 90, Shine = shine })];
        plate.Mesh.Write(corners, [0, 1, 2, 0, 2, 3], [Vector3.Zero]);
        var dull = Middle();
        // White surroundings can only brighten the plate through its gloss: with shine 127 the
        // middle must gain more than 10 steps, with shine 0 it must not.
        Surrounding.Current = Texture.White;
        var polished = Middle();
        // Surrounding.Current is static, so it is cleared before the assertion could end the test.
        Surrounding.Current = null;
        Assert.Equal(isBrighter, polished > dull + 10);

        int Middle()
        {
            camera.Render();
            // Four bytes make a pixel, so this is the red byte of column 8 in row 8, at index 544.
            return camera.Target.ReadPixels()[(8 * 16 + 8) * 4];
        }
    }

    [Fact]
    public void A_picture_begins_clear_where_another_has_been()
    {
        Window.OpenHidden(16, 16);
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Clear, camera.Background) = (Clearing.Color, Vector4.One);
        // The first round leaves a white picture behind when it is disposed. The second asks for
        // one of equal size, which would show that white if its memory were taken over uncleared.
        for (var round = 0; round < 2; round++)
        {
            using var picture = new RenderTexture(512, 512);
            Assert.False(picture.ReadPixels().AsSpan().ContainsAnyExcept((byte)0));
            camera.Target = picture;
            camera.Render();
            Assert.False(picture.ReadPixels().AsSpan().ContainsAnyExcept(byte.MaxValue));
        }
    }

    [Fact]
    public void A_picture_that_has_settled_keeps_its_pixels_and_can_be_drawn_anew()
    {
        Window.OpenHidden(16, 16);
        var camera = new SceneObject("Camera").Add<Camera>();
        using var picture = new RenderTexture(16, 16);
        (camera.Clear, camera.Target) = (Clearing.Color, picture);
        // White and then opaque black: the second round can pass only if the settled picture
        // really takes a new drawing, as its red must fall from 255 to 0.
        foreach (var color in (Vector4[])[Vector4.One, Vector4.UnitW])
        {
            camera.Background = color;
            camera.Render();
            picture.Settle();
            Assert.Equal(color.X * 255, picture.ReadPixels()[0]);
        }
    }

    [Fact]
    public void A_large_part_of_a_picture_arrives_as_it_was_written()
    {
        const int Width = 300, Height = 700;
        Window.OpenHidden(16, 16);
        var pixels = new byte[Width * Height * 4];
        new Random(1).NextBytes(pixels);
        // The picture is larger than the part and the part starts at column 1, row 2, so a
        // mistaken offset or row length would show.
        using var picture = new RenderTexture(Width + 2, Height + 3);
        picture.Write(1, 2, Width, Height, pixels);
        var seen = picture.ReadPixels();
        // Rows are compared one by one because those of the picture are 302 pixels long and those
        // of the source 300. Row 0 of the part begins at byte (2 * 302 + 1) * 4 = 2420.
        for (var row = 0; row < Height; row++)
            Assert.True(seen.AsSpan(((row + 2) * picture.Width + 1) * 4, Width * 4).SequenceEqual(pixels.AsSpan(row * Width * 4, Width * 4)));
    }

    [Fact]
    public void Equal_models_become_one_draw_call_and_keep_their_own_values()
    {
        Window.OpenHidden(64, 64);
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Target) = (true, 2, new RenderTexture(64, 64));
        camera.Object.LocalPosition = new Vector3(0, 0, -5);
        var material = new Material(Shaders.Find("Unit"));
        // Mesh text and material are the same for the four boxes and only the blocks differ.
        // Neighbours get different colors, so a value that reached the wrong box would be seen.
        for (var i = 0; i < 4; i++)
        {
            var box = new SceneObject("Box") { LocalPosition = new Vector3(i - 1.5f, 0, 0) }.Add<MeshRenderer>();
            (box.Mesh, box.Shared) = (MeshText.Find("box .8 4 .8"), material);
            var own = new PropertyBlock();
            own.Set(Shaders.Id("_HighlightColor"), i % 2 == 0 ? new Vector4(1, 0, 0, 1) : new Vector4(0, 0, 1, 1));
            box.SetBlock(own);
        }
        // The counter runs on, so only the difference tells what this one render cost.
        var before = Gpu.DrawCalls;
        camera.Render();
        Assert.Equal(1, Gpu.DrawCalls - before);
        var pixels = camera.Target.ReadPixels();
        // 64 pixels show 4 units, so 16 make one unit and the boxes are centred on columns 8, 24,
        // 40 and 56. Row 32 crosses them in the middle; red is read at the first byte and blue at
        // the third.
        var colors = Enumerable.Range(0, 4).Select(i => (32 * 64 + i * 16 + 8) * 4).Select(at => (pixels[at], pixels[at + 2]));
        Assert.Equal([((byte)255, (byte)0), ((byte)0, (byte)255), ((byte)255, (byte)0), ((byte)0, (byte)255)], colors);
    }

    /// <summary>
    /// The names come from the content folder, so a new shader is covered without a change here.
    /// Each is looked up by its plain name and then as name/variant, and Use must return something
    /// for each combination of quality and shadows.
    /// </summary>
    [Theory]
    [InlineData(0, ShadowFall.Nowhere)]
    [InlineData(1, ShadowFall.Nowhere)]
    [InlineData(1, ShadowFall.Everything)]
    [InlineData(2, ShadowFall.Nowhere)]
    [InlineData(2, ShadowFall.Everything)]
    public void Every_shader_can_be_compiled(int quality, ShadowFall shadows)
    {
        Window.OpenHidden(64, 64);
        (Shaders.Chosen, Shadows.Settings) = (quality, new(shadows));
        // Small letters are for what others include. What is wrong is told with file and line.
        foreach (var name in ContentFolder.Files("shaders", ".glsl").Select(Path.GetFileNameWithoutExtension).Where(n => char.IsUpper(n![0])))
            foreach (var shader in new ShaderText(name!).Variants.Select(v => $"{name}/{v}").Prepend(name))
                Assert.NotNull(new Material(Shaders.Find(shader!)).Use());
    }

    [Fact]
    public void What_cannot_be_drawn_costs_one_camera_its_picture()
    {
        Window.OpenHidden(64, 64);
        new SceneObject("Torn").Add<Torn>();
        new SceneObject("Scene").Add<Camera>();
        // With an empty layer mask this camera does not meet the torn object. Its listener must
        // count three pictures in three frames, which fails if the exception raised for the other
        // camera ends the drawing as a whole.
        var over = new SceneObject("Interface").Add<Camera>();
        (over.Depth, over.LayerMask) = (1, 0);
        var listener = over.Object.Add<Listener>();
        for (var i = 0; i < 3; i++)
            MainLoop.Frame(0.02);
        Assert.Equal(3, listener.Pictures);
    }

    [Fact]
    public void Values_of_a_block_replace_those_before_and_reach_only_known_properties()
    {
        var material = new Material(Shaders.Find("Unit"));
        var (color, unknown) = (Shaders.Id("_Color"), Shaders.Id("_NobodyHasThis"));
        // A material ignores properties that its shader lacks, and even the id -1, without
        // throwing; asking for such a value gives zero.
        material.Set(unknown, 1);
        material.Set(-1, Vector4.One);
        Assert.Equal((false, Vector4.One, Vector4.Zero), (material.Has(unknown), material.Get(color), material.Get(unknown)));

        var renderer = new SceneObject().Add<MeshRenderer>();
        var block = new PropertyBlock();
        block.Set(color, 0.5f);
        renderer.SetBlock(block);
        block.Clear();
        block.Set(unknown, 2);
        renderer.SetBlock(block);
        var back = new PropertyBlock();
        renderer.GetBlock(back);
        // The color set at first is gone, so a second SetBlock replaces the values instead of
        // adding to them. Unlike a material, a block keeps unknown properties, and a single number
        // fills all four components.
        Assert.Equal((Vector4.Zero, new Vector4(2)), (back.Get(color), back.Get(unknown)));
    }

    [Fact]
    public void Bones_are_objects_that_carry_what_hangs_on_them()
    {
        var shown = new SceneObject("Deckhand").Add<ModelRenderer>();
        shown.Model = "deckhand";
        var (body, hat) = (shown.Bones.Single(b => b.Name == "body"), shown.Bones.Single(b => b.Name == "hat"));
        var rest = hat.Position;
        Assert.Equal(2, shown.Bones.Count(b => b.Name is "leg.l" or "leg.r"));
        body.LocalPosition += new Vector3(0, 1, 0);
        // The body moves by 1 in its parent's units, so the hat that hangs on it rises by the
        // world scale of the first bone.
        Assert.Equal(rest.Y + shown.Bones[0].WorldScale.Y, hat.Position.Y, 4);

        // What a bone carries can lie there alone, and be gone from the body.
        var piece = new SceneObject("Hat").Add<ModelPiece>();
        piece.Take(shown, hat);
        // Just the corners bound to the hat's own bone move over to the piece.
        Assert.Equal(shown.Mesh!.Corners.Count(c => shown.Bones[c.Bone] == hat), piece.Mesh!.Corners.Count());
        Assert.Equal((hat.Position, hat.WorldScale), (piece.Object.Position, piece.Object.WorldScale));
        body.Active = false;
        // The hat hangs below the body, so switching the body off takes the hat's pose as well:
        // BoneToWorld answers with the default value.
        Assert.Equal(default, shown.BoneToWorld(shown.Bones.ToList().IndexOf(hat)));
    }

    sealed class Torn : QuadRenderer
    {
        /// <summary>
        /// Throws as soon as the bounds are asked for, which stands in for any renderer that fails
        /// while a camera draws.
        /// </summary>
        public override Box Bounds => throw new InvalidOperationException("torn");

        protected override void Build(Quads quads, in View view) { }
    }

    /// <summary>
    /// Sits on the camera's own object and counts the pictures that it is told of.
    /// </summary>
    sealed class Listener : Component, IRendered
    {
        public int Pictures { get; private set; }

        public void OnRendered(Camera camera) => Pictures++;
    }

    sealed class Sheet : ModelSheet
    {
        public override string Name => "sheet";

        /// <summary>
        /// The kept picture "models" shows just these, so a change to the list calls for a new
        /// picture.
        /// </summary>
        protected override IReadOnlyList<string> Models { get; } = ["deckhand", "keelguard", "kiteray", "watchlight"];
    }

    /// <summary>A card that hangs askew before a dark wall.</summary>
    sealed class Slant(DrawQueue queue, bool isCalm) : ShotScene
    {
        public override string Name => "slant";

        public override void Build()
        {
            var camera = new SceneObject("Camera").Add<Camera>();
            (camera.KeepsScenery, camera.SmoothsBodies) = (isCalm, isCalm);
            // Turned by 17 degrees, the card has edges that cut across the pixel rows; upright
            // ones would show no steps to smooth.
            var card = new SceneObject("Card") { LocalPosition = new Vector3(0, 0, 10), LocalRotation = Turn.FromEuler(0, 0, 17) }.Add<MeshRenderer>();
            (card.Mesh, card.Shared) = (MeshText.Find("box 4 2 .1"), new Material(Shaders.Find("Unit")) { Queue = queue });
        }
    }

    /// <summary>One actor and his feet before a tower that is scenery, seen by the battle camera. Nothing here changes with the arenas.</summary>
    sealed class Stage(Vector2 shake) : ShotScene
    {
        /// <summary>
        /// Floor, tower, actor and feet are all placed from this point, and the camera has the same
        /// z, which centres the actor from left to right.
        /// </summary>
        static readonly Vector3 Actor = new(-2.5f, 0, 6);

        public override string Name => "stage";

        public override void Build()
        {
            var camera = new SceneObject("Camera").Add<Camera>();
            (camera.Orthographic, camera.HalfHeight, camera.Lean, camera.Ink) = (true, 4.5f, 0.2f, 0.85f);
            camera.Background = Colors.Parse("#A99ED9");
            camera.Object.SetPose(new Vector3(-33f, 41.6f, 6), Turn.FromEuler(54.129f, 90, 0));
            // Lowered by half its height, the box has its top at height 0, where the actor stands.
            var floor = new SceneObject("Floor") { LocalPosition = Actor }.Add<MeshRenderer>();
            (floor.Mesh, floor.Shared) = (MeshText.Find("box 8 .2 9 @ 0 -.1 0"), new Material(Shaders.Find("Ground")));
            Assert.Null(floor.Shared.Assign("_MainTex", "noise"));
            Place("beacon", new Material(Shaders.Find("Scenery")), Actor + new Vector3(1.5f, 0, 2.5f), ModelDensity.Normal);
            Place("deckhand", new Material(Shaders.Find("Unit")), Actor, ModelDensity.Battle);
            var feet = new SceneObject("Feet").Add<ParticleSystem>();
            feet.OnGround = true;
            feet.Emitter.Add(new Emitter { Stance = Stance.Ground, Look = ParticleLook.BlueFeet });
            // The mark lies slightly above the floor, and its long life keeps it there however
            // many frames pass before the shot.
            feet.Emit(new EmitParams { Position = Actor + new Vector3(0, 0.05f, 0), Size = 2, Life = 1000 });
            if (shake != Vector2.Zero)
                Routines.Start(Shake(camera));
        }

        /// <summary>
        /// Lets two yields pass before it moves the camera, so the shift meets a camera that has
        /// been standing still. A pixel is 9 / 240 = 0.0375 units here, so 7 pixels make 0.2625.
        /// The offset is turned with the camera and stays in the plane of its picture, leaving
        /// depths as they were.
        /// </summary>
        IEnumerator<Wait?> Shake(Camera camera)
        {
            yield return null;
            yield return null;
            var metres = camera.HalfHeight * 2 / camera.PixelSize.Y;
            camera.Object.Position += Vector3.Transform(new Vector3(shake * metres, 0), camera.Object.Rotation);
        }

        /// <summary>
        /// Only models of battle density lean, so the actor does and the tower does not.
        /// </summary>
        static void Place(string model, Material material, Vector3 at, ModelDensity density)
        {
            var shown = new SceneObject(model) { LocalPosition = at, LocalRotation = Turn.FromEuler(0, 90, 0) }.Add<ModelRenderer>();
            (shown.Model, shown.Shared, shown.Density, shown.Leans) = (model, material, density, density == ModelDensity.Battle);
        }
    }
}
