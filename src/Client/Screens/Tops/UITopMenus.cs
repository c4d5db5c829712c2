namespace Vorrak;

/// <summary>What can be done with a player of the list.</summary>
public sealed class UITopPlayerMenu : UIUniversalPopupContent
{
    public readonly UIAction ProfileEvent = new();

    /// <summary>For whom it was opened.</summary>
    public string Player = "";
}

/// <summary>What can be done with a squad of the list.</summary>
public sealed class UITopSquadMenu : UIUniversalPopupContent
{
    public readonly UIAction AboutEvent = new();

    /// <summary>For which it was opened.</summary>
    public int Squad;
}
