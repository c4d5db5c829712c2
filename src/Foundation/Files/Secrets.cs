using System.Diagnostics;
using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keys and passwords of this installation. They are made at the first start and never leave the file that holds them,
/// which its owner alone can read; whoever runs a server for several machines writes the shared ones into each.
/// </summary>
public sealed class Secrets(string folder)
{
    /// <summary>The name of the key that client and server share.</summary>
    public const string PROTOCOL_CIPHER = "protocol_cipher";

    /// <summary>The name of the one that a speech service shares with those for whom it speaks.</summary>
    public const string TTS_SECRET = "tts_secret";

    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(5);

    // At the first start, client and server may both make theirs: each must find what the other has written.
    static readonly Lock oneAtATime = new();

    readonly string file = Path.Combine(folder, "secrets.json"), copy = Path.Combine(folder, "secrets.good.json");

    /// <summary>Whether any have been made yet.</summary>
    public bool Exist => File.Exists(file);

    /// <summary>
    /// The cipher that client and server share. A damaged file is replaced by its copy; where that is no better, it fails with an
    /// <see cref="InvalidDataException"/>.
    /// </summary>
    public ProtocolCipher ProtocolCipher()
    {
        try
        {
            var cipher = new ProtocolCipher(Get(PROTOCOL_CIPHER, Vantorel.ProtocolCipher.NewKey));
            KeepCopy();
            return cipher;
        }
        catch (Exception e) when (IsDamage(e))
        {
            // A new key would make a stranger of the player: what was kept is enciphered with the old one.
            var cipher = CipherOfCopy() ?? throw new InvalidDataException($"Can't get key: {file} is damaged.", e);
            Replace(file, File.ReadAllBytes(copy));
            wzLog.Warn(this, $"{Path.GetFileName(file)} was damaged. Its copy has taken its place.");
            return cipher;
        }
    }

    /// <summary>The secret of that name; made and kept when there is none yet.</summary>
    public string Get(string name, Func<string> make)
    {
        if (Find(name) is { } known)
            return known;
        lock (oneAtATime)
            using (Claim())
                return Find(name) ?? Write(name, make());
    }

    /// <summary>Null when there is none of that name.</summary>
    public string? Find(string name) => Read().Get<string?>(name, null);

    public string Set(string name, string secret)
    {
        if (Find(name) == secret)
            return secret;
        lock (oneAtATime)
            using (Claim())
                return Write(name, secret);
    }

    static bool IsDamage(Exception e) => e is JsonException or ArgumentException or FormatException;

    ProtocolCipher? CipherOfCopy()
    {
        try
        {
            return File.Exists(copy) ? new(Json.ParseMap(File.ReadAllText(copy)).Get(PROTOCOL_CIPHER, "")) : null;
        }
        catch (Exception e) when (IsDamage(e))
        {
            return null;
        }
    }

    void KeepCopy()
    {
        var content = File.ReadAllBytes(file);
        if (File.Exists(copy) && File.ReadAllBytes(copy).SequenceEqual(content))
            return;
        try
        {
            Replace(copy, content);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(this, $"The secrets have no fresh copy: {e.Message}");
        }
    }

    void Replace(string path, byte[] content)
    {
        lock (oneAtATime)
            using (Claim())
                WholeFile.Write(path, content, secret: true);
    }

    string Write(string name, string secret)
    {
        var secrets = Read();
        secrets[name] = secret;
        WholeFile.Write(file, Encoding.UTF8.GetBytes(Json.Write(secrets)), secret: true);
        return secret;
    }

    // Other programs with the same folder may be making theirs.
    FileStream Claim()
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < LongestWait; Thread.Sleep(10))
            if (SoleUse.TryClaim(Path.Combine(folder, "secrets.lock")) is { } claim)
                return claim;
        throw new IOException($"Another program keeps the secrets in {folder} to itself.");
    }

    JsonMap Read()
    {
        lock (oneAtATime)
            return File.Exists(file) ? Json.ParseMap(File.ReadAllText(file)) : [];
    }
}
