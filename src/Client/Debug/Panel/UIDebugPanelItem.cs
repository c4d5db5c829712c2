namespace Vantorel;

/// <summary>
/// A row of the testers' panel. Its tables are written with <see cref="Folder"/>, <see cref="Button"/> and <see cref="Switch"/>, after
/// <c>using static Vantorel.UIDebugPanelItem;</c>. A row that can do nothing says why.
/// </summary>
public sealed class UIDebugPanelItem : IScrollItemData
{
    Action? action;
    Func<bool>? isOn;
    Func<string?>? whyNot;

    UIDebugPanelItem(string title) => Title = title;

    public string Title { get; }

    /// <summary>What the folder holds; null for what is no folder. Asked for each time that it is opened.</summary>
    public Func<IEnumerable<UIDebugPanelItem>>? Rows { get; private init; }

    /// <summary>The panel goes once it has been pressed.</summary>
    public bool Closes { get; private init; }

    public bool IsCheckBox => isOn != null;
    public bool CurrentCheckState => isOn?.Invoke() == true;

    /// <summary>Why it can't be pressed now; null when it can.</summary>
    public string? WhyNot => whyNot?.Invoke();

    string? IScrollItemData.Name => null;

    public static UIDebugPanelItem Folder(string title, Func<IEnumerable<UIDebugPanelItem>> rows) => new($"#G{title}##") { Rows = rows };

    /// <param name="closes">Off for what is pressed several times, or shows its effect in the panel.</param>
    public static UIDebugPanelItem Button(string title, Action action, bool closes = false) => new(title) { action = action, Closes = closes };

    /// <param name="isOn">Read whenever the row is shown.</param>
    /// <param name="set">Called with the new state.</param>
    public static UIDebugPanelItem Switch(string title, Func<bool> isOn, Action<bool> set, bool closes = false) =>
        new(title) { action = () => set(!isOn()), isOn = isOn, Closes = closes };

    /// <summary>The row can be pressed on the Bridge only.</summary>
    public static UIDebugPanelItem OnBridge(UIDebugPanelItem item) =>
        item.Unless(static () => App.get.VorrakBuilderMapView is { Initialized: true } && App.get.VorrakBuilder() ? null : "Lobby only");

    /// <param name="reason">Why it can't be pressed now; null when it can.</param>
    public UIDebugPanelItem Unless(Func<string?> reason)
    {
        whyNot = reason;
        return this;
    }

    public void Press() => action?.Invoke();
}
