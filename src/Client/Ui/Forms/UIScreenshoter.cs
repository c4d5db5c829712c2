using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The picture of the scene that stands behind a modal form. While there is one, the lobby is not drawn. A sharp copy lies over the
/// form and fades as the form comes, so that nothing jumps.
/// </summary>
public sealed class UIScreenshoter : Component
{
    const string SplashScreenLayer = "SplashScreenLayer";
    const float CockpitFade = 1;
    const int CockpitQuiet = -20;

    /// <summary>Seconds for which a window keeps its size before the picture is taken anew: whoever drags its edge changes it all the time.</summary>
    const float Settling = 0.2f;

    static readonly List<UIScreenshoter> Standing = []; // from the back to the front

    static bool isLobbyHidden;

    public RawImage BackImage = null!;
    public RawImage FrontImage = null!;

    /// <summary>How much of the sharp copy is to be seen while the form comes. It goes the same way back.</summary>
    public Curve AlphaCurve = Curve.Constant(0);

    /// <summary>Stands on the picture until the form begins to open.</summary>
    public SceneObject LoadingMessage = null!;

    readonly List<Action> whenTaken = [];
    Canvas? canvas;
    Job? fading;
    RenderTexture? sharp, soft;
    bool isBlurred, isNews, isGoing, isCleared;
    Vector2 window;
    double settledAt;

    /// <summary>Raised with false when the lobby need not be drawn any more, and with true when it must be again.</summary>
    public static News<bool> OnSceneCameraRotated { get; } = new();

    /// <summary>The picture was taken.</summary>
    public bool ScreenshotReady => Standing.Contains(this);

    /// <summary>How many pictures there are.</summary>
    public static int ScreenshotCounter => Standing.Count;

    /// <summary>A picture that is taken in this frame or the next and stands on that canvas from then on; null when the interface has no camera.</summary>
    public static UIScreenshoter? Make(Canvas canvas, bool blur)
    {
        if (!UICamera.isInstantinated || UICamera.get.ScreenshotHolder is not { } template)
            return null;
        var made = template.Copy();
        made.Name = "ScreenShoter_of_" + canvas.Name;
        var picture = made.Get<UIScreenshoter>()!;
        (picture.canvas, picture.isBlurred) = (canvas, blur && DeviceFeatures.AllowBlur);
        made.Active = true;
        return picture;
    }

    /// <summary>Called in the frame after the picture was taken. A picture that is given up before calls nobody.</summary>
    public void AddAfterScreenshotCallback(Action callback) => whenTaken.Add(callback);

    /// <summary>Lays a form over the picture and over the forms that are there already.</summary>
    public void PutForm(SceneObject form)
    {
        form.SetParent(Object, keepWorld: false);
        form.SiblingIndex = FrontImage.Object.SiblingIndex;
    }

