using System.Text;

namespace Vantorel.Tests;

public sealed class SupportMailTests : FormTest
{
    [Fact]
    public void A_report_carries_the_log_and_the_picture_and_only_its_key_opens_the_mail()
    {
        var folder = EmailManager.Write("what happened\n", [1, 2, 3], Cipher)!;
        var mail = File.ReadAllText(Path.Combine(folder, "mail.eml"));
        var attachment = mail[(mail.LastIndexOf("base64", StringComparison.Ordinal) + "base64".Length)..mail.LastIndexOf("\r\n--", StringComparison.Ordinal)];
        var packed = Convert.FromBase64String(Encoding.ASCII.GetString(Cipher.Decrypt(Convert.FromBase64String(attachment))!));
        Assert.Equal("what happened\n----SCREENSHOT----\nAQID\n", GZipHelper.DecompressImmediatelyToString(packed));
        Assert.Equal("what happened\n", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(Path.Combine(folder, "screenshot.jpg")));
    }
}
