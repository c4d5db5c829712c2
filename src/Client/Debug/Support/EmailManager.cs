using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Writes down what somebody needs who is to help the player. Nothing is sent: in a folder of its own lie the mail, and what it carries in plain form, so
/// that the player can read it before.
/// </summary>
public sealed class EmailManager : MonoSingleton<EmailManager>
{
    const int KeptReports = 5;

    Job? writing;
    ReportTool? news;

    static string Folder => Path.Combine(Device.DataFolder, "support");

    /// <param name="_jpg">A picture of the screen.</param>
    /// <param name="cb">Called once, whether there is a report now or not.</param>
    public void composeSupportMessage(byte[]? _jpg, Action? cb)
    {
        // Whoever presses twice wants one report.
        if (JobHelper.is_running(writing))
            cb?.Invoke();
        else
            writing = Job.make(Steps(_jpg, cb));
    }

    IEnumerator<Wait?> Steps(byte[]? picture, Action? done)
    {
        var (log, cipher) = (wzLog.Holder.Logs().ToString(), Cipher);
        var report = Task.Run(() => Write(log, picture, cipher));
        try
        {
            yield return Wait.While(() => !report.IsCompleted);
            news?.Destroy();
            news = new(report.Result);
            news.SetupTool();
        }
        finally
        {
            done?.Invoke();
        }
    }

    /// <returns>The report's folder; null when it could not be written.</returns>
    internal static string? Write(string log, byte[]? picture, ProtocolCipher cipher)
    {
        try
        {
            if (SupportMail.Encipher(SupportMail.Dump(log, picture), cipher) is not { } attachment)
                return null;
            var folder = Path.Combine(Folder, DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture));
            Directory.CreateDirectory(folder);
            File.WriteAllText(Path.Combine(folder, "mail.eml"), SupportMail.Write(attachment));
            File.WriteAllText(Path.Combine(folder, "log.txt"), log);
            if (picture != null)
                File.WriteAllBytes(Path.Combine(folder, "screenshot.jpg"), picture);
            foreach (var old in Directory.GetDirectories(Folder).OrderDescending(StringComparer.Ordinal).Skip(KeptReports))
                Directory.Delete(old, recursive: true);
            return folder;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Error(e);
            return null;
        }
    }
}
