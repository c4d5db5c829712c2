namespace Vantorel;

/// <summary>Remembers whether this is a good moment to ask a player what he thinks of the game. Nobody asks him yet: that is the lobby's part.</summary>
public static class AskForReviewSupport
{
    /// <summary>A battle against a real opponent has just been won.</summary>
    public static bool JustFromBattleAndWon { get; private set; }

    /// <summary>The lobby has not yet begun to count how long the player has been idle since.</summary>
    public static bool FirstTimeUpdateControlForRateMe { get; set; } = true;

    public static void SetJustFromBattleAndWonFlag() => JustFromBattleAndWon = FirstTimeUpdateControlForRateMe = true;

    public static void ResetJustFromBattleAndWonFlag() => JustFromBattleAndWon = false;
}
