/*
 * Supplies dialog texts: fixed English sentences for features that are closed to the player, and
 * three texts about the games service that depend on the platform. Those three methods hand their
 * Game Center, Game Circle and Google variants to ByService, which returns one of them unchanged.
 * The order of the arguments decides which text a platform gets, and since they are plain strings
 * the compiler can't catch a swap.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class DialogStrings
    {
        // These read the same in every language.
        public const string UserCommunicationsNotAvailable = "Sorry. Chat is not available.";
        public const string XblUserCommunicationsNotAvailable = "Sorry. Chat is not available due to the limitations of your Xbox Live settings.";
        public const string XblUserInboxNotAvailable = "Sorry. Inbox is not available due to the limitations of your Xbox Live settings.";
        public const string XblMultiplayerSessionsNotAvailable = "Sorry. Online battles are not available due to the limitations of your Xbox Live settings.";
        public const string XblPurchaseContentNotAvailable = "Sorry. In-app purchases are not available due to the limitations of your Xbox Live settings.";
        public const string XblViewnigProfilesNotAvailable = "Sorry. Viewing other players' profiles is not available due to the limitations of your "
            + "Xbox Live settings.";
        public const string XblShareContentNotAvailable = "Sorry. The ability to share content with other players is not available due to the "
            + "limitations of your Xbox Live settings.";
        public const string XblBlocked = "Blocked";
        public const string XblMuted = "Muted";

        // The games service differs from shop to shop.

        public static string ConnectToGCTitle(Platforms platform) => ByService(platform, connectToGCTitle, connectToGameCircleTitle, connectToGPTitle);

        public static string GCConnectionNeeded(Platforms platform) => ByService(platform, gcConnectionNeeded, gamecircleConnectionNeeded, gpConnectionNeeded);

        public static string ErrorConnectingToGC(Platforms platform) =>
            ByService(platform, ErrorConnectingToGameCenter, ErrorConnectingToGameCircle, ErrorConnectingToGoogle);

        /// <summary>
        /// Platforms without a case of their own fall to the Google text, so a new platform gets it
        /// silently. Platforms.amazon given to ErrorConnectingToGC, for example, yields
        /// ErrorConnectingToGameCircle.
        /// </summary>
        static string ByService(Platforms platform, string gameCenter, string gameCircle, string google) => platform switch
        {
            Platforms.iphone or Platforms.iphone_tamsol => gameCenter,
            Platforms.amazon => gameCircle,
            _ => google,
        };
    }
}
