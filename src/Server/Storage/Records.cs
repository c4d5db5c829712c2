namespace Vantorel;

/// <summary>A player as the store keeps them.</summary>
/// <param name="Key">The digest of the secret identifier that opens the account.</param>
/// <param name="World">The world as JSON text.</param>
sealed record AccountRecord(int Id, string Key, string Name, string World);

/// <summary>A battle as the store keeps it: with its options and commands it can be fought again.</summary>
/// <param name="Blue">The account; <see cref="Bot"/> for none.</param>
/// <param name="Ticks">0 while the battle is not over.</param>
sealed record BattleRecord(int Id, int Blue, int Red, string Options, string Commands, int Ticks, bool BlueReported, bool RedReported)
{
    public const int Bot = 0;

    public bool IsUnreportedBy(int account) => Ticks > 0 && ((Blue == account && !BlueReported) || (Red == account && !RedReported));
}
