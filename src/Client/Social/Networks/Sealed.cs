namespace Vantorel;

/// <summary>Words of the game that travel through links and messages of other programs. Every player's game can read them, so they hold no secrets.</summary>
static class Sealed
{
    /// <returns>Null when there is no key to write with.</returns>
    public static string? Write(JsonMap content) =>
        SharedServices.Cipher.Encrypt(Json.Write(content)) is { } bytes ? CryptoUtils.ConvertBase64ToUrlFriendly(Convert.ToBase64String(bytes)) : null;

    /// <returns>Null when nobody can read it.</returns>
    public static string? Read(string code) =>
        CryptoUtils.ConvertFromBase64Safely(CryptoUtils.ConvertBase64FromUrlFriendly(code)) is { Length: > 0 } bytes
            ? SharedServices.Cipher.DecryptInstantly(bytes)
            : null;
}
