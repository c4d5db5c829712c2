/*
 * Runs a picture through five states with OnFrame as the clock: progress climbs to 1 at speed per
 * second, and a fade or twitch that gets there ends in ShowNow or HideNow. Show, Hide and
 * MakeShortGlitch choose the state and its pace, and SetLook turns progress into colour offset and
 * opacity. While SHOWN, the same progress measures the wait for the next twitch, and the picture
 * is drawn without the glitch material. Init creates that material and must come before anything
 * that touches it, so the public ways in go through it.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A picture on a monitor: it comes and goes flickering, and twitches now and then while it is there.</summary>
public sealed class CockpitUIGlitchImage : Image
{
    public enum FADE_STATE_ENUM { HIDEN = 0, SHOWN = 1, SHOWN_GLITCH = 2, FADEIN = 3, FADEOUT = 4 }

    static readonly int Channels = Shaders.Id("_OffsetChanel"), Noise = Shaders.Id("_NoiseTex_ST");

    FADE_STATE_ENUM state = FADE_STATE_ENUM.SHOWN;
    float progress, speed = 1, blink, blinkSpeed = 1;
    /// <summary>
    /// Cleared by whoever shows or hides the picture, so that OnFirstFrame does not undo a Hide
    /// that came before it.
    /// </summary>
    bool showsByItself = true;
    Material? glitch;
    Vector2 noiseTiling;
    Vector4 channelOffset;

    public CockpitUIGlitchImagePropHolder PropHolder = null!;
    public bool UseIdleGlitch = true;

    public void Show(bool instantly)
    {
        showsByItself = false;
        Init();
        // A fade-in under way is left alone, unless an instant call cuts it short.
        if (state == FADE_STATE_ENUM.SHOWN || state == FADE_STATE_ENUM.FADEIN && !instantly)
            return;
        if (instantly)
            ShowNow();
        else
            Fade(FADE_STATE_ENUM.FADEIN, PropHolder.FadeinTimelenght, state == FADE_STATE_ENUM.HIDEN);
    }

    public void Hide(bool instantly)
    {
        showsByItself = false;
        Init();
        if (state == FADE_STATE_ENUM.HIDEN || state == FADE_STATE_ENUM.FADEOUT && !instantly)
            return;
        // SHOWN has no glitch material on, and a fade would change nothing visible without it.
        if (state == FADE_STATE_ENUM.SHOWN)
            Flicker();
        // Only from SHOWN does it run whole. A fade-in caught at progress 0.25 has opacity 0.25;
        // the fade-out then starts at 1 - 0.25 = 0.75, where opacity is 0.25 again.
        if (instantly)
            HideNow();
        else
            Fade(FADE_STATE_ENUM.FADEOUT, PropHolder.FadeoutTimelenght, state == FADE_STATE_ENUM.SHOWN);
    }

    /// <summary>At once, and with a new time until it twitches.</summary>
    [Given]
    public void ShowAndResetNextTimeGlitch()
    {
        showsByItself = false;
        Init();
        ShowNow();
    }

    public void MakeShortGlitch(float length)
    {
        Init();
        if (state != FADE_STATE_ENUM.SHOWN)
            return;
        (state, progress, speed) = (FADE_STATE_ENUM.SHOWN_GLITCH, 0, 1 / length);
        Flicker();
    }

    /// <summary>For trying the effect.</summary>
    [Given]
    public void SwitchState_ForDemo()
    {
        if (state is FADE_STATE_ENUM.HIDEN or FADE_STATE_ENUM.FADEOUT)
            Show(instantly: false);
        else
            Hide(instantly: false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // A fade that was under way starts over, and a shown picture draws a new wait.
        progress = 0;
        if (state == FADE_STATE_ENUM.SHOWN && UseIdleGlitch)
            speed = UntilGlitch;
    }

    protected override void OnFirstFrame()
    {
        Init();
        if (showsByItself)
            ShowNow();
    }

    protected override void OnFrame()
    {
        if (state == FADE_STATE_ENUM.HIDEN || state == FADE_STATE_ENUM.SHOWN && !UseIdleGlitch)
            return;
        progress += speed * Clock.Delta;
        if (state == FADE_STATE_ENUM.SHOWN)
        {
            // The twitch advances from the next frame on; its end leads to ShowNow, which draws
            // the next wait.
            if (progress > 1)
                MakeShortGlitch(Chance.Range(PropHolder.ShortGlitchTimelenght.X, PropHolder.ShortGlitchTimelenght.Y));
            return;
        }
        blink += blinkSpeed * Clock.Delta;
        if (blink >= 1)
            JumpNoise();
        if (progress >= 1)
        {
            if (state == FADE_STATE_ENUM.FADEOUT)
                HideNow();
            else
                ShowNow();
            return;
        }
        switch (state)
        {
            case FADE_STATE_ENUM.SHOWN_GLITCH: SetLook(PropHolder.GlitchColorOffsetAmplitudeCurve.At(progress), 1); break;
            case FADE_STATE_ENUM.FADEIN: SetLook(1 - progress, progress); break;
            case FADE_STATE_ENUM.FADEOUT: SetLook(progress, 1 - progress); break;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Taken off first, so that the image does not hold a disposed material.
        Material = null;
        glitch?.Dispose();
    }

    /// <summary>
    /// A pace, not a time: a draw of 8 seconds gives 0.125 a second, which brings progress to 1
    /// after 8 seconds.
    /// </summary>
    float UntilGlitch => 1 / Chance.Range(PropHolder.BetweenShortGlitchTimelenght.X, PropHolder.BetweenShortGlitchTimelenght.Y);

    void Init()
    {
        if (glitch != null)
            return;
        glitch = new Material(PropHolder.GlitchMaterialReference);
        var size = Sprite?.Size ?? Rect.Size;
        // At Scale 1 and a reference of 512, a picture of 512 by 256 gets scale 0.5 and tiling (1,
        // 0.5), so the noise is not stretched.
        var scale = PropHolder.Scale * size.Y / PropHolder.ReferenceResolitionInPixels;
        noiseTiling = new(scale * size.X / size.Y, scale);
        channelOffset = PropHolder.ColorChanelOffset / noiseTiling.X;
    }

    // A fade that is turned around goes on from where it is.
    void Fade(FADE_STATE_ENUM to, float length, bool isWhole) => (state, progress, speed) = (to, isWhole ? 0 : 1 - progress, 1 / length);

    void ShowNow()
    {
        (state, progress) = (FADE_STATE_ENUM.SHOWN, 0);
        // The next Flicker puts the material on before SetLook runs again, so it must be left
        // without offset and at full opacity.
        SetLook(0, 1);
        Material = null;
        if (UseIdleGlitch)
            speed = UntilGlitch;
    }

    void HideNow()
    {
        (state, progress) = (FADE_STATE_ENUM.HIDEN, 0);
        Material = glitch;
        SetLook(1, 0);
    }

    void Flicker()
    {
        Material = glitch;
        JumpNoise();
    }

    void JumpNoise()
    {
        glitch!.Set(Noise, new Vector4(noiseTiling, Chance.Range(0f, 1), Chance.Range(0f, 1)));
        (blink, blinkSpeed) = (0, 1 / Chance.Range(PropHolder.GlitchBlinkTime.X, PropHolder.GlitchBlinkTime.Y));
    }

    void SetLook(float amplitude, float opacity)
    {
        glitch!.Set(Channels, (channelOffset * amplitude) with { W = 0 });
        // Maps 0 to -0.2, 0.5 to 0.4 and 1 to 1.
        glitch.Set(ShaderPropertyIDHolder.Opacity, opacity * 1.2f - 0.2f);
    }
}
