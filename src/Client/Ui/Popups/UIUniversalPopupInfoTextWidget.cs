namespace Vantorel;

/// <summary>A text that explains something.</summary>
public class UIUniversalPopupInfoTextWidget : UIUniversalPopupContent
{
    public WzText infoText = null!;

    /// <summary>Longer texts have several lines.</summary>
    public float MaxWidth = 240;

    public void Refresh(string info)
    {
        infoText.text = info;
        infoText.rectTransform.SetSize(0, Math.Min(infoText.GetTextWidth(), MaxWidth));
    }
}
