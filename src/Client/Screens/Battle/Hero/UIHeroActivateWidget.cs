using Vantorel.Engine;

namespace Vorrak;

/// <summary>Wakes the hero, once the game mode allows it and there is enough energy.</summary>
public sealed class UIHeroActivateWidget : HeroWidget
{
    public CanvasGroup RootSwitchOnOffGroup = null!;
    public SceneObject EnergyGroup = null!;
    public Image EnergyIcon = null!;
    public WzText EnergyCost = null!;
    public WzText Label = null!;

    /// <summary>How long until it is allowed.</summary>
    public WzText Timer = null!;

    /// <summary>Plays while the hero can be woken.</summary>
    public ClipPlayer PulseAnimation = null!;

    HeroActivateData data;
    float energy;
    State state;

    public enum State { None = 0, CanNotBeActivatedNow = 1, CanBeActivatedNow = 2 }

    protected override CanvasGroup Group => RootSwitchOnOffGroup;

    public State CurrentState
    {
        get => state;
        set
        {
            if (state == value)
                return;
            state = value;
            EnergyGroup.Active = value != State.None;
            CooldownImage.Object.Active = value == State.CanBeActivatedNow;
            Timer.Object.Active = value == State.CanNotBeActivatedNow;
            Timer.text = "";
            Label.text = GlobalConstants.DialogStrings.Activate;
            if (value == State.CanBeActivatedNow)
                SetEnergy(energy, true);
            else
                SetReady(false, gray: value == State.CanNotBeActivatedNow);
        }
    }

    public void Refresh(HeroActivateData data)
    {
        this.data = data;
        SetupEnergyCost(data.EnergyCost);
        ShowCard(data.CardCode);
    }

    public void SetupEnergyCost(int cost) => EnergyCost.text = StringUtils.TextForm(cost);

    /// <param name="fill">The part of the price that is still missing.</param>
    public void SetupCooldown(float fill) => CooldownImage.FillAmount = fill;

    public void SetEnergy(float energy, bool force)
    {
        if (this.energy == energy && !force)
            return;
        this.energy = energy;
        var missing = data.EnergyCost == 0 ? 0 : 1 - Math.Clamp(energy / data.EnergyCost, 0, 1);
        SetupCooldown(missing);
        SetReady(missing == 0, gray: missing > 0);
    }

    /// <param name="seconds">Less than one shows nothing.</param>
    public void SetTime(int seconds) => Timer.text = seconds < 1 ? ""
        : L10N.Format(GlobalConstants.DialogStrings.TimeInFutureFormatNextStr,
            [FormUtility.FormatSecondsTwoMaxNoZeros(seconds, fullName: false, includeSeconds: true)]);

    public void Switch(bool on)
    {
        RootSwitchOnOffGroup.Alpha = on ? 1 : 0;
        Interactable = on;
    }

    void SetReady(bool ready, bool gray)
    {
        ControlGrayscale(gray);
        Pulse(PulseAnimation, ready);
        // The flame burns from the moment at which oil is all that he waits for.
        UIExtentions.SetImageGrayScale(EnergyIcon, state == State.CanNotBeActivatedNow);
    }
}

/// <param name="CardCode">The hero's card.</param>
public readonly record struct HeroActivateData(int CardCode, int EnergyCost);
