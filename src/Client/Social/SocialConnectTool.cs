namespace Vantorel;

/// <summary>Asks the player to log in to a network, or tells him that it has not worked.</summary>
public sealed class SocialConnectTool : ToolBase
{
    readonly FormType type;

    public SocialConnectTool(MapView? view, FormType type) : base(view)
    {
        this.type = type;
        HasForm<UIFormSocialConnect>(SetupFormSocialConnect, modal: true);
    }

    public enum FormType
    {
        FBLogin = 0,
        FBInvite = 1,
        FBFailed = 2,
        GPLogin = 3,
        GPInvite = 4,
        GPFailed = 5,
        GameCircle = 6,
        GameCenter = 7,
        GCFailed = 8,
        FBPermissions = 9,
        IosFBErrorCode2 = 10,
    }

    void SetupFormSocialConnect(UIFormSocialConnect form)
    {
        form.Setup(type);
        Subscribe(form.LeftButtonClickEvent, () => Answer(type == FormType.FBPermissions ? SocialConnectionHelper.DenyFBPermissions : null));
        Subscribe(form.RightButtonClickEvent, () => Answer(type switch
        {
            FormType.FBLogin or FormType.FBInvite or FormType.FBFailed => SocialConnectionHelper.InitializeFacebook,
            FormType.FBPermissions => SocialConnectionHelper.GiveFBPermissions,
            FormType.GPLogin or FormType.GPInvite or FormType.GPFailed or FormType.GCFailed => SocialConnectionHelper.InitializeGC,
            _ => null,
        }));
    }

    // Closed first: what comes next may bring a dialog of its own.
    void Answer(Action? next)
    {
        Destroy();
        next?.Invoke();
    }
}
