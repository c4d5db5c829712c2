/*
 * Checks the ways a model gets on the screen: a pooled model shown live by UIRenderer3D, shared
 * pictures requested from OneShotScreenshotsPool, and an object drawn into a texture by
 * RenderedToTextureObject. Requests to the pool are answered through callbacks, in later frames if
 * the picture has yet to be taken. The tests therefore collect the answers and let time run with
 * Until before they compare them.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Models that the interface shows, and the pictures that are taken of them.</summary>
public sealed class ModelTests : WindowTest
{
    const int Deckhands = 150009;

    /// <summary>
    /// The tests copy this request and change only what they are about, so the shared instance
    /// itself stays as it is.
    /// </summary>
    static readonly GetModelScreenshotInputData captain = new() { HeroCardCodes = [155001, 155002, 155003], Width = 64, Height = 64 };

    public ModelTests() : base(640, 960) => KitSheet.Place("KitStage");

    [Fact]
    public void A_model_of_the_pool_goes_back_to_it_as_it_came()
    {
        var view = new SceneObject("View", Scene.Tagged(UIFormManager.MAIN_CANVAS));
        view.Add<RawImage>();
        var shown = view.Add<UIRenderer3D>();
        // The model belongs to the pool, so the renderer must let go of it without destroying it.
        shown.AutoDestroyObject = false;
        var model = CardRendererData.Of(Deckhands)!.GetObjectToRenderer()!;
        var body = model.GetBelow<ModelRenderer>()!;
        // Showing a model touches these four values, and whoever takes it from the pool next would
        // inherit what is not put back.
        var before = (model.Layer, body.Object.Layer, body.Hidden, body.Density);

        shown.SetObjectToRender(model);
        Frames(2);
        // Shows that the values really did change. Without this the comparison after the release
        // could pass although nothing had been restored.
        Assert.True(body is { Hidden: true, Density: ModelDensity.Portrait });
        shown.SetObjectToRender(null);
        Assert.Equal(before, (model.Layer, body.Object.Layer, body.Hidden, body.Density));
        Assert.True(model.Alive() && !model.Active);
    }

    [Fact]
    public void A_picture_that_many_want_is_taken_once()
    {
        var told = new List<string>();
        Ask(captain with { SenderObjectPriznak = "row" }, "first");
        // Another size of the same heroes still shares the first picture, so the size does not
        // tell pictures apart.
        Ask(captain with { Width = 32, Height = 32 }, "second");
        Ask(captain with { HeroCardCodes = [155004, 155002, 155003] }, "other");
        // Whoever wants a crew is not served with a Captain.
        Ask(new() { CardCode = Deckhands, Width = 64, Height = 64 }, "crew");
        Sprite? one = null;

        // After being put off, the pool must still be silent 0.4 seconds later.
        OneShotScreenshotsPool.PutOff();
        Frames(1, 0.4);
        Assert.Empty(told);
        Until(() => told.Count == 4, 0.1);
        Assert.Equal(["first", "second", "other", "crew"], told.Select(text => text.Split(' ')[0]));
        Assert.Equal(told[0].Split(' ')[1], told[1].Split(' ')[1]);
        // Four answers share three textures: one for "first" and "second", one for "other", one
        // for "crew".
        Assert.Equal(3, told.Select(text => text.Split(' ')[1]).Distinct().Count());

        // No frame runs before the check, so a picture that exists has to be handed over within
        // the call.
        OneShotScreenshotsPool.get.RequestScreenshot(captain, (picture, existed) => one = existed ? picture!.Sprite : null);
        Assert.NotNull(one);

        void Ask(GetModelScreenshotInputData wanted, string name) => OneShotScreenshotsPool.get.RequestScreenshot(wanted, (picture, _) =>
        {
            // "second" never named the sender "row", but it gets the same picture as "first" and
            // so finds that mark on it.
            Assert.Equal(name is "first" or "second", picture!.CheckSenderObject("row"));
            told.Add($"{name} {picture.Sprite!.Texture.GetHashCode()}");
        });
    }

    [Fact]
    public void Whoever_wants_a_picture_that_cannot_be_is_told_so()
    {
        var refused = 0;
        // In turn: nothing asked for, no height, two heroes where three are needed, and a card and
        // a prefab that are not there.
        GetModelScreenshotInputData[] impossible =
        [
            new(), captain with { Height = 0 }, captain with { HeroCardCodes = [155001, 155002] },
            new() { CardCode = 7, Width = 9, Height = 9 }, new() { PrefabName = "nobody", Width = 9, Height = 9 },
        ];
        // Only a null picture counts, so a request that got one, or no answer, would keep the sum
        // below 5.
        foreach (var wanted in impossible)
            OneShotScreenshotsPool.get.RequestScreenshot(wanted, (picture, _) => refused += picture == null ? 1 : 0);
        Until(() => refused == impossible.Length, 0.1);
    }

    /// <summary>
    /// The object is scaled to 5.2 by 3.4. Without powers of two that gives 5 by 3 pixels, and with
    /// them each side goes up to the next one, to 8 by 4.
    /// </summary>
    [Theory]
    [InlineData(RenderedToTextureObject.RTT_POT_RENDER_TYPE.POT_NONE, 5, 3)]
    [InlineData(RenderedToTextureObject.RTT_POT_RENDER_TYPE.POT_TEXTURE_OBJECT_SCALE, 8, 4)]
    public void A_picture_is_as_large_as_its_object(RenderedToTextureObject.RTT_POT_RENDER_TYPE type, int width, int height)
    {
        var shown = new SceneObject("Box") { LocalScale = new(5.2f, 3.4f, 1) };
        var box = shown.Add<MeshRenderer>();
        (box.Mesh, box.Shared) = (Resources.Load<Mesh>("box 1"), Resources.Load<Material>("Unit"));
        var picture = new RenderedToTextureObject();
        picture.SetRTT_POT_Type(type);
        picture.RenderGameObjectToTexture(shown);
        Assert.Equal((width, height, 0), (picture.GetRTT()!.Width, picture.GetRTT()!.Height, shown.Layer));
        picture.ReleaseRTT();
        Assert.Null(picture.GetRTT());
    }
}
