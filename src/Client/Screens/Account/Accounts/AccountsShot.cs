/*
 * Opens the account choice over three made-up accounts and without a map view; building the first
 * one also writes its uid into the player's admin_id.
 */
namespace Vantorel;

/// <summary>Three ships of one Captain.</summary>
sealed class AccountsShot : ScreenShot
{
    public override string Name => "screen-accounts";

    protected override void Show() => new AccountSelectTool(null,
    [
        new() { uid = UserInfo.Instance.admin_id = "here", name = "Marlow", level = 7, fame = 1784 },
        new() { uid = "there", name = "Old Marlow", level = 12, fame = 4210, fb_id = "1" },
        new() { uid = "elsewhere", level = 1, swa_id = "1", fake_name = true },
    ]).SetupTool();
}
