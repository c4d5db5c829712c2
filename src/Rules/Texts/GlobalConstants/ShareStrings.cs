namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class ShareStrings
    {
        /// <summary>The preference that remembers whom the player has invited.</summary>
        public const string FBInvitedFriendsIDs_PrefKey = "FB_InvitedIDs";

        /// <summary>Where the social network's messenger can be had.</summary>
        public static string FBMessengerURL() => OperatingSystem.IsAndroid() ? FBMessenger_Android_URL : FBMessenger_Ios_URL;
    }
}
