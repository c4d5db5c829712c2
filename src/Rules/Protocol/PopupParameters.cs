namespace Vantorel;

/// <summary>A popup that the server or the program itself wants to show.</summary>
public sealed class PopupParameters
{
    // Texts, or their keys and what fills them
    public string? title;
    public string? description;
    public string[]? title_params;
    public string[]? description_params;

    /// <summary>"warning" counts down, "houston" tells of errors; all others are plain.</summary>
    public string? popup_type;

    /// <summary>It has no button to close it.</summary>
    public bool no_close;

    /// <summary>The texts are to be shown as they are, not looked up.</summary>
    public bool localized;

    /// <summary>The title is alarming.</summary>
    public bool error;

    /// <summary>Only the first is shown.</summary>
    public PopupButton[]? buttons;

    /// <summary>After so many seconds the button presses itself; 0 for never.</summary>
    public int auto_handler_in;

    public PopupWarningParam? warning_param;
    public List<SyncData.SystemResponse.Errors>? errors;

    public string GetTitle(Texts texts) => Read(texts, title, title_params);

    public string GetDescription(Texts texts) => Read(texts, description, description_params);

    public string GetButtonText(Texts texts, PopupButton button) => Read(texts, button.text, button.text_params);

    public override string ToString() => $"[PopupParameters popup_type={popup_type}, title={title}, description={description}]";

    string Read(Texts texts, string? text, string[]? parameters) =>
        string.IsNullOrEmpty(text) ? "" : localized ? text : texts.GetLocalizedOrInputValueWithParams(text, parameters ?? []);
}

public sealed class PopupButton
{
    public enum ContentType { Text = 0, TextAndResourceIcon = 1, Cost = 2 }

    public ContentType content_type;
    public string? text;
    public string[]? text_params;

    /// <summary>"restart" starts the game anew, "url" opens <see cref="url"/>; all others only close the popup.</summary>
    public string? action;

    public string? url;

    /// <summary>A press also takes the waiting screens away.</summary>
    public bool disable_blurscreen;

    // The icon, and of a price its amount
    public ResourceType icon_resource_type = ResourceType.none;
    public CrystalType icon_crystal_type = CrystalType.none;
    public int cost_value;
}

/// <summary>A countdown in seconds, and what happens at its end where the button does not say.</summary>
public sealed class PopupWarningParam
{
    public int total_time;
    public int current_time;
    public string? action;
    public string? url;
}
