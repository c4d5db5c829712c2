namespace Vantorel;

/// <summary>Three ships of one Captain.</summary>
sealed class AccountsShot : ScreenShot
{
    public override string Name => "screen-accounts";

    protected override void Show() => new AccountSelectTool(null,
    [
        new(UserInfo.Instance.admin_id = "here", "Marlow", 7, 1784),
        new("there", "Old Marlow", 12, 4210, fb_id: "1"),
        new("elsewhere", "", 1, 0, swa_id: "1", fake_name: true),
    ]).SetupTool();
}
