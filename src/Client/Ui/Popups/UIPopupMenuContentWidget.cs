using Vantorel.Engine;

namespace Vantorel;

/// <summary>A menu in a popup bubble. Screens fill it each time that it opens; it is empty again when it closes.</summary>
public sealed class UIPopupMenuContentWidget : UIUniversalPopupContent
{
    const int UsualWidth = 150;

    /// <summary>Where the entries stand, in the order in which they came.</summary>
    public SceneObject ButtonsLayout = null!;

    /// <summary>What each entry is a copy of.</summary>
    public SceneObject MenuButtonHolder = null!;

    /// <summary>Of the entries that come next, until the menu closes.</summary>
    public int ButtonsWidth = UsualWidth;

    readonly List<Vorrak.UISelectableItem> buttons = [];

    /// <param name="setup">Gives the new entry its text and its look.</param>
    public void RegisterMenuItem(Action<UIPopupMenuButton> setup, Action<UIPopupMenuButton>? callback, string? caption = null)
    {
        var entry = MenuButtonHolder.Copy();
        entry.Get<UIRect>()!.SetSize(0, ButtonsWidth);
        var item = entry.GetBelow<Vorrak.UISelectableItem>(inactiveToo: true)!;
        var button = item.Object.Get<UIPopupMenuButton>()!;
        if (button.Caption is { } label)
        {
            label.text = caption ?? "";
            label.Object.Active = label.text != "";
        }
        if (callback != null)
            button.callback.Subscribe(callback);
        setup(button);
        buttons.Add(item);
        entry.Active = true;
        entry.SetParent(ButtonsLayout, keepWorld: false);
    }

    public void RegisterMenuItem(string menu_text, Action<UIPopupMenuButton>? callback, string? caption = null) =>
        Register(menu_text, callback, caption, _ => { });

    public void RegisterMenuItem_Accept(string menu_text, Action<UIPopupMenuButton>? callback, string? caption = null) =>
        Register(menu_text, callback, caption, button => button.SetGreen());

    public void RegisterMenuItem_Warning(string menu_text, Action<UIPopupMenuButton>? callback, string? caption = null) =>
        Register(menu_text, callback, caption, button => button.SetRed());

    public void RegisterMenuItem_Grayscale(string menu_text, Action<UIPopupMenuButton>? callback, string? caption = null) =>
        Register(menu_text, callback, caption, button => button.SetGrayscale());

    /// <summary>Grey, and cannot be clicked.</summary>
    public void RegisterMenuItem_Disable(string menu_text, Action<UIPopupMenuButton>? callback, string? caption = null) =>
        Register(menu_text, callback, caption, button =>
        {
            button.SetGrayscale();
            button.Button.interactable = false;
        });

    protected override void OnDisabled()
    {
        foreach (var button in buttons)
            (button.HolderToControlActivity.OrNull() ?? button.Object).Destroy();
        buttons.Clear();
        ButtonsWidth = UsualWidth;
    }

    void Register(string text, Action<UIPopupMenuButton>? callback, string? caption, Action<UIPopupMenuButton> look) =>
        RegisterMenuItem(button =>
        {
            button.Button.Text = text;
            look(button);
        }, callback, caption);
}
