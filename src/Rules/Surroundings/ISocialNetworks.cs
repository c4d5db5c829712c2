namespace Vantorel;

/// <summary>The social networks that a player may be connected to.</summary>
public interface ISocialNetworks
{
    bool CheckConnection(SocialType type);
    void ResetConnectionFlag();
    void ConnectToFacebookWithoutDialog();
    void ConnectToGCWithoutDialog();

    bool CanPresentMessageDialog { get; }

    /// <summary>Whether the messenger would open by itself if it were installed.</summary>
    bool CanOpenMessenger { get; }

    void InstallFBMessenger();

    void GCShareInGame();
    void FbShareInGame();
    void gcShareGameDialog();
    void fbShareGameDialog();
    void fbInviteDialog();

    /// <summary>Sends the games service's invitation with the game's own texts.</summary>
    void sendAndroidInviteFromCurrentUser();

    void post_achievement(string questId);
    void FindMatch();
    void incrementEvent(string eventId, int value);
}

public enum SocialType
{
    fb = 0,
    gc = 1,
    twitter = 2,
    fb_invite = 3,
    gc_invite = 4,
}
