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
    /// <param name="cb">Called once, whether there is a report now or not.</param>
    public void composeSupportMessage(byte[]? _jpg, Action? cb)
    {
        new ReportTool(Write(_jpg)).SetupTool();
        cb?.Invoke();
    }

    // Null when it could not be written.
    static string? Write(byte[]? picture)
    {
        var file = Path.Combine(Folder, $"vantorel-{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}.txt");
        try
        {
            var report = wzLog.Holder.Logs();
            if (picture != null)
                report.Append("----SCREENSHOT----\n").Append(Convert.ToBase64String(picture)).Append('\n');
            Directory.CreateDirectory(Folder);
            foreach (var old in Directory.GetFiles(Folder).OrderDescending(StringComparer.Ordinal).Skip(KeptReports - 1))
                File.Delete(old);
            File.WriteAllText(file, report.ToString());
            return file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error(e);
            return null;
        }
    }
}
