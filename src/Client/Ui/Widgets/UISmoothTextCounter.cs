using Vantorel.Engine;

namespace Vantorel;

/// <summary>A whole number that counts up or down to its next value, with the icon of its currency.</summary>
public sealed class UISmoothTextCounter : Row, ILocalAnimationSpeedChangable
{
    /// <summary>Seconds from one value to the next.</summary>
    public float SmoothTime = 1.1f;
    public bool EnableSmooth = true;

    /// <summary>Counts from the old value whenever it is switched on.</summary>
    public bool SmoothOnEnable;

    public WzText Counter = null!;

    /// <summary>The text around the number, which stands for "{0}".</summary>
    public string Mask = "";

    /// <summary>Whether thousands stand apart.</summary>
    public bool ToDigitNumber = true;

    /// <summary>Its animation runs with the number: clips, or curves.</summary>
    public Image? Icon;

    public Row? CounterGroup;
    public Image? CounterBack;

    /// <summary>How much wider than the number the plate is.</summary>
    public int CounterBackOverSize;

    /// <summary>A second counter for what has been added, which screens drive.</summary>
    public UISmoothTextCounter? PlusCounter;

    readonly SmoothRun run = new();
    int newValue;
    int oldValue;
    Cost? cost;
    bool initialized;
    bool changedWhileOff;

    /// <summary>Raised when the number has arrived.</summary>
    public News Finished { get; } = new();

    public IReadOnlyDictionary<ResourceType, UIIconValueCostCounter.IconSetup> ResourceIconsSetupMapping { get; set; } = CurrencyIcons.UIResourcesIconsDefault;
    public IReadOnlyDictionary<CrystalType, UIIconValueCostCounter.IconSetup> CystalsIconsSetupMapping { get; set; } = CurrencyIcons.UICrystallsIconsDefault;

    /// <summary>Where the number is going. The first one after a reset is shown at once.</summary>
    public int CounterValue
    {
        get => newValue;
        set
        {
            newValue = value;
            if (initialized && EnableSmooth && !Works)
            {
                changedWhileOff = true;
                return;
            }
            if (initialized && EnableSmooth && Feature.SmoothCountersAnimations)
                CountTo(value);
            else
            {
                StopSmoothUpdate();
                Write(value);
            }
            initialized = true;
        }
    }

    /// <summary>Shows an amount together with the icon of its currency.</summary>
    public Cost? CostValue
    {
        set
        {
            if (value == null)
                return;
            CounterValue = value.Value;
            if (cost != null && Equals(cost.GetCostTypeValue(), value.GetCostTypeValue()))
                return;
            cost = value;
            CurrencyIcons.Show(Icon, cost.GetCostTypeValue(), ResourceIconsSetupMapping, CystalsIconsSetupMapping);
        }
    }

    public void ResetCounter()
    {
        StopSmoothUpdate();
        Counter.text = "";
        cost = null;
        initialized = false;
        SetGrayScale(false);
    }

    public void ResetCounterValue()
    {
        oldValue = 0;
        CounterValue = 0;
    }

    /// <summary>The next value is shown at once.</summary>
    public void ResetInited() => initialized = false;

    [Given] public void SetInited() => initialized = true;

    /// <summary>Leaves the number where it has got to.</summary>
    public void StopSmoothUpdate()
    {
        run.Stop();
        MoveIcon(false);
    }

    public void SetFontStyle(WzFontStyle? style)
    {
        if (style != null)
            Counter.WzFontStyle = style;
    }

    [Given]
    public void SetupCounterBackOversize()
    {
        if (CounterGroup != null && CounterBack != null)
            CounterGroup.Padding = CurrencyIcons.PlatePadding(CounterGroup, CounterBack, CounterBackOverSize);
    }

    public void SetGrayScale(bool gray)
    {
        UIExtentions.SetGrayScale(Icon, gray);
        Counter.GrayScale = gray;
    }

    public void ChangeSpeed(float speed) => run.Speed = speed;

    protected override void OnCreated() => FormUtility.SwitchOffRaycastTarget(Object);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!EnableSmooth || !SmoothOnEnable && !changedWhileOff)
            return;
        (initialized, changedWhileOff) = (true, false);
        CounterValue = newValue;
    }

    protected override void OnDisabled()
    {
        StopSmoothUpdate();
        changedWhileOff = newValue != oldValue;
    }

    void CountTo(int value)
    {
        run.Stop();
        if (value == oldValue)
        {
            Arrive();
            return;
        }
        var from = oldValue;
        run.Start(SmoothTime, Show, Arrive);

        void Show(float part)
        {
            Write((int)Math.Round(from + ((double)value - from) * part));
            MoveIcon(true);
        }
    }

    void Arrive()
    {
        Write(newValue);
        MoveIcon(false);
        Finished.Tell();
    }

    void Write(int value)
    {
        oldValue = value;
        var number = ToDigitNumber ? L10N.ToDigitNumber(value) : StringUtils.TextForm(value);
        Counter.text = Mask == "" ? number : string.Format(Mask, number);
    }

    void MoveIcon(bool on)
    {
        if (Icon?.Object.Get<ClipPlayer>() is { } clips)
        {
            if (!on)
                clips.Stop();
            else if (!clips.IsPlaying)
                clips.Play();
        }
        else if (Icon?.Object.Get<CounterSpriteAnimation>() is { } curves)
        {
            if (!on)
                curves.StopAnimation();
            else if (!curves.Running)
                curves.StartAnimation();
        }
    }
}
