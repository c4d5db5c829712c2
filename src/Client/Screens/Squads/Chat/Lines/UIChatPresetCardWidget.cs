namespace Vantorel;

/// <summary>A card of a deck that somebody shows in a chat.</summary>
public sealed class UIChatPresetCardWidget : UIBase
{
    public UICardPicture Picture = null!;

    (int Code, bool Available)? shown;

    /// <summary>Carries the card's code.</summary>
    public static readonly UIAction<int> OnItemClickedEvent = new();

    /// <param name="available">Whether the player has found it.</param>
    public void Refresh(int code, bool available)
    {
        if (shown == (code, available))
            return;
        shown = (code, available);
        Picture.Show(code, cost: false);
        UIExtentions.SetGrayScale(Picture.Icon, !available);
        UIExtentions.SetGrayScale(Picture.Border, !available);
    }

    // Called by the button

    public void OnItemClicked() => InvokeUIAction(OnItemClickedEvent, shown?.Code ?? -1);
}
