namespace Vantorel;

/// <summary>Tells at the beginning of a special battle what is special about it.</summary>
public sealed class UIGameModeMessage : UIMessage
{
    public WzText Mode = null!;
    public WzText Desc = null!;

    /// <summary>The name of the mode; its texts are found by it.</summary>
    public string mode
    {
        set => (Mode.text, Desc.text) = (L10N.GetLocalizedOrInputValue($"fsqc_{value}"), L10N.GetLocalizedOrInputValue($"fsqc_{value}_desc"));
    }
}
