using System.Security.Cryptography;

namespace Vantorel;

/// <summary>
/// The one key that client and server share, for requests, served files and what the client keeps on disk.
/// Equal texts give equal ciphers. Whatever fails is logged and answered with null.
/// </summary>
public sealed class ProtocolCipher
{
    const int KeyBytes = 32;
    const int VectorBytes = 16;

    readonly byte[] key;
    readonly byte[] vector;

    /// <param name="keyText">96 hexadecimal digits: the key, then the vector.</param>
    public ProtocolCipher(string keyText)
    {
        var bytes = StringUtils.HexToByteArray(keyText);
        if (bytes.Length < KeyBytes + VectorBytes)
            throw new ArgumentException("The cipher's key needs 96 hexadecimal digits.", nameof(keyText));
        key = bytes[..KeyBytes];
        vector = bytes[KeyBytes..(KeyBytes + VectorBytes)];
    }

    /// <summary>The text of a key that nobody has yet.</summary>
    public static string NewKey() => StringUtils.ToHexString(RandomNumberGenerator.GetBytes(KeyBytes + VectorBytes));

    public byte[]? Encrypt(string? text) => Try(() => CryptoUtils.EncryptStringToBytes_Aes(text, key, vector));

    public byte[]? Encrypt(byte[]? bytes) => Try(() => CryptoUtils.EncryptBytesToBytes_Aes(bytes, key, vector));

    public byte[]? Decrypt(byte[]? bytes) => CryptoUtils.DecryptBytesFromBytes_Aes(bytes, key, vector);

    public string? DecryptInstantly(byte[]? bytes) => Try(() => CryptoUtils.DecryptStringFromBytes_Aes(bytes, key, vector));

    static T? Try<T>(Func<T> work) where T : class
    {
        try
        {
            return work();
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            wzLog.Error(e);
            return null;
        }
    }
}
