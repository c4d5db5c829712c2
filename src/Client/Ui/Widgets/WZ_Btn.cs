using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A button that looks and sounds as its style says.</summary>
public sealed class WZ_Btn : Button
{
    /// <summary>Greying the button takes its use away, too.</summary>
    public bool ControlInteractableByGrayscale;

    /// <summary>Sent up the tree at each click, with the button.</summary>
    public string OnPointerClickHandlerName = "";

    // Holding the button can click it again and again.
    public bool isAutoButton;
    public string AutoClickingFinishedHandlerName = "";
    public float autoClickDelay = 1;
    public float autoClickRepeat = 0.3f;

    /// <summary>Its own sound counts, and not that of the style.</summary>
    public bool StyleSoundIsOverride;
    public WZBtnStyle.BtnSoundPresetENUM BtnSoundPreset = WZBtnStyle.BtnSoundPresetENUM.Default;
    public string BtnSoundNameOverride = "";

    // What screens keep with the button.
    [Given] public string? ContentString;
    public Thing? ContentObject;

    /// <summary>The picture that changes with the state.</summary>
    public Image? BorderImg;

    /// <summary>The label.</summary>
    public WzText? WzTextProp;

    /// <summary>How far around the button a finger may miss it; counts when the parts are made.</summary>
    public Vector2 BtnColliderOffset;

    /// <summary>Wins over that of the style.</summary>
    public WzFontStyle? WzFontStyleDisableStateOverride;

    // Templates bring the parts with the style, so nothing needs to be made for them.
    [Authored] WZBtnStyle? m_style;

    readonly HeldClicks autoClicks = new();
    Job? animatorSleep;
    bool animatorMoves;

    /// <summary>Raised with the name of the sound at each click of any button.</summary>
    public static News<string> OnBtnClickedSoundSender { get; } = new();

    /// <summary>Another style gives the button new parts.</summary>
    public WZBtnStyle? Style
    {
        get => m_style;
        set
        {
            if (m_style == value)
                return;
            m_style = value;
            ValidateByStyle();
        }
    }

    /// <summary>Wins over that of the style.</summary>
    public WzFontStyle? WzFontStyleCommonStateOverride { get; set => SetFontStyle(field = value); }

    public WzFontStyle? WzFontStyleCommonState => WzFontStyleCommonStateOverride ?? m_style?.WzFontStyleCommonState;
    public WzFontStyle? WzFontStyleDisableState => WzFontStyleDisableStateOverride ?? m_style?.WzFontStyleDisableState;

    public bool IsAutoClicking => autoClicks.Running;

    public UIRect rectTransform => Object.Get<UIRect>()!;

    /// <summary>Makes or changes the parts so that they are as the style says.</summary>
    public void ValidateByStyle()
    {
        if (m_style == null)
            return;
        WZBtnParts.Validate(this, m_style);
        if (m_style.UseTextField)
            SetFontStyle(WzFontStyleCommonState);
    }

    /// <summary>Shows the present state once more.</summary>
    [Given]
    public void ForceRefresh()
    {
        var enabled = Enabled;
        Enabled = false;
        Enabled = enabled;
    }

    public void SetFontStyle(WzFontStyle? style) => WzTextProp?.WzFontStyle = style;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (CanBeUsed && isAutoButton && !IsAutoClicking)
            autoClicks.Start(this, autoClickDelay, () => HeldClicks.ByPressure(autoClickRepeat), () => OnPointerClick(e));
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        EndAutoClicks();
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        EndAutoClicks();
    }

    public override void OnPointerClick(PointerEvent? e)
    {
        if (CanBeUsed)
        {
            if (OnPointerClickHandlerName != "")
                Object.SendUp(OnPointerClickHandlerName, this);
            PlayClickedSound();
        }
        base.OnPointerClick(e);
    }

    /// <summary>Its animator has begun to move the parts into a state.</summary>
    public void OnAnimationStateEnter() => animatorMoves = true;

    /// <summary>The parts have arrived: an animator that has nothing to do costs time all the same, so it sleeps until the next state.</summary>
    public void OnAnimationStateExit()
    {
        if (!animatorMoves || Animator == null)
            return;
        animatorMoves = false;
        JobHelper.kill_job(animatorSleep);
        animatorSleep = Job.make(Sleep());

        IEnumerator<Wait?> Sleep()
        {
            yield return null;
            Animator?.Enabled = false;
        }
    }

    protected override void OnState(ButtonState state, bool instantly)
    {
        animatorMoves = false;
        Animator?.Enabled = true;
        JobHelper.kill_job(animatorSleep);
        base.OnState(state, instantly);
        if (state != ButtonState.Pressed || !CanBeUsed)
            EndAutoClicks();
        if (m_style == null)
            return;
        if (m_style.BtnType == WZBtnStyle.BtnTypeENUM.MultiLayer && m_style.NormalState.MainSprite != null)
            BorderImg?.Sprite = m_style.BorderSprite(state);
        if (m_style.UseTextField)
            SetFontStyle(state == ButtonState.Disabled ? WzFontStyleDisableState : WzFontStyleCommonState);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Object.Child(WZBtnStyle.PART_OFFSET_COLLIDER_NAME) is { } margin)
            margin.Active = PlatformHelper.IsMobilePlatform;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EndAutoClicks();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        JobHelper.kill_job(animatorSleep);
    }

    void EndAutoClicks()
    {
        if (autoClicks.End() && AutoClickingFinishedHandlerName != "")
            Object.SendUp(AutoClickingFinishedHandlerName, this);
    }

    void PlayClickedSound()
    {
        var name = StyleSoundIsOverride ? WZBtnStyle.SoundName(BtnSoundPreset, BtnSoundNameOverride)
            : m_style != null ? WZBtnStyle.SoundName(m_style.BtnSoundPreset, m_style.BtnSoundNameOverride)
            : "";
        if (name != "")
            OnBtnClickedSoundSender.Tell(name);
    }
}
