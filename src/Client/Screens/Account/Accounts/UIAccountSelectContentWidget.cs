using UserData = Vantorel.SocialAPI.SendSocialStatusResponse.UserData;

namespace Vantorel;

/// <summary>The accounts to choose from. Until the player chooses, the present one is marked.</summary>
public sealed class UIAccountSelectContentWidget : UIWindowContent
{
    /// <summary>Carries the chosen account; null when the player has chosen none.</summary>
    public readonly UIAction<UserData?> ChangeAccountEvent = new();
    public UIScrollList Scroll = null!;

    IReadOnlyList<UserData> accounts = [];
    UserData? chosen;

    public void RefreshScroll(IReadOnlyList<UserData> data)
    {
        accounts = data;
        chosen = null;
        ShowChoice();
    }

    // Called by the button and the rows

    public void OnChangeAccount() => InvokeUIAction(ChangeAccountEvent, chosen);

    public void OnItemClick(UIAccountSelectItemWidget row)
    {
        chosen = row.Data!.Account;
        ShowChoice();
    }

    void ShowChoice() => Scroll.Refresh(accounts.Select(account =>
        new AccountChoice(account, chosen == null ? account.uid == UserInfo.Instance.uniqueIdentifier : account == chosen)));
}

/// <summary>An account in the list.</summary>
public sealed record AccountChoice(UserData Account, bool IsChosen) : IScrollItemData
{
    string? IScrollItemData.Name => null;
}
