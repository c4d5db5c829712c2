namespace Vantorel;

/// <summary>A long text to scroll through.</summary>
public sealed class UITextPage : UIWindowContent
{
    public WzText Words = null!;
}