    /// <summary>Lets the sharp copy fade away as the form opens, or come back as it closes.</summary>
    public void StartAlphaAndColorJobs(bool opening)
    {
        isGoing = !opening;
        LoadingMessage.Active = false;
        JobHelper.kill_job(fading);
        fading = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            FrontImage.Object.Active = FrontImage.PointerTarget = true;
            for (var time = 0f; time < AlphaCurve.End; time += Clock.UnscaledDelta)
            {
                Show(opening ? time : AlphaCurve.End - time);
                yield return null;
            }
            Show(opening ? AlphaCurve.End : 0);
            FrontImage.PointerTarget = false;
            FrontImage.Object.Active = !opening;
        }
    }

    /// <summary>Ends the picture. The lobby is back before the next frame is drawn.</summary>
    public void Clear()
    {
        if (isCleared)
            return;
        isCleared = true;
        JobHelper.kill_job(fading);
        whenTaken.Clear();
        if (!Standing.Remove(this))
        {
            sharp?.Dispose();
            return;
        }
        if (ScreenshotCounter == 0)
        {
            ShowLobby();
            // A program that ends with a dialog open has no sounds to go back to.
            if (WzAudioManager.isInstantinated)
                WzAudioManager.get.CockpitSoundsFadeIn(CockpitFade);
        }
        wzLog.Internal(this, $"ClearScreenshot. Counter = {ScreenshotCounter}");
        BackImage.Texture = FrontImage.Texture = null;
        sharp!.Dispose();
        soft?.Dispose();
    }

    protected override void OnFrame()
    {
        if (!isNews || isCleared || !canvas.Alive())
            return;
        isNews = false;
        // Until now the sharp copy has covered it, and to take the picture was enough for one frame.
        Soften();
        foreach (var callback in whenTaken.ToArray())
            callback();
        whenTaken.Clear();
    }

    // After all forms have had their turn in this frame.
    protected override void OnLateFrame()
    {
        if (!canvas.Alive())
            Object.Destroy();
        // That is enough for one frame. Over another form the picture is taken at once, since that may be gone in the next.
        else if (sharp == null && !isCleared && ScreenshotCounter == 0)
            sharp = RenderTexture.OfWindow();
        else if (!ScreenshotReady && !isCleared)
            Take(canvas);
        else
        {
            FillCanvas();
            if (Standing is [var hindmost, ..] && hindmost == this)
                FollowWindow();
        }
    }

    protected override void OnDestroyed() => Clear();

    /// <param name="time">How long the form has been coming: at 0 the sharp copy hides it.</param>
    void Show(float time) => FrontImage.Color = FrontImage.Color with { W = AlphaCurve.At(time) };

    void Take(Canvas canvas)
    {
        // A form that is just going would stay in the picture.
        foreach (var other in Standing)
            if (other.isGoing)
                other.Show(0);
        Draw(sharp ?? RenderTexture.OfWindow(), isHindmost: ScreenshotCounter == 0);
        Object.SetParent(canvas.Object, keepWorld: false);
        Object.SiblingIndex = 0;
        if (ScreenshotCounter == 0)
            WzAudioManager.get.CockpitSoundsFadeOut(CockpitFade, CockpitQuiet);
        Standing.Add(this);
        FillCanvas();
        // The picture covers the lobby from this very frame on, which has drawn it once already.
        HideLobby();
        isNews = true;
    }

    void Draw(RenderTexture picture, bool isHindmost)
    {
        picture.Take(isHindmost ? Camera.All.Where(IsSeen).ToArray() : [UICamera.get.Camera]);
        BackImage.Texture = FrontImage.Texture = sharp = picture;
    }

    void Soften()
    {
        if (!isBlurred)
            return;
        soft?.Dispose();
        BackImage.Texture = soft = ScenePicture.Soften(sharp!);
    }

    // In a window of another size all pictures are taken anew. The lobby gets a frame to arrange itself before; until then the old ones are cut.
    // One that goes may have a flight into a battle behind it, which must not be covered again.
    void FollowWindow()
    {
        var size = new Vector2(Window.Width, Window.Height);
        if (isGoing || size == new Vector2(sharp!.Width, sharp.Height))
            return;
        if (size != window)
            (window, settledAt) = (size, Clock.RealNow + Settling);
        else if (Clock.RealNow >= settledAt && isLobbyHidden)
            ShowLobby();
        else if (Clock.RealNow >= settledAt)
        {
            TakeAllAnew();
            HideLobby();
        }
    }

    // On none is anything that lies over it. What is covered rests again afterwards.
    static void TakeAllAnew()
    {
        Canvas[] canvases = [.. Standing.Select(static picture => picture.canvas).Where(static canvas => canvas.Alive())!];
        var wereOn = Array.ConvertAll(canvases, static canvas => canvas.Enabled);
        foreach (var canvas in canvases)
            canvas.Enabled = false;
        foreach (var picture in Standing)
        {
            picture.sharp!.Dispose();
            picture.Draw(RenderTexture.OfWindow(), isHindmost: picture == Standing[0]);
            picture.Soften();
            picture.FillCanvas();
            picture.canvas.OrNull()?.Enabled = true;
        }
        for (var i = 0; i < canvases.Length; i++)
            canvases[i].Enabled = wereOn[i];
    }

    static bool IsSeen(Camera camera) => camera.Works && camera.Target == null
        && camera.Object.Tag != TopCamera.Tag && camera.Object.Layer != Scene.Layer(SplashScreenLayer);

    // In a window of another shape the picture is cut, not squeezed.
    void FillCanvas()
    {
        var size = BackImage.Rect.Size;
        var tooWide = sharp!.Width * size.Y / (sharp.Height * size.X);
        var part = tooWide > 1 ? new Vector2(1 / tooWide, 1) : new Vector2(1, tooWide);
        BackImage.Part = FrontImage.Part = new Vector4((Vector2.One - part) / 2, part.X, part.Y);
    }

    static void HideLobby()
    {
        if (isLobbyHidden)
            return;
        isLobbyHidden = true;
        OnSceneCameraRotated.Tell(false);
    }

    static void ShowLobby()
    {
        if (!isLobbyHidden)
            return;
        isLobbyHidden = false;
        // When the player leaves the game, all of it goes at once, and nobody is left to be told.
        if (!MainLoop.Quitting)
            OnSceneCameraRotated.Tell(true);
    }
}
