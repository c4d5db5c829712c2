namespace Vantorel;

/// <summary>A squad member has given a card to another.</summary>
[Given]
public struct onUnitDonatedStruct
{
    public string? donor_uid;
    public string? donor_name;
    public string? unit_code;
    public string? donor_display_name;
    public string? donor_xbox_id;

    public readonly string? GetDisplayUserName() => string.IsNullOrEmpty(donor_display_name) ? donor_name : donor_display_name;
}
