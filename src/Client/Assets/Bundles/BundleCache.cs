using System.Security.Cryptography;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Bundles of earlier downloads in the player's data folder. What was damaged since counts as missing. Any thread may use it.</summary>
public static class BundleCache
{
    static string Folder => Path.Combine(Device.DataFolder, "bundles");

    /// <param name="version">The digest of the bundle, or the number of its version.</param>
    public static bool Has(string name, string version) => File.Exists(PathOf(name, version));

    /// <summary>The bundle as it came; null when it is not there whole.</summary>
    public static byte[]? Read(string name, string version)
    {
        try
        {
            var file = File.ReadAllBytes(PathOf(name, version));
            if (file.Length <= MD5.HashSizeInBytes)
                return null;
            var bundle = file[MD5.HashSizeInBytes..];
            return file.AsSpan().StartsWith(MD5.HashData(bundle)) ? bundle : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Keeps it in the place of all its other versions. What cannot be kept is fetched again next time.</summary>
    public static void Write(string name, string version, byte[] bundle)
    {
        try
        {
            WholeFile.Write(PathOf(name, version), [.. MD5.HashData(bundle), .. bundle]);
            foreach (var old in Directory.EnumerateFiles(Folder, KeyOf(name) + ".*"))
                if (old != PathOf(name, version))
                    File.Delete(old);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(nameof(BundleCache), $"{name} could not be kept: {e.Message}");
        }
    }

    /// <summary>What is being kept at this moment may stay.</summary>
    public static void Clear()
    {
        if (!Directory.Exists(Folder))
            return;
        foreach (var kept in Directory.GetFiles(Folder))
            File.Delete(kept);
    }

    static string PathOf(string name, string version) => Path.Combine(Folder, $"{KeyOf(name)}.{version}");

    // A name can be a whole address.
    static string KeyOf(string name) =>
        name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_') ? name : CryptoUtils.GetMd5FromString(name);
}
