using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the hero use his trick: grey while it comes back, bright when it is ready, glowing when the hero was told to use it.</summary>
public sealed class UIHeroControlAbilityWidget : HeroWidget
{
    /// <summary>A fill that is hardly seen counts as none.</summary>
    const float GrayscaleFillAmountValue = 0.01f;

    public CanvasGroup MainCanvasGroup = null!;

    /// <summary>The part of the way to the real value that the fill goes in a second.</summary>
    public float CooldownLerpSpeed = 1;

    /// <summary>Plays while the trick is ready.</summary>
    public ClipPlayer AbilityPulse = null!;

    /// <summary>Plays from the click until the trick is played.</summary>
    public ClipPlayer AbilityGlowPulse = null!;

    float cooldown;
    double clickedUntil;

    /// <summary>The hero uses it the moment it is ready.</summary>
    public bool UseHeroAbilityWhenReady { get; set; }

    /// <summary>The last click has not reached the battle yet.</summary>
    public bool IsClickCooldownActive => clickedUntil > Clock.RealNow;

    protected override CanvasGroup Group => MainCanvasGroup;

    public void SetClickedCooldown(double tillTime) => clickedUntil = tillTime;

    public void Refresh(HeroAbilityData data)
    {
        SetCooldown(data, false);
        ShowCard(data.CardCode);
        UseHeroAbilityWhenReady = data.UseHeroAbilityWhenReady;
        if (data.ForceSetGrayScale)
            ControlGrayscale(true);
    }

    /// <param name="andFillAmount">The fill jumps, as it does when the trick was used.</param>
    public void SetCooldown(HeroAbilityData data, bool andFillAmount)
    {
        var value = Math.Clamp(data.Cooldown, 0, 1);
        if (value > cooldown || andFillAmount)
            CooldownImage.FillAmount = value;
        cooldown = value;
    }

    public void ControlCooldownVisual()
    {
        CooldownImage.FillAmount = float.Lerp(CooldownImage.FillAmount, cooldown, Math.Min(1, Clock.SmoothDelta * CooldownLerpSpeed));
        var isReady = cooldown == 0 && CooldownImage.FillAmount <= GrayscaleFillAmountValue;
        var isAsked = isReady && (IsClickCooldownActive || UseHeroAbilityWhenReady);
        ControlGrayscale(!isReady || isAsked);
        Pulse(AbilityPulse, isReady && !isAsked);
        ControlAbility(isAsked);
    }

    /// <summary>Shows that the hero was told to use it.</summary>
    public void ControlAbility(bool on)
    {
        ControlGlow(on || CurrentVisualState == UIArenaDeployWidget.VisualState.Selected);
        Pulse(AbilityGlowPulse, on);
    }

    protected override void OnLateFrame() => ControlCooldownVisual();
}

/// <param name="CardCode">The card of the part that has the trick.</param>
/// <param name="Cooldown">What is left of it, from 1 to 0.</param>
public readonly record struct HeroAbilityData(int CardCode, float Cooldown, bool UseHeroAbilityWhenReady, bool ForceSetGrayScale);
