using System.Security.Cryptography;
using System.Text;

namespace Vantorel;

/// <summary>AES-256 in CBC mode with the key and vector that the caller gives, digests, and Base64 that fits into addresses.</summary>
public static class CryptoUtils
{
    public static byte[] EncryptStringToBytes_Aes(string? plainText, byte[]? Key, byte[]? IV) =>
        EncryptBytesToBytes_Aes(plainText == null ? null : Encoding.UTF8.GetBytes(plainText), Key, IV);

    public static byte[] EncryptBytesToBytes_Aes(byte[]? plainText, byte[]? Key, byte[]? IV)
    {
        using var aes = Aes(plainText, nameof(plainText), Key, IV);
        return aes.EncryptCbc(plainText!, IV!);
    }

    public static string DecryptStringFromBytes_Aes(byte[]? cipherText, byte[]? Key, byte[]? IV)
    {
        using var aes = Aes(cipherText, nameof(cipherText), Key, IV);
        return Encoding.UTF8.GetString(aes.DecryptCbc(cipherText!, IV!)).TrimStart('\uFEFF');
    }

    /// <summary>Unlike the others it answers null, with a line in the log, when something is wrong.</summary>
    public static byte[]? DecryptBytesFromBytes_Aes(byte[]? cipherText, byte[]? Key, byte[]? IV)
    {
        try
        {
            using var aes = Aes(cipherText, nameof(cipherText), Key, IV);
            return aes.DecryptCbc(cipherText!, IV!);
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            wzLog.Error(e);
            return null;
        }
    }

    public static string GetMd5FromString(string strToEncrypt) => GetMd5FromBytes(Encoding.UTF8.GetBytes(strToEncrypt));

    public static string GetMd5FromBytes(byte[] bytes) => StringUtils.ToHexString(MD5.HashData(bytes));

    /// <summary>The digest in 22 characters that may stand in an address.</summary>
    public static string GetShortBase64Md5FromStringUrlFriendly(string strToEncrypt) =>
        ConvertBase64ToUrlFriendly(Convert.ToBase64String(MD5.HashData(Encoding.UTF8.GetBytes(strToEncrypt)))[..^2]);

    /// <summary>
    /// By what logs and statistics may call somebody whose identifier opens an account: it stays the same, and leads nobody back to the identifier.
    /// </summary>
    public static string Pseudonym(string identifier) => StringUtils.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identifier)));

    public static byte[]? ConvertFromBase64Safely(string base64)
    {
        try
        {
            return Convert.FromBase64String(base64);
        }
        catch (FormatException e)
        {
            wzLog.Debug("CryptoUtils -> ConvertFromBase64Safely", $"Can't decode base64: {base64} Reason: {e.Message}");
            return null;
        }
    }

    public static string ConvertBase64ToUrlFriendly(string base64) => base64.Replace('+', '-').Replace('/', '_').Replace('=', ',');

    /// <summary>Also restores padding that was cut off.</summary>
    public static string ConvertBase64FromUrlFriendly(string base64)
    {
        var text = base64.Replace('-', '+').Replace('_', '/').Replace(',', '=');
        return text + new string('=', text.Length * 3 % 4);
    }

    static Aes Aes(byte[]? input, string inputName, byte[]? key, byte[]? iv)
    {
        if (input is not { Length: > 0 })
            throw new ArgumentException("There is nothing to work on.", inputName);
        if (key is not { Length: > 0 })
            throw new ArgumentException("There is no key.", "Key");
        if (iv is not { Length: > 0 })
            throw new ArgumentException("There is no vector.", "IV");
        var aes = System.Security.Cryptography.Aes.Create();
        aes.Key = key;
        return aes;
    }
}
