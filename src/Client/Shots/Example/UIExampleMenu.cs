namespace Vantorel;

public sealed class UIExampleMenu : UIUniversalPopupContent
{
    public readonly UIAction ProfileEvent = new();
    public readonly UIAction InviteEvent = new();

    /// <summary>The player whose row it was opened for.</summary>
    public string Who = "";
}
