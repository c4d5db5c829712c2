/*
 * Carries one picture from request to finished sprite, along with everybody who waits for it. Load
 * fetches the model, Take receives it, Prepare poses it on the stage, and Render photographs it
 * and destroys it. CurrentState moves from NeedToBeLoaded to Loaded to Rendered, and Release sets
 * it to None from wherever it stands. OneShotScreenshotsPool drives these steps and calls Render
 * only on an item that is Loaded.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>One picture of the pool, shared by all who asked for it.</summary>
public sealed class TexturePoolData
{
    const string HERO_RENDERER_SETUP_PREFIX = "ScreenshotsPoolHeroRendererData";

    // Kept larger than it is shown, for fine displays. Each point is the mean of four that were taken, which smooths its edges.
    const int Oversampling = 2;

    readonly List<object> senders = [];
    readonly List<Action<TexturePoolData?, bool>> callbacks = [];
    readonly ModelOnStage stage = new();
    /// <summary>
    /// Set only when the template was found through the card; Prepare then prefers it to the
    /// model's own config.
    /// </summary>
    readonly CardRendererData? framing;
    /// <summary>
    /// For a Captain this is his torso, which belongs to hero.
    /// </summary>
    SceneObject? model;
    ArenaHeroPreviewHelper? hero;

    public TexturePoolData(GetModelScreenshotInputData data)
    {
        (CardCode, HeroCardCodes, PrefabName, IsEnemy) = (data.CardCode, data.HeroCardCodes, data.PrefabName, data.IsEnemy);
        (Width, Height, Background) = (data.Width, data.Height, data.RenderCameraBackgroundColor);
        // Codes of a Captain's parts come first, then a given template, and the card only when
        // both are missing. If the card leads nowhere the name stays empty, and the pool turns the
        // request down.
        if (!HeroCardsCodesIsValid(HeroCardCodes) && PrefabName == "" && CardCode > 0)
            PrefabName = (framing = CardRendererData.Of(CardCode))?.PrefabName ?? "";
    }

    public enum State { None = 0, NeedToBeLoaded = 1, Loaded = 2, Rendered = 3 }

    public State CurrentState { get; private set; } = State.NeedToBeLoaded;
    public int CardCode { get; }
    public IReadOnlyList<int> HeroCardCodes { get; }
    public string PrefabName { get; }

    /// <summary>It wears red.</summary>
    public bool IsEnemy { get; }

    public int Width { get; }
    public int Height { get; }
    public Vector4 Background { get; }

    /// <summary>The finished picture.</summary>
    public Sprite? Sprite { get; private set; }

    /// <summary>
    /// CurrentState stays NeedToBeLoaded during a load, so this flag is what keeps the pool from
    /// starting it twice.
    /// </summary>
    public bool IsLoading { get; private set; }

    /// <summary>The cards of all three parts are known.</summary>
    public static bool HeroCardsCodesIsValid(IReadOnlyList<int> codes) => codes.Count == DeckStructure.DeckHeroic.Count && !codes.Contains(0);

    /// <summary>Inside of a callback: whether the picture is meant for what the row shows now.</summary>
    public bool CheckSenderObject(object? sender) => sender != null && senders.Contains(sender);

    /// <summary>Whether it shows the same, at least as large and on the same ground.</summary>
    public bool Serves(TexturePoolData wanted) =>
        (CardCode <= 0 || CardCode == wanted.CardCode) && PrefabName == wanted.PrefabName && IsEnemy == wanted.IsEnemy
        && HeroCardCodes.SequenceEqual(wanted.HeroCardCodes)
        && OneShotScreenshotsPool.GetAspect(Width, Height) == OneShotScreenshotsPool.GetAspect(wanted.Width, wanted.Height)
        && Width >= wanted.Width && Height >= wanted.Height && Background == wanted.Background;

    public void Register(object? sender, Action<TexturePoolData?, bool> callback)
    {
        if (sender != null && !senders.Contains(sender))
            senders.Add(sender);
        // Equal delegates count as one, so a row that asks again while it waits is answered once.
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    public void InvokeCompletedCallbacksAndClear(bool error, bool obtainedExistingItemFromPool)
    {
        // A callback may ask for this very picture again, and is answered at once then.
        var waiting = callbacks.ToArray();
        callbacks.Clear();
        foreach (var callback in waiting)
            callback(error ? null : this, obtainedExistingItemFromPool);
        // Emptied only after the calls, because callbacks use CheckSenderObject while they run.
        senders.Clear();
    }

    public void Load(Action failed)
    {
        IsLoading = true;
        if (HeroCardsCodesIsValid(HeroCardCodes))
        {
            var parts = HeroCardCodes.Select(OneShotScreenshotsPool.GetHeroCardPrefabName).ToArray();
            // The hero is stored before Take runs, since Prepare and the clean-up tell a Captain
            // by it. His parts are deleted afterwards, not pooled.
            ArenaHeroPreviewHelper.Load(parts[0], parts[1], parts[2], loaded => Take((hero = loaded)?.RootGameObject, failed), forceDelete: true);
        }
        else
            ArenaObjectsPool.get.request_object_async(PrefabName, loaded => Take(loaded, failed));
    }

    public void Render()
    {
        var config = model!.Get<UIRenderer3DConfig>()!;
        // Taken at twice the kept size each way: a width of 100 is kept as 200 and taken as 400.
        using var taken = new RenderTexture(Width * Oversampling * 2, Height * Oversampling * 2);
        stage.TakePicture(taken, config, Background);
        var kept = new Texture(Width * Oversampling, Height * Oversampling);
        kept.Write(0, 0, kept.Width, kept.Height, Halve(taken.ReadPixels(), kept.Width, kept.Height));
        Sprite = new Sprite(kept);
        CurrentState = State.Rendered;
        // The sprite has its own texture by now, so the model can go.
        DestroyTargetObjectToRender();
    }

    /// <summary>
    /// Also works during a load: the state None tells Take to destroy the model when it comes. The
    /// texture goes too, so nobody may go on showing the sprite after this.
    /// </summary>
    public void Release()
    {
        DestroyTargetObjectToRender();
        callbacks.Clear();
        senders.Clear();
        Sprite?.Texture.Dispose();
        (Sprite, CurrentState) = (null, State.None);
    }

    static byte[] Halve(byte[] pixels, int width, int height)
    {
        const int Pixel = 4;
        var (row, halved) = (width * 2 * Pixel, new byte[width * height * Pixel]);
        for (var i = 0; i < halved.Length; i++)
        {
            // Finds the upper left of the four source points, in the same colour channel. With
            // width 2 a source row has 16 bytes; i = 13 gives 32 + 8 + 1 = 41, and its neighbours
            // are 45, 57 and 61. Adding 2 before the division rounds to nearest, so a sum of 6
            // gives 2.
            var from = i / (width * Pixel) * 2 * row + i % (width * Pixel) / Pixel * 2 * Pixel + i % Pixel;
            halved[i] = (byte)((pixels[from] + pixels[from + Pixel] + pixels[from + row] + pixels[from + row + Pixel] + 2) / 4);
        }
        return halved;
    }

    void Take(SceneObject? loaded, Action failed)
    {
        IsLoading = false;
        // Stored before the state is checked, so that a model that comes too late can be
        // destroyed.
        model = loaded;
        // The pool was emptied meanwhile.
        if (CurrentState != State.NeedToBeLoaded)
            DestroyTargetObjectToRender();
        else if (loaded == null)
            failed();
        else
        {
            Prepare(loaded);
            CurrentState = State.Loaded;
        }
    }

    void Prepare(SceneObject loaded)
    {
        // A Captain comes with nothing to be seen of him.
        if (hero != null)
            ArenaHeroPreviewHelper.SwitchObjectRenderersRenderList(loaded, on: true);
        // The torso's card picks the Captain's framing. Without one, a model keeps the config it
        // has, unless its card brought a framing; a model with no config gets a default.
        if (hero != null && ArenaResourcesManager.get.Load<HeroRendererDataForScreenshotsPool>($"{HERO_RENDERER_SETUP_PREFIX}_{HeroCardCodes[0]}") is { } own)
            own.SetupObjectForRenderer(loaded);
        else if (loaded.Get<UIRenderer3DConfig>() == null || framing != null)
            (framing ?? new CardRendererData()).SetupObjectForRenderer(loaded);
        // Not null here: each setup above adds a config where there was none.
        var config = loaded.Get<UIRenderer3DConfig>()!;
        loaded.LocalPosition = config.positionOffset;
        config.hasUnitShadow = false;
        if (IsEnemy)
        {
            var bodies = new List<ModelRenderer>();
            loaded.GetAllBelow(bodies, inactiveToo: true);
            bodies.ForEach(body => body.Side = ModelSide.Red);
        }
        // It stands at ease for its picture.
        if (loaded.GetBelow<AnimatorViewController>(inactiveToo: true) is { } animator)
            animator.SetState(StateType.Stay, in_instantly: true);
        else
        {
            var moving = new List<Animator>();
            loaded.GetAllBelow(moving, inactiveToo: true);
            // Without a controller there is no state to choose, so the animators are just halted.
            moving.ForEach(one => one.Speed = 0);
        }
        // Comes last, when framing, colour and pose are settled. A background opacity of 0.5
        // counts as transparent, 1 does not.
        stage.Enter(loaded, config, transparent: Background.W < 1);
    }

    /// <summary>
    /// Disposing the hero gives up all three parts, torso included, so the model is destroyed
    /// directly only when there is no hero. Both fields end up null, so Release after Render finds
    /// nothing more to destroy.
    /// </summary>
    void DestroyTargetObjectToRender()
    {
        stage.Leave();
        if (hero == null)
            model.OrNull()?.Destroy();
        hero?.Dispose();
        (hero, model) = (null, null);
    }
}
