using System.Numerics;
using Vantorel.Engine;
using BubbleArenaDesc = Vorrak.FormArensSelectBblController.BubbleArenaDesc;

namespace Vorrak;

/// <summary>A small label beside something on the wheel, to which a line leads.</summary>
public sealed class FormArensSelectBblWidget : Component
{
    const float SoundFade = 0.1f, PitchRise = 0.3f;

    readonly List<Vector2> line = [default, default, default];
    ArenaLoopSoundPlayer? sound;

    public UILineRenderer LineRend = null!;
    public WzText TrophyText = null!;

    /// <param name="noteMaterial">For the line; null leaves it as it is.</param>
    public void OnInstantiateForArena(BubbleArenaDesc arena, bool isLocked, Material? noteMaterial)
    {
        if (noteMaterial != null)
            LineRend.Material = noteMaterial;
        TrophyText.text = $"{(isLocked ? "<sprite name=locked>" : "")}{Shine(arena.TrophyLimit)}+";
    }

    public void OnInstantiateForPlayer(string name, int fame) => UpdatePlayerText(name, fame);

    public void UpdatePlayerText(string name, int fame) => TrophyText.text = $"{WzText.AsTyped(name)}\n{Shine(fame)}";

    /// <param name="noteRoot">Where the label lies, from the middle of the canvas.</param>
    /// <param name="noteEnd">Where its line ends.</param>
    public void UpdatePosition(Vector2 noteRoot, Vector2 noteEnd)
    {
        Object.LocalPosition = new(noteRoot, 0);
        if (line[0] == noteEnd - noteRoot)
            return;
        line[0] = noteEnd - noteRoot;
        LineRend.UpdatePoints(line);
    }

    public void UpdateColor(Vector4 noteLine, Vector4 text) => (LineRend.Color, TrophyText.color) = (noteLine, text);

    /// <summary>Counts the player's Shine up to what it is now.</summary>
    public void StartPlayerBblRiseUpFameAnimation(string name, int fame, int startFame, float waitTime, float progressTime) =>
        Routines.Start(PlayerBblRiseUpFameAnimation(name, fame, startFame, waitTime, progressTime), this);

    public void ReleaseCounterSound()
    {
        sound?.SetPitch(1);
        sound?.ReleaseLoopSound();
        sound = null;
    }

    protected override void OnFrame() => sound?.UpdateLoopSound();

    protected override void OnDisabled() => ReleaseCounterSound();

    IEnumerator<Wait?> PlayerBblRiseUpFameAnimation(string name, int fame, int startFame, float waitTime, float progressTime)
    {
        yield return Wait.Game(waitTime);
        sound = new(AudioConstants.DigitalCounter, SoundFade, SoundFade, ReleaseCounterSound);
        sound.SmoothPlayLoopSound();
        sound.SetPitch(1);
        var shown = startFame;
        for (var part = 0f; part < 1;)
        {
            part += Clock.Delta / progressTime;
            var next = (int)MathF.Round(startFame + (fame - startFame) * part);
            if (next != shown)
                UpdatePlayerText(name, shown = next);
            sound?.SetPitch(1 + PitchRise * part);
            yield return null;
        }
        sound?.SmoothStopLoopSound();
        UpdatePlayerText(name, fame);
    }

    // Where one reads from the right, the sign would stick to the number.
    static string Shine(int fame) => $"<sprite name=fame>{(RulesContext.Client.Config.IsRtlLocale ? " " : "")}{L10N.ToDigitNumber(fame)}";
}
