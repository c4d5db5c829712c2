namespace Vantorel;

/// <summary>
/// A sound as MPEG audio of layer I, written tone by tone. The format keeps sounds in bands of 500 Hz anyway, so a pure tone needs no more than its
/// place in one of them.
/// </summary>
sealed class MpegHum
{
    public const double SecondsOfFrame = (double)Samples * Bands / Rate;

    const int Rate = 32000, Bands = 32, Samples = 12, BytesOfFrame = 144;

    /// <summary>Bands that a voice uses, and how finely each of their samples is written.</summary>
    const int Used = 6, Bits = 8;

    /// <summary>The format's name for "as loud as it is".</summary>
    const int FullScale = 3;

    // Layer I without a checksum, 96 kbit/s at 32 kHz, one channel
    static readonly byte[] Header = [0xFF, 0xFF, 0x38, 0xC0];

    readonly List<byte> file = [];
    int time;
    ulong rest;
    int restBits;

    public byte[] File => [.. file];

    /// <summary>Adds a frame.</summary>
    /// <param name="pitch">In Hz. Each overtone is half as loud as the one below.</param>
    /// <param name="loudness">From 0 to .5.</param>
    public void Add(double pitch, double loudness)
    {
        var end = file.Count + BytesOfFrame;
        file.AddRange(Header);
        for (var band = 0; band < Bands; band++)
            Put(band < Used ? Bits - 1 : 0, 4);
        for (var band = 0; band < Used; band++)
            Put(FullScale, 6);
        for (var sample = 0; sample < Samples; sample++, time++)
            for (var band = 0; band < Used; band++)
                Put(Quantized(Sum(pitch, loudness, band)), Bits);
        Put(0, (8 - restBits) % 8);
        while (file.Count < end)
            file.Add(0);
    }

    double Sum(double pitch, double loudness, int band)
    {
        const double Width = (double)Rate / 2 / Bands;
        var (sum, volume) = (0.0, loudness);
        for (var tone = pitch; tone < Used * Width; tone += pitch, volume /= 2)
            if ((int)(tone / Width) == band)
                sum += volume * Math.Cos(Math.Tau * tone * time * Bands / Rate);
        return sum;
    }

    static int Quantized(double value)
    {
        const int Steps = (1 << Bits) - 1;
        return (int)Math.Round((Math.Clamp(value, -1, 1) * Steps + Steps - 1) / 2) is var step && step < Steps ? Math.Max(0, step) : Steps - 1;
    }

    void Put(int value, int bits)
    {
        (rest, restBits) = (rest << bits | (uint)value, restBits + bits);
        for (; restBits >= 8; restBits -= 8)
            file.Add((byte)(rest >> restBits - 8));
    }
}
