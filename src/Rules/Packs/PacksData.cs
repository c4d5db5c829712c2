using PackType = Vantorel.VorrakGetPackDataAction.PackType;

namespace Vorrak;

/// <summary>What a crate holds at the least, as the rules answer for one arena. Shared by all who ask: nobody changes it.</summary>
public sealed record PacksData
{
    public const int FreePackCode = 9;
    public const int StarsPackCode = 10;

    public required int Code { get; init; }
    public required int Arena { get; init; }
    public required PackType PackType { get; init; }

    public required int TechsCount { get; init; }
    public required int MinMinerals { get; init; }
    public required int MaxMinerals { get; init; }

    /// <summary>The rarer cards among them, the rarest first.</summary>
    public required IReadOnlyList<GuaranteedReward> Rewards { get; init; }
}

public readonly record struct GuaranteedReward(RarityType Rarity, int Count);

/// <summary>What a click on a crate does.</summary>
public enum PackOpenModeType
{
    BuyForRedmin = 0,
    BeginOpen = 1,
    OpenNow = 2,
    TryOpenWhileAnotherOpeningError = 3,
    OpenUnlocked = 4,
    NoOptionalButton = 5,
    None = 6,
}
