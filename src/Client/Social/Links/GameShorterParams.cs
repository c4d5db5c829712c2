namespace Vantorel;

/// <summary>Where a link shall lead.</summary>
/// <param name="shareFrom">The screen from which it is shared, such as "battle_log_replay".</param>
public sealed class GameShorterParams(string shareFrom)
{
    public string ShareFrom { get; set; } = shareFrom;

    /// <summary>-1 without a squad.</summary>
    public int SquadId { get; set; } = -1;

    public string? SquadName { get; set; }

    /// <summary>Lets whoever opens the link join that squad.</summary>
    public bool CreateSquadInvite { get; set; }

    public string? ReplayIdent { get; set; }

    /// <summary>Written last, also over what stands there.</summary>
    public JsonMap? AdditionalAfParams { get; set; }
}
