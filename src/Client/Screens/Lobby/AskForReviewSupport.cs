namespace Vantorel;

/// <summary>Remembers whether this is a good moment to ask a player what he thinks of the game.</summary>
public static class AskForReviewSupport
{
    /// <summary>A battle against a real opponent has just been won.</summary>
    public static bool JustFromBattleAndWon { get; private set; }

    /// <summary>The lobby has not yet begun to count how long the player has been idle since.</summary>
    public static bool FirstTimeUpdateControlForRateMe { get; set; } = true;

    /// <summary>Whether he may be asked at all in this run of the program.</summary>
    public static bool ShowRateMeThisSession { get; set; } = true;

    /// <summary>Asks him if the moment is good.</summary>
    public static void TryShow()
    {
        if (JustFromBattleAndWon && ShowRateMeThisSession)
            wzLog.InfoOnce(nameof(AskForReviewSupport), "Nobody is asked for a rating yet.");
    }

    public static void SetJustFromBattleAndWonFlag() => JustFromBattleAndWon = FirstTimeUpdateControlForRateMe = true;

    public static void ResetJustFromBattleAndWonFlag() => JustFromBattleAndWon = false;
}
