/*
 * Opens a modal form that shows spare widgets at work. Show first gives the client's rules a
 * starting world, then SparesTool opens UIFormSpares with Begin as its callback. Begin fills the
 * still parts, subscribes to events and starts the stars, and leaves the Blink routine to switch
 * several widgets back and forth while the form is alive.
 */
using System.Numerics;
using System.Text;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Parts of the interface that no screen wears yet, each doing what it does.</summary>
sealed class SparesShot : ScreenShot
{
    public override string Name => "spares";

    protected override void Show()
    {
        // The page shows what a player has.
        var rules = RulesContext.Client;
        // Both properties get the same world object, and they get it before the form opens.
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        new SparesTool().SetupTool();
    }

    sealed class SparesTool : ToolBase
    {
        public SparesTool() : base(null) => HasForm<UIFormSpares>(form => form.Begin(), modal: true);

        public override bool CheckFormsInModel() => false;
    }
}

public sealed class UIFormSpares : UIForm
{
    /// <summary>Pixels for each metre of the model.</summary>
    const float PictureScale = 90;

    /// <summary>
    /// Seconds in each state, so a full cycle of shown and hidden takes 1.2.
    /// </summary>
    const float BlinkTime = 0.6f;

    public ImageEffects Hiding = null!;
    public Image Eye = null!;
    public MaterializationFX Relief = null!;
    public UIArenaBattleResultStarsController Stars = null!;
    public WzText Count = null!;
    public ResourceCollection Coins = null!;
    public UIRawImageWithoutRound Picture = null!;
    public UIPackContentWidget Crate = null!;
    public UIRenderer3D Stage = null!;
    public TimedNotification Note = null!;
    public WzText Weight = null!;

    public void Begin()
    {
        TakePicture();
        Stage.SetObjectToRender(Resources.Load<SceneObject>("LabelledCrate")!.Copy());
        Crate.Refresh(new() { DataList = [.. new[] { 150009, 150002, 150010 }.Select(card => PresetManager.Instance.GetCardItem(card)!)] });
        // Shifting by 10 divides by 1024 and drops the rest: 2500 gives 2.
        Weight.text = $"This page holds {MemoryProfiler.GetRuntimeMemorySize(Object, new StringBuilder()) >> 10} KB";
        Note.Notify(() => Note.Object.Active = false);
        // Subscribed before Blink starts, so the eye can follow its first change as well.
        Hiding.Object.Get<RendererVisibilityObserver>()!.VisibleChanged.Subscribe(seen => Eye.Sprite = Sprite.Named(seen ? "Eye" : "EyeOff"));
        Stars.StarShowEnded.Subscribe(static _ => WzAudioManager.get.PlaySound2D(AudioConstants.Star));
        // Star counts from zero, so the first star shows "1". Both subscriptions come before
        // PlayStarsAnimation, or early events could be missed.
        Stars.StarAnimationCompleted.Subscribe(one => Count.text = $"{one.Star + 1}");
        Stars.PlayStarsAnimation(3);
        Job.make(Blink());
    }

    /// <summary>
    /// Renders a model into a texture once. The model is needed only for that call and is destroyed
    /// right after it.
    /// </summary>
    void TakePicture()
    {
        var model = ArenaObjectsPool.get.request_object("harvester_8")!;
        model.Active = true;
        // The box is 2 metres along each axis, which at 90 pixels a metre makes 180 pixels; it
        // begins slightly below the ground.
        var space = new Box(new Vector3(-1, -0.1f, -1), new Vector3(1, 1.9f, 1));
        Picture.Texture = new RenderedToTextureObject().GameObjectToTexturePotNone(model, space, PictureScale);
        model.Destroy();
    }

    /// <summary>
    /// Begins with the shown state and flips after each wait. Alive is checked before each pass, so
    /// the loop ends once the form is gone and does not touch its widgets again.
    /// </summary>
    IEnumerator<Wait?> Blink()
    {
        for (var seen = true; this.Alive(); seen = !seen)
        {
            // Both flags are the reverse of seen: the mesh is cleared and the relief turns grey in
            // the hidden half.
            Hiding.clearMesh = !seen;
            Relief.IsGrayscaleMode = !seen;
            Hiding.Object.Get<RendererVisibilityObserver>()!.SetVisible(seen);
            Coins.SetResource(seen ? ResourceType.minerals : ResourceType.redmin);
            yield return Wait.Real(BlinkTime);
        }
    }
}
