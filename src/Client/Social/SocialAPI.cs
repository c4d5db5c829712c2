namespace Vantorel;

/// <summary>The social networks that the player's friends and achievements live in.</summary>
public static class SocialAPI
{
    /// <summary>Tells the platform how far each Medal is.</summary>
    public static void ReportProgress() => NotYet.Say("No platform hears of the player's Medals");
}
