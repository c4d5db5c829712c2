using System.Text;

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

    /// <summary>The cipher that client and server share.</summary>
    public ProtocolCipher ProtocolCipher() => new(Get("protocol_cipher", Vantorel.ProtocolCipher.NewKey));

    /// <summary>The secret of that name; made and kept when there is none yet.</summary>
    public string Get(string name, Func<string> make)
    {
        lock (oneAtATime)
        {
            var secrets = File.Exists(file) ? Json.ParseMap(File.ReadAllText(file)) : [];
            if (secrets.GetValueOrDefault(name) is string known)
                return known;
            var made = make();
            secrets[name] = made;
            WholeFile.Write(file, Encoding.UTF8.GetBytes(Json.Write(secrets)), secret: true);
            return made;
        }
    }
}
