using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card of the deck on its monitor.</summary>
public sealed class UICardsMonitorWidget : Component
{
    public CockpitUIGlitchImage Icon = null!;

    /// <param name="code">0 for an empty place.</param>
    public void Show(int code)
    {
        Icon.Object.Active = code != 0;
        if (code != 0 && !Set(StringUtils.TextForm(code)))
            Set(DebugTool.CardsItemsFallbackIconId);
    }

    public void ShowOrHide(bool isShow, bool instantly)
    {
        if (isShow)
            Icon.Show(instantly);
        else
            Icon.Hide(instantly);
    }

    bool Set(string icon) => FormUtility.SetImageFromAtlas(Icon, icon);
}
