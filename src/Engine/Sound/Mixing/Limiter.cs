namespace Vantorel.Engine;

/// <summary>
/// Turns the whole mix down for a moment before it would grow too loud. It looks one block ahead, and so answers one
/// block late.
/// </summary>
sealed class Limiter(int blockFrames)
{
    const float Loudest = 0.97f;

    // A third of a second from silence to full loudness.
    const float Recovery = 0.02f;

    readonly float[] waiting = new float[blockFrames * 2];
    float wantedBefore = 1;
    float gain = 1;

    public void Run(Span<float> block)
    {
        var peak = 0f;
        foreach (var sample in block)
            peak = MathF.Max(peak, MathF.Abs(sample));
        var wanted = peak > Loudest ? Loudest / peak : 1;
        // Where two blocks meet, the gain suits both: between such points it never exceeds what a block allows.
        var next = MathF.Min(MathF.Min(wantedBefore, wanted), gain + Recovery);
        var step = (next - gain) * 2 / block.Length;
        for (var i = 0; i < block.Length; i += 2)
        {
            gain += step;
            (block[i], waiting[i]) = (waiting[i] * gain, block[i]);
            (block[i + 1], waiting[i + 1]) = (waiting[i + 1] * gain, block[i + 1]);
        }
        (gain, wantedBefore) = (next, wanted);
    }

    public void Clear()
    {
        Array.Clear(waiting);
        (wantedBefore, gain) = (1, 1);
    }
}
