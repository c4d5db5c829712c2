namespace Vantorel;

/// <summary>Work on a form that waits until the form exists.</summary>
public sealed class UISetupEvent(Action<UIFormProxy, UIEventArgs?>? setupCallback, UIEventArgs? callbackParams)
{
    public void Call(UIFormProxy formProxy) => setupCallback?.Invoke(formProxy, callbackParams);
}
