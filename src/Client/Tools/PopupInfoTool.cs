namespace Vantorel;

/// <summary>Tells the player something over a screen. Either button only closes it, whatever it says.</summary>
public sealed class PopupInfoTool : ToolBase
{
    public PopupInfoTool(MapView? view, PopupParameters popup) : base(view) =>
        HasForm<UIFormPopup>(form =>
        {
            Subscribe(form.OnCloseClickedEvent, () => Destroy());
            Subscribe(form.OnBottomButtonClickedEvent, () => Destroy());
            form.InitializePopup(popup);
            IgnoreAndroidBackButton = form.IgnoreBackButton();
        }, modal: true);
}
