using System.Text;

namespace Vantorel;

/// <summary>The part of a link that leads to a replay: its name, enciphered and in characters that may stand in an address.</summary>
public static class ReplayQuery
{
    // Links of different makers name it differently.
    const string Ident = "battle_replay_ident", OtherIdent = "replay_ident";

    public static string Write(string ident, ProtocolCipher cipher) =>
        CryptoUtils.ConvertBase64ToUrlFriendly(Convert.ToBase64String(cipher.Encrypt(Json.Write(new JsonMap { [Ident] = ident })) ?? []));

    /// <summary>Null for anything else.</summary>
    public static string? Read(string query, ProtocolCipher cipher)
    {
        var bytes = CryptoUtils.ConvertFromBase64Safely(CryptoUtils.ConvertBase64FromUrlFriendly(query));
        return bytes != null && cipher.Decrypt(bytes) is { } text && Json.TryRead<JsonMap>(Encoding.UTF8.GetString(text)) is { } map
            ? map.GetValueOrDefault(Ident, map.GetValueOrDefault(OtherIdent, "")) as string : null;
    }
}
