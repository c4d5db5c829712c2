namespace Vantorel;

/// <summary>
/// For testers: takes what a speech service takes, and hums the line letter by letter. Like a real one it speaks only for those who know its secret.
/// </summary>
sealed class PracticeVoice(Secrets secrets)
{
    /// <summary>Where machines find it.</summary>
    public const string Route = "/speech";

    const int LongestLine = 1000, FramesOfLetter = 5;
    const double Lowest = 210, Step = 9, Loud = 0.25, Soft = 0.1;

    /// <summary>Answers with the clip in Base64.</summary>
    public JsonMap Speak(JsonMap request)
    {
        var (text, code, profile, lang, format) = (request.Get("text", ""), request.Get("code", ""), request.Get("profile", ""), request.Get("lang", ""),
            request.Get("format", ""));
        if (text.Length > LongestLine)
            throw new InvalidDataException("nobody has so much breath");
        if (request.Get("sig", "") != CryptoUtils.GetMd5FromString(text + code + profile + lang + format + secrets.Find(Secrets.TTS_SECRET)))
            throw new InvalidDataException("the line is signed with another secret");
        return new() { ["clip"] = Convert.ToBase64String(Hum(text)) };
    }

    static byte[] Hum(string text)
    {
        var sound = new MpegHum();
        foreach (var letter in text.ToLowerInvariant())
            for (var frame = 0; frame < FramesOfLetter; frame++)
                // Each letter swells and dies away.
                sound.Add(Lowest + Step * (letter % 16), (char.IsLetterOrDigit(letter) ? IsVowel(letter) ? Loud : Soft : 0)
                    * Math.Sin(Math.PI * (frame + 1) / (FramesOfLetter + 1)));
        return sound.File;
    }

    static bool IsVowel(char letter) => "aeiouyаеёиоуыэюя".Contains(letter);
}
