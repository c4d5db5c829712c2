namespace Vantorel;

/// <summary>Nobody can be connected to a social network yet, so none of them is asked for anything.</summary>
sealed class ClientSocialNetworks : ISocialNetworks
{
    public bool CheckConnection(SocialType type)
    {
        Say();
        return false;
    }

    /// <summary>There is no connection to forget.</summary>
    public void ResetConnectionFlag() { }

    public void ConnectToFacebookWithoutDialog() => Say();
    public void ConnectToGCWithoutDialog() => Say();
    public bool CanPresentMessageDialog => false;
    public bool CanOpenMessenger => false;
    public void InstallFBMessenger() => Say();
    public void GCShareInGame() => Say();
    public void FbShareInGame() => Say();
    public void gcShareGameDialog() => Say();
    public void fbShareGameDialog() => Say();
    public void fbInviteDialog() => Say();
    public void sendAndroidInviteFromCurrentUser() => Say();
    public void post_achievement(string questId) => Say();
    public void FindMatch() => Say();
    public void incrementEvent(string eventId, int value) => Say();

    static void Say() => NotYet.Say("The game knows no social networks");
}
