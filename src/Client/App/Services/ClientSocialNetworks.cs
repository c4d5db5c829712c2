/*
 * Passes the rules' commands on to two services: SocialConnectionHelper for being connected,
 * SocialAPI for sharing, inviting, achievements and matches. It keeps nothing itself, and what a
 * call returns comes straight from the service. Only ResetConnectionFlag asks first whether its
 * service exists.
 */
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Lets the rules' commands reach the social networks.</summary>
sealed class ClientSocialNetworks : ISocialNetworks
{
    /// <summary>
    /// Looked up at each use and not held in a field, because Services.Start makes this object
    /// while the program is still being set up.
    /// </summary>
    static SocialAPI Social => SocialAPI.get;
    static SocialConnectionHelper Connection => SocialConnectionHelper.get;

    public bool CheckConnection(SocialType type) => Connection.CheckConnection(type);

    /// <summary>Commands fail before there is anything to be connected to.</summary>
    public void ResetConnectionFlag()
    {
        if (SocialConnectionHelper.isInstantinated)
            Connection.ResetConnectionFlag();
    }

    public void ConnectToFacebookWithoutDialog() => Connection.ConnectToFacebookWithoutDialog();
    public void ConnectToGCWithoutDialog() => Connection.ConnectToGCWithoutDialog();
    public bool CanPresentMessageDialog => Social.CanPresentMessageDialog();

    /// <summary>No system has told us how a messenger would be opened.</summary>
    public bool CanOpenMessenger => false;

    public void InstallFBMessenger() => Social.InstallFBMessenger();
    public void GCShareInGame() => Social.GCShareInGame();
    public void FbShareInGame() => Social.FbShareInGame();
    public void gcShareGameDialog() => Social.gcShareGameDialog();
    public void fbShareGameDialog() => Social.fbShareGameDialog();
    public void fbInviteDialog() => Social.fbInviteDialog();

    public void sendAndroidInviteFromCurrentUser() =>
        Social.sendAndroidInviteFromCurrentUser(Words.GPSInviteTitle, Words.GPSInviteGiftMessage, Words.GPSInviteCallToActionText);

    public void post_achievement(string questId) => Social.post_achievement(questId);
    public void FindMatch() => Social.FindMatch();
    /// <summary>
    /// Phone may be null; the event is then not counted, and the caller is not told.
    /// </summary>
    public void incrementEvent(string eventId, int value) => Social.Phone?.incrementEvent(eventId, value);
}
