using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Writes down what somebody needs who is to help the player. No desktop lets a program attach files to a mail, so the report stays a file, in plain words:
/// the player can read it before he sends it.
/// </summary>
public sealed class EmailManager : MonoSingleton<EmailManager>
{
    const int KeptReports = 5;

    static string Folder => Path.Combine(Device.DataFolder, "reports");

    /// <param name="_jpg">A picture of the screen.</param>
    /// <param name="cb">Hears where the report lies; null when it could not be written.</param>
    public void composeSupportMessage(byte[]? _jpg, Action<string?>? cb)
    {
        string? file = Path.Combine(Folder, $"vantorel-{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}.txt");
        try
        {
            var report = wzLog.Holder.Logs();
            if (_jpg != null)
                report.Append("----SCREENSHOT----\n").Append(Convert.ToBase64String(_jpg)).Append('\n');
            Directory.CreateDirectory(Folder);
            foreach (var old in Directory.GetFiles(Folder).OrderDescending(StringComparer.Ordinal).Skip(KeptReports - 1))
                File.Delete(old);
            File.WriteAllText(file, report.ToString());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error(e);
            file = null;
        }
        cb?.Invoke(file);
    }
}
