namespace Vantorel;

/// <summary>What a screen shows in the window that most screens share. Its template also says how that window looks: title, tabs, the way out.</summary>
public abstract class UIWindowContent : UIBase
{
    public UWData Window = new();
}
