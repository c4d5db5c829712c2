using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A picture of the interface that flickers now and then. Its ranges are the least and the most, in seconds but for the strength.</summary>
public sealed class UIGlitchImage : Image
{
    static readonly int Channels = Shaders.Id("_OffsetChanel"), Noise = Shaders.Id("_OffsetNoiseUV");

    Material? own;
    float stateLeft, blinkLeft;

    public Vector2 ClearPeriodTimeLenght = Vector2.One, GlitchPeriodTimeLenght = Vector2.One, GlitchBlinkTime = Vector2.One;
    public Vector2 GlitchBlinkAmp;

    /// <summary>It is drawn with a copy of this; without one it changes the material that it has.</summary>
    public Material? GlitchMaterialReference;

    public bool IsGlitchNow { get; private set; }

    protected override void OnCreated()
    {
        if (GlitchMaterialReference != null)
            Material = own = new Material(GlitchMaterialReference);
        stateLeft = Between(GlitchPeriodTimeLenght);
        Show();
    }

    protected override void OnFrame()
    {
        if ((stateLeft -= Clock.UnscaledDelta) <= 0)
        {
            IsGlitchNow = !IsGlitchNow;
            stateLeft = Between(IsGlitchNow ? GlitchPeriodTimeLenght : ClearPeriodTimeLenght);
            Show();
        }
        else if (IsGlitchNow && (blinkLeft -= Clock.UnscaledDelta) <= 0)
            Show();
    }

    protected override void OnDestroyed() => own?.Dispose();

    static float Between(Vector2 range) => Chance.Range(range.X, range.Y);

    void Show()
    {
        blinkLeft = Between(GlitchBlinkTime);
        Material?.Set(Channels, Material.Get(Channels) with { W = IsGlitchNow ? Between(GlitchBlinkAmp) : 0 });
        if (IsGlitchNow)
            Material?.Set(Noise, new Vector4(Chance.Range(0f, 1f), Chance.Range(0f, 1f), 0, 0));
    }
}
