namespace Vantorel;

/// <summary>Keeps texts in files that hold nothing but their cipher.</summary>
/// <param name="diskFull">Called when a file could not be written, most likely for want of space.</param>
public sealed class EncryptedFile(ProtocolCipher cipher, Action diskFull)
{
    /// <summary>Saves the text, or removes the file when there is none. Where that fails, the old file stays and the answer is false.</summary>
    public bool SaveData(string path, string? text)
    {
        if (!string.IsNullOrEmpty(text))
            return cipher.Encrypt(text) is { } bytes && SaveDataInHiddenFile(path, bytes);
        wzLog.Warn("EncryptedFile -> SaveData", "Data is empty! Removing file: " + path);
        File.Delete(path);
        return true;
    }

    /// <summary>Writes bytes that are enciphered already.</summary>
    public bool SaveDataInHiddenFile(string path, byte[] bytes)
    {
        try
        {
            WholeFile.Write(path, bytes);
            return true;
        }
        catch (IOException e)
        {
            wzLog.Error(this, "SaveDataInHiddenFile " + e);
            diskFull();
        }
        catch (UnauthorizedAccessException e)
        {
            wzLog.Error(this, "SaveDataInHiddenFile. UnauthorizedAccessException. " + e.Message);
        }
        return false;
    }

    /// <summary>The text in the file; null when it is missing, empty or cannot be deciphered.</summary>
    public string? LoadData(string path) => Read(path) is { } bytes ? cipher.DecryptInstantly(bytes) : null;

    /// <summary>The same as bytes.</summary>
    public byte[]? LoadBytes(string path) => Read(path) is { } bytes ? cipher.Decrypt(bytes) : null;

    static byte[]? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        var bytes = File.ReadAllBytes(path);
        if (bytes.Length > 0)
            return bytes;
        wzLog.Error("EncryptedFile -> LoadEncryptedData", $"File at path: {path} is 0 in length!");
        return null;
    }
}
