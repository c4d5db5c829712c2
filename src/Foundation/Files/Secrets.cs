using System.Diagnostics;
using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keys and passwords of this installation. They are made at the first start and never leave the file that holds them,
/// which its owner alone can read; whoever runs a server for several machines writes the shared ones into each.
/// </summary>
/// <param name="remembered">The key that client and server share, from whoever else may know it. It is asked only when the files don't agree.</param>
public sealed class Secrets(string folder, Func<string?>? remembered = null)
{
    /// <summary>The name of the key that client and server share.</summary>
    public const string PROTOCOL_CIPHER = "protocol_cipher";

    /// <summary>The name of the one that a speech service shares with those for whom it speaks.</summary>
    public const string TTS_SECRET = "tts_secret";

    /// <summary>Whoever changes the key changes nearly all of it. With fewer other letters, it is damaged.</summary>
    const int MostWrongLetters = 8;

    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(5);

    // At the first start, client and server may both make theirs: each must find what the other has written.
    static readonly Lock oneAtATime = new();

    readonly string file = Path.Combine(folder, "secrets.json"), copy = Path.Combine(folder, "secrets.good.json");

    public ProtocolCipher ProtocolCipher() => new(ProtocolKey());

    /// <summary>
    /// The key that client and server share. One that the file has lost, or holds with wrong letters, comes back from its copy or from whoever else
    /// remembers it. Where nobody does, a missing one is made, and a damaged one fails with an <see cref="InvalidDataException"/>.
    /// </summary>
    public string ProtocolKey()
    {
        Exception? damage = null;
        try
        {
            // One of the others alone could be the wrong one.
            if (KeyIn(file) is { } known && OtherKeys().TakeWhile(other => IsAlmost(known, other)).Count() < 2)
            {
                KeepCopy();
                return known;
            }
        }
        catch (Exception e) when (IsDamage(e))
        {
            damage = e;
        }
        // A new key would make a stranger of the player: what was kept is enciphered with the old one.
        if (OtherKeys().FirstOrDefault() is { } lost)
        {
            WriteAgain(lost);
            return lost;
        }
        if (damage != null)
            throw new InvalidDataException($"Can't get key: {file} is damaged.", damage);
        var made = Get(PROTOCOL_CIPHER, Vantorel.ProtocolCipher.NewKey);
        KeepCopy();
        return made;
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
    public string? Find(string name) =>
        Read() is { } secrets ? secrets.GetValueOrDefault(name) as string
        : File.Exists(file) ? throw new InvalidDataException($"{file} is damaged.")
        : null;

    public string Set(string name, string secret)
    {
        if (Find(name) == secret)
            return secret;
        lock (oneAtATime)
            using (Claim())
                return Write(name, secret);
    }

    static bool IsDamage(Exception e) => e is JsonException or ArgumentException or FormatException;

    static string? KeyIn(string path) => File.Exists(path) ? Checked(Json.ParseMap(File.ReadAllText(path)).Get<string?>(PROTOCOL_CIPHER, null)) : null;

    static string? Checked(string? key)
    {
        if (key != null)
            _ = new ProtocolCipher(key);
        return key;
    }

    static bool IsAlmost(string key, string other) => key.Zip(other).Count(static pair => pair.First != pair.Second) is > 0 and <= MostWrongLetters;

    IEnumerable<string> OtherKeys()
    {
        foreach (var source in (Func<string?>[])[() => KeyIn(copy), () => Checked(remembered?.Invoke())])
        {
            string? key = null;
            try
            {
                key = source();
            }
            catch (Exception e) when (IsDamage(e))
            {
                wzLog.Warn(this, $"A copy of the key is damaged: {e.GetType().Name}");
            }
            if (key != null)
                yield return key;
        }
    }

    void WriteAgain(string key)
    {
        try
        {
            lock (oneAtATime)
                using (Claim())
                    Write(PROTOCOL_CIPHER, key);
            KeepCopy();
            wzLog.Warn(this, $"{Path.GetFileName(file)} had lost its key, or had a damaged one. The right one is written there again.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(this, $"{Path.GetFileName(file)} has lost its key, which can't be written again yet: {e.Message}");
        }
    }

    void KeepCopy()
    {
        try
        {
            var content = File.ReadAllBytes(file);
            if (File.Exists(copy) && File.ReadAllBytes(copy).SequenceEqual(content))
                return;
            lock (oneAtATime)
                using (Claim())
                    WholeFile.Write(copy, content, secret: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(this, $"The secrets have no fresh copy: {e.Message}");
        }
    }

    string Write(string name, string secret)
    {
        var secrets = Read() ?? [];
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

    // What only the copy can tell is better than nothing.
    JsonMap? Read()
    {
        lock (oneAtATime)
            return ReadFrom(file) ?? ReadFrom(copy);

        static JsonMap? ReadFrom(string path) => File.Exists(path) ? Json.TryRead<JsonMap>(File.ReadAllText(path)) : null;
    }
}
