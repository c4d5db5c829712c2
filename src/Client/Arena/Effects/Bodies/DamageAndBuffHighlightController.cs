using Vantorel.Engine;
using static Vorrak.HighlightColorPair;

namespace Vorrak;

/// <summary>The flash and the glow of one view, while any of them shows: hits flash and squash it, buffs let it pulse in their colours.</summary>
public sealed class DamageAndBuffHighlightController
{
    const float HIGHLIGHT_AUTO_TURN_OFF_DELAY = 3, HIT_REDUCE_SPEED = 4;
    const float BUFF_ATTACK_POINT = 0.25f, BUFF_RELEASE_POINT = 0.5f, BUFF_PULSE_TIME = 2, BUFF_FADEOUT_TIME = 1;

    /// <summary>Under a hail of hits a body would be white for good, so a flash within that many seconds of the last one is weaker, down to a part.</summary>
    const float HIT_REST = 0.7f, WEAKEST_HIT = 0.3f;

    // Light first, then the colour of the side, so that the body stays readable in a crowd of hits.
    static readonly HighlightColorPair
        hitStartRed = new(Rgba(255, 232, 218, 165), Rgba(255, 214, 190, 200)),
        hitEndRed = new(Rgba(255, 96, 60, 0), Rgba(255, 96, 60, 0));
    static readonly HighlightColorPair
        hitStartBlue = new(Rgba(232, 244, 255, 165), Rgba(196, 226, 255, 200)),
        hitEndBlue = new(Rgba(40, 140, 255, 0), Rgba(40, 140, 255, 0));

    readonly ArenaViewControllerBase view;
    readonly IArenaDamageHighlightUser user;
    readonly BodyEffect look = DamageAndBuffHighlightMgr.instance.TakeLook();
    readonly bool isEnemy;
    readonly SceneObject? squashed;
    readonly float restHeight = 1, maxScale, minScale;
    bool allowRim, pulses, glows, ended;
    float idle, flash, squash, beat, strength, sinceHit = HIT_REST;
    HighlightColorPair culmination, ambient, glow;

    internal DamageAndBuffHighlightController(ArenaViewControllerBase view, IArenaDamageHighlightUser user)
    {
        (this.view, this.user, isEnemy, allowRim) = (view, user, view.IsEnemy, user.AllowDamageRimHighlight);
        look.Begin(view.Object);
        if (user is IArenaDamageHighlightUserForUnit unit)
        {
            squashed = unit.DamageScaleTransform;
            restHeight = squashed.LocalScale.Y;
            maxScale = Math.Clamp(unit.DamageScaleFactor, 1, 1.1f);
            minScale = 1 - 0.1f * (unit.DamageScaleFactor - 1);
        }
        DamageAndBuffHighlightMgr.instance.Registry(this);
    }

    public void SetRimHiglightAllowance(bool allowed) => allowRim = allowed;

    /// <summary>A hit.</summary>
    public void DoHighlight()
    {
        strength = Math.Max(WEAKEST_HIT, Math.Min(1, sinceHit / HIT_REST));
        (flash, squash, idle, sinceHit) = (1, squashed != null ? 1 : 0, 0, 0);
    }

    /// <summary>The body pulses between the two until the buff stops.</summary>
    public void SetBuff(HighlightColorPair culminationColor, HighlightColorPair ambientColor)
    {
        if (pulses)
            glow = ambientColor;
        else
            beat = 0;
        (culmination, ambient, pulses, glows, idle) = (culminationColor, ambientColor, true, true, 0);
    }

    public void StopBuff()
    {
        if (pulses)
            beat = 0;
        pulses = false;
    }

    public void Update(float seconds)
    {
        sinceHit += seconds;
        if (squash > 0)
            Squash(squash = Math.Max(0, squash - seconds * HIT_REDUCE_SPEED));
        if (flash > 0 || glows)
            Show(seconds);
        else if (squash == 0 && (idle += seconds) > HIGHLIGHT_AUTO_TURN_OFF_DELAY)
            End();
    }

    /// <summary>Gives the body back as it was.</summary>
    public void End()
    {
        DamageAndBuffHighlightMgr.instance.Unregistry(this);
        user.DamageAndBuffHighlightControllerInstance = null;
        if (!ended)
            DamageAndBuffHighlightMgr.instance.GiveBack(look);
        ended = true;
        if (view.Alive())
            Squash(0);
    }

    // Up in the first 0.1 seconds, down in the next 0.075, and back.
    void Squash(float value) => squashed?.LocalScale = squashed.LocalScale with
    {
        Y = restHeight * value switch
        {
            > 0.6f => float.Lerp(maxScale, 1, (value - 0.6f) / 0.4f),
            > 0.3f => float.Lerp(minScale, maxScale, (value - 0.3f) / 0.3f),
            _ => float.Lerp(1, minScale, value / 0.3f),
        },
    };

    void Show(float seconds)
    {
        var hit = HighlightColorPair.clear;
        var isHit = flash > 0;
        if (isHit && (flash = Math.Max(0, flash - seconds * HIT_REDUCE_SPEED)) > 0)
            hit = HighlightColorPair.LerpUnclamped(isEnemy ? hitEndRed : hitEndBlue, isEnemy ? hitStartRed : hitStartBlue,
                Math.Max(0, 2 * flash - 1) * strength);
        if (glows)
            Pulse(seconds);
        var shown = !isHit ? glow : glows ? HighlightColorPair.MixByAlpha(hit, glow) : hit;
        shown.ApplayToMPB(look.Values, allowRim);
        look.Show();
    }

    void Pulse(float seconds)
    {
        beat += seconds / (pulses ? BUFF_PULSE_TIME : BUFF_FADEOUT_TIME);
        if (pulses)
        {
            beat -= MathF.Floor(beat);
            var strength = beat < BUFF_ATTACK_POINT
                ? beat / BUFF_ATTACK_POINT
                : Math.Max(0, 1 - (beat - BUFF_ATTACK_POINT) / (BUFF_RELEASE_POINT - BUFF_ATTACK_POINT));
            glow = HighlightColorPair.LerpUnclamped(ambient, culmination, strength);
        }
        else if (beat < 1)
            glow = HighlightColorPair.LerpUnclamped(glow, HighlightColorPair.clear, beat);
        else
            (glow, glows) = (HighlightColorPair.clear, false);
    }
}
