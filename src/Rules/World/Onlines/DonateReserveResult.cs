namespace Vantorel;

/// <summary>Why a card could not be promised to somebody.</summary>
public enum ReserverResultCode
{
    ok = 0,

    /// <summary>Others have sent, or promised, all that was asked for.</summary>
    no_limit_left = 1,

    /// <summary>The player has sent as many to this Asking as one may.</summary>
    no_user_limit_left = 2,

    /// <summary>The player has sent enough for today.</summary>
    no_daily_limit_left = 3,
}

/// <summary>What came of a promise.</summary>
/// <param name="LogReason">Each step of the decision, for the log.</param>
public readonly record struct DonateReserveResult(ReserverResultCode Code, string LogReason);
