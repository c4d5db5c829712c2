namespace Vantorel;

/// <summary>A member as a list of the squad's shows them. Rows are made anew each time, and are equal when they show the same member.</summary>
public sealed class MemberRow(SyncData.SquadMember member) : IScrollItemData, IEquatable<MemberRow>
{
    public SyncData.SquadMember Member { get; } = member;

    /// <summary>In the present order, from 1 on.</summary>
    public int Place { get; init; }

    /// <summary>Shows the Points in the league in place of the cards that were sent.</summary>
    public bool showScore { get; init; }

    /// <summary>Another rank begins here.</summary>
    public bool separator { get; init; }

    /// <summary>The battle that can be watched here; 0 for none.</summary>
    public int battle_id { get; init; }

    public bool showSpectatorButton => battle_id != 0;

    string? IScrollItemData.Name => null;

    public bool Equals(MemberRow? other) => other?.Member == Member;

    public override bool Equals(object? other) => Equals(other as MemberRow);

    public override int GetHashCode() => Member.GetHashCode();
}
