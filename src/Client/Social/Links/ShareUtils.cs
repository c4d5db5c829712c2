namespace Vantorel;

/// <summary>Names what is shared.</summary>
public static class ShareUtils
{
    public static string generateReplayShareString(string? attacker, string? defender) =>
        L10N.Format(GlobalConstants.ShareStrings.ReplayShareFormat, [attacker ?? "", defender ?? ""]);

    /// <summary>The name under which the server keeps the player's battle of that moment.</summary>
    public static string generateReplayIdent(int at) =>
        CryptoUtils.GetShortBase64Md5FromStringUrlFriendly(StringUtils.TextForm(at) + UserInfo.Instance.userName);
}
