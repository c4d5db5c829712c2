namespace Vorrak;

/// <summary>What a player has answered to the question what he thinks of the game. Kept under these names.</summary>
public sealed class AskForReviewData
{
    /// <summary>He went to write a review.</summary>
    public bool already_reviewed;

    /// <summary>He doesn't want to be asked, or has written to us instead.</summary>
    public bool never_chosen;

    /// <summary>How often he has answered in the version of the last answer.</summary>
    public int ask_count;

    /// <summary>See <see cref="BuildSettings.VERSION_NUMBER"/>.</summary>
    public int version_number;

    /// <summary>In seconds since 1970.</summary>
    public int lastAskDate;
}
