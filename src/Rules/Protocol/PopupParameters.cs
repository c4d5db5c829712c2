namespace Vantorel;

/// <summary>A popup that the server or the program itself wants to show.</summary>
public sealed class PopupParameters
{
    public string? title;
    public string? description;

    /// <summary>"info", "warning" or "houston"; null for a plain one.</summary>
    public string? popup_type;

    /// <summary>It has no button to close it.</summary>
    public bool no_close;

    /// <summary>The texts are to be shown as they are, not looked up.</summary>
    public bool localized;

    public PopupButton[]? buttons;
}

public sealed class PopupButton
{
    public string? text;
    public string? action;
}
