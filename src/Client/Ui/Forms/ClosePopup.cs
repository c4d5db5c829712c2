using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marks a bubble that the back key closes.</summary>
public sealed class ClosePopup : Component
{
    public void Click() => Object.Get<UIUniversalPopupWidget>()?.OnClickOutwards();
}
