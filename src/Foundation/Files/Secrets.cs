using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keys and passwords of this installation. They are made at the first start and never leave the file that holds them,
/// which its owner alone can read; whoever runs a server for several machines writes the shared ones into each.
/// </summary>
public sealed class Secrets(string folder)
{
    // At the first start, client and server may both make theirs: each must find what the other has written.
    static readonly Lock oneAtATime = new();

    readonly string file = Path.Combine(folder, "secrets.json");

    /// <summary>The cipher that client and server share. Fails with an <see cref="InvalidDataException"/> when its key is damaged.</summary>
    public ProtocolCipher ProtocolCipher()
    {
        try
        {
            return new(Get("protocol_cipher", Vantorel.ProtocolCipher.NewKey));
        }
        catch (Exception e) when (e is JsonException or ArgumentException or FormatException)
        {
            // A new key would make a stranger of the player: what was kept is enciphered with the old one.
            throw new InvalidDataException($"Can't get key: {file} is damaged.", e);
        }
    }

    /// <summary>The secret of that name; made and kept when there is none yet.</summary>
    public string Get(string name, Func<string> make)
    {
        lock (oneAtATime)
            return Find(name) ?? Set(name, make());
    }

    /// <summary>Null when there is none of that name.</summary>
    public string? Find(string name) => Read().Get<string?>(name, null);

    public string Set(string name, string secret)
    {
        lock (oneAtATime)
        {
            var secrets = Read();
            if (secrets.GetValueOrDefault(name) as string == secret)
                return secret;
            secrets[name] = secret;
            WholeFile.Write(file, Encoding.UTF8.GetBytes(Json.Write(secrets)), secret: true);
            return secret;
        }
    }

    JsonMap Read()
    {
        lock (oneAtATime)
            return File.Exists(file) ? Json.ParseMap(File.ReadAllText(file)) : [];
    }
}
