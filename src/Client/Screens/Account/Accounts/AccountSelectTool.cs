using UserData = Vantorel.SocialAPI.SendSocialStatusResponse.UserData;

namespace Vantorel;

/// <summary>Asks as which of several accounts the player wants to go on. All of them belong to the login that he has just made.</summary>
public sealed class AccountSelectTool : ToolBase
{
    bool idChanged;

    public AccountSelectTool(MapView? view, IReadOnlyList<UserData> other_accounts) : base(view) =>
        HasWindow<UIAccountSelectContentWidget>((accounts, _) =>
        {
            accounts.RefreshScroll(other_accounts);
            Subscribe(accounts.ChangeAccountEvent, ChangeAccountHandler);
        });

    // Whoever comes back to a ship of his own need not learn to sail another one first.
    public override bool CheckFormsInModel() => false;

    protected override void Ended()
    {
        // The tutorial has lost its place on the screen.
        if (!idChanged && LibModel.Instance.OurWorldLoaded && !LibModel.Instance.TutorialCompleted())
            App.get.RestartApp(true);
    }

    /// <param name="account">Null keeps the present one, as its own row does.</param>
    void ChangeAccountHandler(UserData? account)
    {
        SocialAPI.get.SetAccountIsChosen();
        if (account != null && account.uid != UserInfo.Instance.uniqueIdentifier)
        {
            idChanged = true;
            App.get.setNewPreferedIdAndRestart(account.uid);
        }
        Destroy();
    }
}
