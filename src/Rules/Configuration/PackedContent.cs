using System.Text;
using ConfigData = Vantorel.SyncData.SystemResponse.ConfigData;

namespace Vantorel;

/// <summary>
/// The game's content as it is served: each part packed, enciphered and named by its digest. It is made once a run, from the files
/// that designers edit; equal content and an equal key give equal names on every machine.
/// </summary>
public sealed class PackedContent
{
    readonly Dictionary<string, byte[]> files = [];

    public PackedContent(ProtocolCipher cipher) : this(cipher, ContentParts.Read()) { }

    public PackedContent(ProtocolCipher cipher, ContentParts content)
    {
        var packing = new List<(string Name, Task<byte[]> Bytes, Action<string, ConfigData> Add)>();
        var (parts, locales) = (new OrderedDictionary<string, ConfigData>(), new Dictionary<string, ConfigData>());
        foreach (var (name, sections) in content.Parts)
            Pack(name, () => Json.Write(new JsonMap { ["configs"] = sections }), parts.Add);
        foreach (var locale in content.Locales)
            Pack(locale, () => Json.Write(LanguageFiles.Read(locale)), locales.Add);
        if (content.LuaCode != "")
            Pack("", () => content.LuaCode, (_, file) => Configs.lua_code = file);
        Configs.config_parts = parts;
        Configs.locales = locales;
        foreach (var (name, bytes, add) in packing)
        {
            var md5 = CryptoUtils.GetMd5FromBytes(bytes.Result);
            files[md5] = bytes.Result;
            add(name, new ConfigData { md5 = md5, url = GamePaths.CONFIGS + md5 });
        }

        void Pack(string name, Func<string> text, Action<string, ConfigData> add) =>
            packing.Add((name, Task.Run(() => cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text())))!), add));
    }

    /// <summary>What each answer of the server tells about them.</summary>
    public SyncData.SystemResponse.Configs Configs { get; } = new();

    /// <summary>The bytes behind a digest, or behind a name that ends in one.</summary>
    public byte[]? Find(string name) => files.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..]);
}
