/*
 * Turns a FormType into the texts and the one template group that the player sees.
 * SocialConnectTool calls Setup first and then subscribes to the two click events, so what an
 * answer does is decided there and not here. Setup clears the groups and picks a case, and Show
 * fills in the texts and enables the group.
 */
using Connect = Vantorel.GlobalConstants.FormConnectMessageStrings;
using FormType = Vantorel.SocialConnectTool.FormType;
using Invite = Vantorel.GlobalConstants.FormGPConnectConstants;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>A question or a message about a social network.</summary>
public sealed class UIFormSocialConnect : UIForm
{
    // The groups of the template
    public const string DEFAULT_GROUP_NAME = "default", GP_GROUP_NAME = "gp", GP_FAILED_GROUP_NAME = "gp_failed";
    public const string GC_FAILED_GROUP_NAME = "gc_failed", FB_FAILED_GROUP_NAME = "fb_failed", ERROR_GROUP_NAME = "error";

    public readonly UIAction RightButtonClickEvent = new();
    public readonly UIAction LeftButtonClickEvent = new();

    public WzText Title = null!;
    public WzText Message = null!;
    public UISelectableItem NoButton = null!;
    public UISelectableItem YesButton = null!;

    public void Setup(FormType type)
    {
        var platform = PlatformHelper.currentPlatform();
        var (service, failure) = (Words.ConnectToGCTitle(platform), Words.ErrorConnectingToGC(platform));
        // Show only enables a group, so one left from an earlier Setup would stay visible beside
        // the new one. A type without a case ends up with no group at all.
        DisableAllLogicalGroups();
        switch (type)
        {
            case FormType.FBLogin: Show(DEFAULT_GROUP_NAME, Words.ConnectToFBTitle, Words.FBConnectionNeeded, Words.Connect, Words.Later); break;
            case FormType.FBInvite: Show(DEFAULT_GROUP_NAME, Words.ConnectToFBTitle, Words.FBConnectInvite, Words.Connect, Words.Later); break;
            case FormType.FBFailed: Show(FB_FAILED_GROUP_NAME, Words.ConnectToFBTitle, Words.ErrorConnectingToFacebook, Words.TryAgain, Words.Later); break;
            // The one type where SocialConnectTool also acts on the left button: it calls
            // DenyFBPermissions, while for all others left only closes.
            case FormType.FBPermissions: Show(DEFAULT_GROUP_NAME, Words.FbPermissionsTitle, Words.FBPermissionsNeeded, Words.Yes, Words.No); break;
            case FormType.GPLogin: Show(GP_GROUP_NAME, service, Words.GCConnectionNeeded(platform), Words.Connect, Words.Later); break;
            case FormType.GPInvite: Show(GP_GROUP_NAME, Invite.Title, Invite.Message, Words.Connect, Words.Later); break;
            case FormType.GPFailed: Show(GP_FAILED_GROUP_NAME, service, failure, Words.TryAgain, Words.Later); break;
            case FormType.GCFailed: Show(GC_FAILED_GROUP_NAME, service, failure, Words.TryAgain, Words.Later); break;
            // The types of the error group pass no fourth text, and SocialConnectTool gives them
            // no next step: either click event just closes the dialog.
            case FormType.GameCircle: Show(ERROR_GROUP_NAME, service, failure, Words.Ok); break;
            case FormType.GameCenter: Show(ERROR_GROUP_NAME, Words.NotLoggedToGCTitle, Words.NotLoggedToGCMessage, Words.NotLoggedToGCButtonText); break;
            case FormType.IosFBErrorCode2: Show(ERROR_GROUP_NAME, Connect.Title, Connect.Message, Connect.ButtonText); break;
        }
    }

    void Show(string group, string title, string message, string yes, string? no = null)
    {
        (Title.text, Message.text, YesButton.Text) = (title, message, yes);
        // Null leaves the label of NoButton as it was.
        if (no != null)
            NoButton.Text = no;
        EnableLogicalGroup(group);
    }
}
