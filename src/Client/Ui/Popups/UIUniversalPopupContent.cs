namespace Vantorel;

/// <summary>What a popup bubble can hold. There is one of each class, which goes to the bubble that asks for it.</summary>
public abstract class UIUniversalPopupContent : UIBase
{
    /// <summary>The bubble around it has opened.</summary>
    public virtual void PopupOpened() { }
}
