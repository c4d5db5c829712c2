using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the marker stand on a text field.</summary>
public sealed class UINavigationInput : Component
{
    public InputProxy? input_proxy;

    [Given] public bool WasEndEditThisFrame => input_proxy?.WasEndEditThisFrame == true;

    protected override void OnCreated() => input_proxy ??= Object.GetAbove<InputProxy>();
}
