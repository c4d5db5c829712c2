using System.Security.Cryptography;

namespace Vantorel;

public static class FileUtil
{
    /// <summary>
    /// The digest of a file as it lies on disk, in lower-case digits. A missing file counts as an empty one; an unreadable one gives nothing.
    /// </summary>
    public static string GetMD5HashFromFile(string fileName)
    {
        try
        {
            if (!File.Exists(fileName))
                return StringUtils.ToHexString(MD5.HashData([]));
            using var file = File.OpenRead(fileName);
            return StringUtils.ToHexString(MD5.HashData(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error("FileUtil.GetMD5HashFromFile", $"Exception is {e}, message is {e.Message}, stacktrace is {e.StackTrace}");
            return "";
        }
    }
}
