/*
 * Fills one row of the account list from an AccountChoice. Show writes the texts and the mark,
 * then asks NetworkOf for a network name and icon. NetworkOf tests the login ids in a fixed order,
 * so an account with several logins shows just the first match, and one with none counts as a
 * guest.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants.FormAccountSelectConstants;
using UserData = Vantorel.SocialAPI.SendSocialStatusResponse.UserData;

namespace Vantorel;

/// <summary>An account: whose it is, how far it has come, and by which login it was found.</summary>
public sealed class UIAccountSelectItemWidget : UIScrollItem<AccountChoice>
{
    public WzText networkName = null!, levelText = null!, fameText = null!, playerName = null!;
    public Image NetworkIcon = null!;

    protected override void Show(AccountChoice data)
    {
        var account = data.Account;
        // Follows the choice, not the player's present account: after a click on another row the
        // mark moves there.
        IsOwn = data.IsChosen;
        (levelText.text, fameText.text) = (L10N.ToDigitNumber(account.level), L10N.ToDigitNumber(account.fame));
        playerName.text = account.fake_name ? PlayerText : account.name != "" ? account.name : GlobalConstants.DialogStrings.NA;
        (networkName.text, var icon) = NetworkOf(account, PlatformHelper.currentPlatform());
        // The icon is empty when gc_id is set on a platform not listed in NetworkOf, even if
        // swa_id is set too; the image is then hidden and no sprite looked up.
        NetworkIcon.Object.Active = icon != "";
        if (icon != "")
            NetworkIcon.Sprite = Sprite.Named(icon);
    }

    /// <summary>The first network in which the player is known, with its sign.</summary>
    internal static (string Name, string Icon) NetworkOf(UserData account, Platforms platform) =>
        account.fb_id != "" ? (FacebookText, "Facebook")
        : account.gc_id != "" ? platform switch
        {
            Platforms.iphone or Platforms.iphone_tamsol => (GameCenterText, "GamepadVariant"),
            Platforms.android or Platforms.android_tamsol => (GlobalConstants.FormSettingsConstants.GooglePlayText, "GooglePlay"),
            Platforms.amazon => (GameCircleText, "GamepadVariant"),
            _ => ("", ""),
        }
        : account.swa_id != "" ? (AppleText, "Apple")
        : (GuestText, "AccountOutline");
}
