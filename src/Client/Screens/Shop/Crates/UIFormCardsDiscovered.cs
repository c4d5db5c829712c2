using Vantorel;

namespace Vorrak;

/// <summary>One notable card, large.</summary>
public sealed class UIFormCardsDiscovered : UIForm
{
    /// <summary>Which widget shows the card.</summary>
    public enum CardType
    {
        PackItem = 0,
        BuyTech = 1,
    }
}
