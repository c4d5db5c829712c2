using System.Text;
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>A mail for whoever is to help the player, in a file that any mail program opens. The log and the screen travel enciphered.</summary>
static class SupportMail
{
    const string Boundary = "----vantorel-report";

    /// <summary>What the game did lately, with the picture behind it.</summary>
    public static string Dump(string log, byte[]? picture) =>
        picture == null ? log : $"{log}----SCREENSHOT----\n{Convert.ToBase64String(picture)}\n";

    /// <summary>Only who has this installation's key can read it. Null when it can't be packed.</summary>
    public static string? Encipher(string dump, ProtocolCipher cipher)
    {
        var watch = new DiagnosticsWatcher("CreateEncryptedB64LogsWatcher");
        watch.Start();
        if (GZipHelper.Compress(Encoding.UTF8.GetBytes(dump)) is not { } packed
            || cipher.Encrypt(Encoding.ASCII.GetBytes(Convert.ToBase64String(packed))) is not { } secret)
        {
            wzLog.Warn(nameof(SupportMail), "Failed to pack logs");
            return null;
        }
        wzLog.Debug(nameof(SupportMail), $"Time to create email attachment: {watch.ElapsedMilliseconds}");
        return Convert.ToBase64String(secret, Base64FormattingOptions.InsertLineBreaks);
    }

    public static string Write(string attachment)
    {
        var subject = Words.SendIssueEmailDialogSubject is { Length: > 0 } own
            ? L10N.Format(own, ["", BuildSettings.VERSION])
            : $"Game version {BuildSettings.VERSION}";
        var body = Words.SendIssueEmailDialogBody is { Length: > 0 } words ? words : "Currently we can provide support only in English\n---------\n";
        return $"""
            To: {BuildSettings.SUPPORT_EMAIL}
            Subject: =?utf-8?B?{InBase64(subject)}?=
            X-Unsent: 1
            MIME-Version: 1.0
            Content-Type: multipart/mixed; boundary="{Boundary}"

            --{Boundary}
            Content-Type: text/plain; charset=utf-8
            Content-Transfer-Encoding: base64

            {InBase64(body)}
            --{Boundary}
            Content-Type: application/octet-stream; name="report"
            Content-Disposition: attachment; filename="report"
            Content-Transfer-Encoding: base64

            {attachment}
            --{Boundary}--
            """.ReplaceLineEndings("\r\n");
    }

    static string InBase64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text), Base64FormattingOptions.None);
}
