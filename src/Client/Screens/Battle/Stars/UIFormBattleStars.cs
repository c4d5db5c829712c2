using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The stars that both sides have won, and those that fly there from fallen towers.</summary>
public sealed class UIFormBattleStars : UIForm
{
    const float MIN_ALPHA = 0.4f;

    readonly Side ours, theirs;
    readonly List<UIBattleStar> flying = [];

    public UIFormBattleStars() => (ours, theirs) = (new(this), new(this));

    /// <summary>Nothing is in flight any more.</summary>
    public readonly UIAction AllStarsOnPlaceEvent = new();

    /// <summary>Three dark stars for each side, which are lit one after the other.</summary>
    public List<Image> ourLights = [], opponentLights = [];

    /// <summary>Three stars for each side that can fly.</summary>
    public List<UIBattleStar> ourStars = [], opponentStars = [];

    /// <summary>The inner end of each row, where there is room for an arrow.</summary>
    public SceneObject ourStarsTarget = null!, opponentStarsTarget = null!;

    public CanvasGroup ourStarCanvasGroup = null!, opponentStarCanvasGroup = null!;

    /// <summary>Whether a star flies or waits to.</summary>
    public bool IsAnyOnItsWay => flying.Count > 0 || ours.Waits || theirs.Waits;

    /// <param name="stars">The towers that the opponent has lost, one entry for each star.</param>
    public void SetOurStars(List<SideAndPositionPair> stars) => ours.Send(stars);

    /// <param name="stars">The towers that we have lost.</param>
    public void SetOpponentStars(List<SideAndPositionPair> stars) => theirs.Send(stars);

    /// <summary>Shows these numbers at once. Whatever was on its way is dropped.</summary>
    public void SetStarsCountForce(int ourStars, int opponentStars)
    {
        foreach (var star in flying.ToArray())
            (star.IsOur ? ours : theirs).PutBack(star);
        flying.Clear();
        ours.Set(ourStars);
        theirs.Set(opponentStars);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ours.Setup(ourLights, ourStars);
        theirs.Setup(opponentLights, opponentStars);
        foreach (var star in ourStars.Concat(opponentStars))
            star.StarOnPlaceEvent.Subscribe(StarOnPlace);
    }

    // Players who have enlarged the units want to see them, not these.
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        var most = (float)RulesContext.Client.Config.Constants.unit_max_scale;
        var scale = Math.Clamp(PlayerPrefsManager.GetInt(GraphicsSettingsTool.MANUAL_SCALE_CURRENT_VALUE_KEY, 0) / most, 0, 1);
        ourStarCanvasGroup.Alpha = opponentStarCanvasGroup.Alpha = float.Lerp(1, MIN_ALPHA, 1 - MathF.Cos(scale * MathF.PI / 2));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ours.Stop();
        theirs.Stop();
    }

    void StarOnPlace(UIBattleStar star)
    {
        if (!flying.Remove(star))
            return;
        var side = star.IsOur ? ours : theirs;
        side.PutBack(star);
        side.Light();
        WzAudioManager.get.PlaySound2D(AudioConstants.Star);
        if (!IsAnyOnItsWay)
            InvokeUIAction(AllStarsOnPlaceEvent);
    }

    /// <summary>The stars of one side. They leave one second after each other.</summary>
    sealed class Side(UIFormBattleStars form)
    {
        const float NextAnimationInterval = 1;

        readonly Queue<UIBattleStar> waiting = [];
        List<Image> lights = [];
        List<UIBattleStar> spare = [];
        Job? job;
        int count;

        public bool Waits => waiting.Count > 0;

        public void Setup(List<Image> lights, List<UIBattleStar> stars) => (this.lights, spare) = (lights, [.. stars]);

        public void Send(List<SideAndPositionPair> stars)
        {
            // Both ends hold from now on, whatever the camera does later.
            foreach (var (_, position) in stars)
            {
                if (spare.Count == 0)
                    break;
                var star = spare[^1];
                spare.RemoveAt(spare.Count - 1);
                star.startPoint = VorrakCamera.get.OrthoCamera.ToScreen(position).AsVector2();
                var target = lights[Math.Min(count + lights.Count - spare.Count - 1, lights.Count - 1)];
                star.endPoint = UICamera.get.Camera.ToScreen(target.Object.Position).AsVector2();
                waiting.Enqueue(star);
            }
            if (Waits && !JobHelper.is_running(job))
                job = Job.make(Launch());
        }

        public void Set(int stars)
        {
            Stop();
            while (waiting.TryDequeue(out var star))
                PutBack(star);
            count = Math.Clamp(stars, 0, lights.Count);
            Show();
        }

        public void Light()
        {
            count = Math.Min(count + 1, lights.Count);
            Show();
            lights[count - 1].Object.Get<ClipPlayer>()?.Play();
        }

        public void PutBack(UIBattleStar star)
        {
            star.Object.Active = false;
            spare.Add(star);
        }

        public void Stop() => JobHelper.kill_job(job);

        IEnumerator<Wait?> Launch()
        {
            while (waiting.TryDequeue(out var star))
            {
                form.flying.Add(star);
                star.Object.Active = true;
                yield return Wait.Game(NextAnimationInterval);
            }
        }

        void Show()
        {
            for (var i = 0; i < lights.Count; i++)
                lights[i].Sprite = Sprite.Named(i < count ? "star-lit" : "star-dark");
        }
    }
}
