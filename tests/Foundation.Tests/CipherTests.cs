/*
 * Checks the AES, digest, base64 and gzip helpers against fixed results and round trips. Key and
 * Vector serve the direct AES calls, while the ProtocolCipher test makes two keys of its own. Bad
 * input is answered in two ways: the AES helpers throw an ArgumentException that names the
 * parameter, the other readers return null.
 */
using System.Text;

namespace Vantorel.Tests;

public class CipherTests
{
    static readonly byte[] Key = Convert.FromHexString("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    static readonly byte[] Vector = Convert.FromHexString("000102030405060708090a0b0c0d0e0f");

    // The first block of CBC-AES256 in the published vectors (NIST SP 800-38A, F.2.5).
    [Fact]
    public void The_cipher_gives_the_published_vector()
    {
        var cipher = CryptoUtils.EncryptBytesToBytes_Aes(Convert.FromHexString("6bc1bee22e409f96e93d7e117393172a"), Key, Vector);
        // Input of exactly one block gains a whole block of padding, hence 32 bytes. The vector
        // covers only the first 16.
        Assert.Equal(32, cipher.Length);
        Assert.Equal("f58c4c04d6e5f1ba779eabfb5f7bfbd6", StringUtils.ToHexString(cipher[..16]));
    }

    [Fact]
    public void Each_missing_argument_is_named_in_its_turn()
    {
        // The text is checked first, then the key, then the IV. Here all three are bad and only
        // the text is named.
        Assert.Equal("plainText", Assert.Throws<ArgumentException>(() => CryptoUtils.EncryptStringToBytes_Aes("", null, null)).ParamName);
        Assert.Equal("cipherText", Assert.Throws<ArgumentException>(() => CryptoUtils.DecryptStringFromBytes_Aes(null, null, null)).ParamName);
        Assert.Equal("Key", Assert.Throws<ArgumentException>(() => CryptoUtils.EncryptStringToBytes_Aes("a", [], null)).ParamName);
        Assert.Equal("IV", Assert.Throws<ArgumentException>(() => CryptoUtils.EncryptStringToBytes_Aes("a", Key, null)).ParamName);
    }

    [Fact]
    public void The_shared_cipher_answers_null_for_what_it_cannot_read()
    {
        var (cipher, other) = (new ProtocolCipher(ProtocolCipher.NewKey()), new ProtocolCipher(ProtocolCipher.NewKey()));
        var bytes = cipher.Encrypt("für später ☂")!;
        // Equal text gives equal bytes under one key, so nothing random may enter the encryption.
        Assert.Equal(bytes, cipher.Encrypt("für später ☂"));
        Assert.Equal("für später ☂", cipher.DecryptInstantly(bytes));
        Assert.Null(cipher.DecryptInstantly(bytes[1..]));
        Assert.Null(cipher.Encrypt(""));
        // Null would pass here as well as some other text: a wrong key need not be noticed, it
        // only must not give the text.
        Assert.NotEqual("für später ☂", other.DecryptInstantly(bytes));
    }

    [Fact]
    public void Digests_and_base64_fit_into_addresses()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", CryptoUtils.GetMd5FromString("abc"));
        Assert.Equal("kAFQmDzST7DWlj99KOF_cg", CryptoUtils.GetShortBase64Md5FromStringUrlFriendly("abc"));
        // Lengths 0 to 3 cover each padding case. The last text encodes to "//8+Pw==", which holds
        // both characters that addresses cannot carry.
        foreach (var text in new[] { "", "a", "ab", "abc", "\u00ff\u00ff>?" })
        {
            var base64 = Convert.ToBase64String(Encoding.Latin1.GetBytes(text));
            Assert.Equal(base64, CryptoUtils.ConvertBase64FromUrlFriendly(CryptoUtils.ConvertBase64ToUrlFriendly(base64.TrimEnd('='))));
        }
        Assert.Null(CryptoUtils.ConvertFromBase64Safely("a"));
    }

    [Fact]
    public void Packed_data_comes_back_whole_or_not_at_all()
    {
        var text = string.Concat(Enumerable.Repeat("lamp oil ", 10_000));
        var packed = GZipHelper.Compress(Encoding.UTF8.GetBytes(text))!;
        Assert.Equal(text, GZipHelper.DecompressImmediatelyToString(packed));
        Assert.Null(GZipHelper.DecompressImmediatelyToString(packed[..^9]));
        Assert.Null(GZipHelper.DecompressImmediatelyToString([.. packed, 1]));
        // The last four bytes of gzip data hold the unpacked length, low byte first. 0x7f on top
        // claims about two gigabytes for a text of 90,000 bytes.
        packed[^1] = 0x7f;
        Assert.Null(GZipHelper.DecompressImmediatelyToString(packed));
        Assert.Null(GZipHelper.DecompressImmediatelyToString([1, 2, 3]));
        Assert.Null(GZipHelper.Compress([]));
    }
}
