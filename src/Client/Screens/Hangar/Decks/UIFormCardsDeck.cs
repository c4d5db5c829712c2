namespace Vorrak;

/// <summary>Holds the deck over the Hangar's scene.</summary>
public sealed class UIFormCardsDeck : UIFormInvariantContent
{
}
