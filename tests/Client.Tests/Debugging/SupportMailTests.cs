/*
 * Checks the files that a support report leaves in its folder, and that asking twice shows a
 * single message box.
 */
using System.Text;

namespace Vantorel.Tests;

public sealed class SupportMailTests : FormTest
{
    [Fact]
    public void A_report_carries_the_log_and_the_picture_and_only_its_key_opens_the_mail()
    {
        var folder = EmailManager.Write("what happened\n", [1, 2, 3], Cipher)!;
        var mail = File.ReadAllText(Path.Combine(folder, "mail.eml"));
        // The last part of the mail is the attachment: it runs from the last "base64" to the
        // closing boundary.
        var attachment = mail[(mail.LastIndexOf("base64", StringComparison.Ordinal) + "base64".Length)..mail.LastIndexOf("\r\n--", StringComparison.Ordinal)];
        // Undoes the layers from outside in: base64 of the mail, cipher, a second base64, and then
        // gzip below. "AQID" is the base64 of the bytes 1, 2, 3.
        var packed = Convert.FromBase64String(Encoding.ASCII.GetString(Cipher.Decrypt(Convert.FromBase64String(attachment))!));
        Assert.Equal("what happened\n----SCREENSHOT----\nAQID\n", GZipHelper.DecompressImmediatelyToString(packed));
        Assert.Equal("what happened\n", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(Path.Combine(folder, "screenshot.jpg")));
    }

    [Fact]
    public void Whoever_asks_twice_for_help_is_told_once_where_the_report_lies()
    {
        var answers = 0;
        for (var i = 0; i < 2; i++)
            EmailManager.get.composeSupportMessage(null, () => answers++);
        // Both requests have to be answered first, or a second box could still come after the
        // count.
        Await(() => answers == 2);
        Settle();
        var boxes = new List<UIFormMessageBox>();
        UIFormManager.Instance.GetTopCanvas().Object.GetAllBelow(boxes);
        Assert.Single(boxes);
    }
}
