namespace Vantorel;

/// <summary>The social networks that a player may be connected to.</summary>
public interface ISocialNetworks
{
    bool CheckConnection(SocialType type) => false;
    void ResetConnectionFlag() { }
    void ConnectToFacebookWithoutDialog() => Absent.Say("social networks");
    void ConnectToGCWithoutDialog() => Absent.Say("social networks");

    bool CanPresentMessageDialog => false;

    /// <summary>Whether the messenger would open by itself if it were installed.</summary>
    bool CanOpenMessenger => false;

    void InstallFBMessenger() => Absent.Say("social networks");

    void GCShareInGame() => Absent.Say("social networks");
    void FbShareInGame() => Absent.Say("social networks");
    void gcShareGameDialog() => Absent.Say("social networks");
    void fbShareGameDialog() => Absent.Say("social networks");
    void fbInviteDialog() => Absent.Say("social networks");

    /// <summary>Sends the games service's invitation with the game's own texts.</summary>
    void sendAndroidInviteFromCurrentUser() => Absent.Say("social networks");

    void post_achievement(string questId) => Absent.Say("social networks");
    void FindMatch() => Absent.Say("social networks");
    void incrementEvent(string eventId, int value) => Absent.Say("social networks");
}

public enum SocialType
{
    fb = 0,
    gc = 1,
    twitter = 2,
    fb_invite = 3,
    gc_invite = 4,
}
