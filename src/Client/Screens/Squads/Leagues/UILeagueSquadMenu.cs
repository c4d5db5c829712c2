namespace Vantorel;

/// <summary>What can be done with a squad in the table of a league.</summary>
public sealed class UILeagueSquadMenu : UIUniversalPopupContent
{
    public readonly UIAction AboutEvent = new();

    /// <summary>The squad whose row it was opened for.</summary>
    public int Squad;
}
