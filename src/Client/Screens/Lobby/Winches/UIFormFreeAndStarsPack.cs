/*
 * Shows two crates, each in a state that the caller sets: ready to open, counting down or, for the
 * Star Crate alone, gathering Stars. Each Setup method lets Pulse bring the signs, the tint and
 * the cockpit's button into line with that state. A countdown that ends changes nothing here and
 * only raises an event. AnimateStar is the one step the form takes by itself: it goes on from the
 * counts that the progress state has left, and opens the crate with the last Star.
 */
using System.Numerics;
using Vantorel.Engine;
using Button = Vorrak.CockpitUpProjectionBtnController.BtnEnum;
using Words = Vantorel.GlobalConstants.FormPackInfoConstants;

namespace Vorrak;

/// <summary>The Free Crate and the Star Crate: when each can be opened, and how many Stars the second still needs.</summary>
public sealed class UIFormFreeAndStarsPack : UIForm
{
    const float PitchStep = 0.1f;

    static readonly int Full = Animator.Id("full"), Come = Animator.Id("show");

    /// <summary>The tint of a crate that can't be opened.</summary>
    static readonly Vector4 Faded = new(1, 1, 1, 0.5f);

    /// <summary>How many Stars have been heard since they began to land.</summary>
    static int starsHeard;

    /// <summary>
    /// Both are 0 until the progress state is set up, so AnimateStar does nothing before that. The
    /// other states leave them as they are.
    /// </summary>
    int stars, needed;

    /// <summary>These carry the place of the crate's picture in the world.</summary>
    public readonly UIAction<Vector3> FreePackButtonClickedEvent = new(), StarsPackButtonClickedEvent = new();

    public readonly UIAction FreePackTimeBecameInThePastEvent = new(), StarsPackTimeBecameInThePastEvent = new();

    public CockpitUIGlitchImage FreePackIcon = null!, StarsPackIcon = null!;
    public WzText FreePackStatus = null!, StarsPackStatus = null!, StarsPackProgressText = null!;
    public CrateSigns FreePackSigns = null!, StarsPackSigns = null!;
    public SceneObject StarsPackProgress = null!;

    /// <summary>A place for each Star.</summary>
    public Image[] ProgressItems = [];

    public Sprite ProgressLightOn = null!, ProgressLightOff = null!;

    /// <summary>How many Stars there were before the last battle, until what it has brought has landed; -1 for none.</summary>
    public static int PreviousStarsCount => BattleWinnings.Before.Stars;

    public static void ResetPitchForStarContainerScoreSound() => starsHeard = 0;

    public void SetupFreePackButtonForOpenVisualState()
    {
        FreePackStatus.text = Words.OpenAction;
        PulseFreePackIcon(true);
    }

    /// <param name="at">In seconds of the server's clock, as in the other one.</param>
    public void SetupFreePackButtonForTimerVisualState(int at)
    {
        FreePackStatus.text = CrateTimes.Until(at);
        PulseFreePackIcon(false);
        // Comes after the pulse, which has just set the same signs to waiting; the other way
        // round, waiting would have the last word.
        FreePackSigns.ShowOnItsWay(at, PauseOf(PacksData.FreePackCode));
    }

    public void SetupStarsPackButtonForOpenVisualState()
    {
        ShowStars(false);
        StarsPackStatus.text = Words.OpenAction;
        PulseStarsPackIcon(true);
    }

    public void SetupStarsPackButtonForTimerVisualState(int at)
    {
        ShowStars(false);
        StarsPackStatus.text = CrateTimes.Until(at);
        PulseStarsPackIcon(false);
        StarsPackSigns.ShowOnItsWay(at, PauseOf(PacksData.StarsPackCode));
    }

    public void SetupStarsPackButtonForProgressVisualState(int currentStars, int maxStars)
    {
        (stars, needed) = (currentStars, maxStars);
        ShowStars(true);
        CountStars();
        // With 3 of 5 Stars, items 0 to 2 are lit and the rest dark, so the next Star to land
        // belongs to item 3.
        for (var i = 0; i < ProgressItems.Length; i++)
        {
            ProgressItems[i].Sprite = i < currentStars ? ProgressLightOn : ProgressLightOff;
            ProgressItems[i].Object.Get<Animator>()!.Fire(Full);
        }
        PulseStarsPackIcon(false);
    }

    /// <summary>One more Star has landed.</summary>
    public void AnimateStar()
    {
        // Stars beyond the needed number are dropped, which also keeps the index below that
        // number.
        if (stars >= needed)
            return;
        // The old count is the index: at 3 of 5, item 3 lights up and the count becomes 4.
        var star = ProgressItems[stars++];
        star.Sprite = ProgressLightOn;
        star.Object.Get<Animator>()!.Fire(Come);
        // The last Star has a sound of its own and returns here, so it doesn't raise the pitch of
        // the others.
        if (stars == needed)
        {
            SetupStarsPackButtonForOpenVisualState();
            WzAudioManager.get.PlaySound2D(AudioConstants.StarContainerComplite);
            return;
        }
        CountStars();
        if (WzAudioManager.get.PlaySoundManually2D(AudioConstants.StarContainerScore) is { } sound)
        {
            // The number is read before it grows: the first Star sounds at 1, the second at 1.1,
            // the third at 1.2. Being static, it climbs on across instances of the form until it
            // is reset. A Star whose sound didn't start adds nothing.
            sound.audioSource.Pitch = 1 + PitchStep * starsHeard++;
            AutoDisableManualSoundHelper.Registry(sound);
        }
    }

    public void FreePackButtonClicked() => InvokeUIAction(FreePackButtonClickedEvent, FreePackIcon.Object.Position);

    public void StarsPackButtonClicked() => InvokeUIAction(StarsPackButtonClickedEvent, StarsPackIcon.Object.Position);

    protected override void OnCreated()
    {
        base.OnCreated();
        CrateTimes.CountIn(FreePackStatus);
        CrateTimes.CountIn(StarsPackStatus);
        FreePackStatus.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(FreePackTimeBecameInThePastEvent));
        StarsPackStatus.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(StarsPackTimeBecameInThePastEvent));
    }

    /// <summary>
    /// In the configuration the crate's code is the key, as text. A crate that isn't there, or has
    /// no pause, gives 0.
    /// </summary>
    static int PauseOf(int crate) => RulesContext.Client.Config.GetVorrakPack($"{crate}")?.Get("Pause", 0) ?? 0;

    void PulseFreePackIcon(bool pulse) => Pulse(FreePackIcon, FreePackSigns, Button.FREE_PACK, pulse);

    void PulseStarsPackIcon(bool pulse) => Pulse(StarsPackIcon, StarsPackSigns, Button.STARS_PACK, pulse);

    /// <summary>
    /// Without a cockpit only the glow of its button is left out; signs and tint still change.
    /// </summary>
    static void Pulse(Image icon, CrateSigns signs, Button button, bool pulse)
    {
        if (pulse)
            signs.ShowReady();
        else
            signs.ShowWaiting();
        icon.Color = pulse ? Vector4.One : Faded;
        ArenaLobbyMgr.instance.Cockpit?.CockpitUpProjectionBtnCtr.SetBtnGlowState(button, pulse);
    }

    /// <summary>
    /// The two share one switch, so a status text and the count of Stars are never switched on
    /// together.
    /// </summary>
    void ShowStars(bool show) => (StarsPackProgress.Active, StarsPackStatus.Object.Active) = (show, !show);

    void CountStars() => StarsPackProgressText.text = $"{stars}/{needed}";
}
