namespace Vantorel;

/// <summary>A text that explains something.</summary>
public sealed class UIUniversalPopupInfoTextWidget : UIUniversalPopupContent
{
    public WzText infoText = null!;

    public void Refresh(string info) => infoText.text = info;
}
