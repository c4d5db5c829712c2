using Vantorel.Engine;

namespace Vantorel;

/// <summary>Changes the mouse over a control, as long as the game can be played with a gamepad as well.</summary>
public sealed class UICursorBehaviour : Component, IPointerEnter, IPointerExit, IPointerDown
{
    public const string NORMAL_CURSOR_NAME = "normal";
    public const string HIGHLIGHTED_CURSOR_NAME = "highlighted";
    public const string PRESSED_CURSOR_NAME = "pressed";

    static CursorsHolder Cursors => field ??= ArenaResourcesManager.get.Load<CursorsHolder>() ?? new();

    UINavigation? target;

    public void OnPointerEnter(PointerEvent e) => ShowIfUsable(HIGHLIGHTED_CURSOR_NAME);

    public void OnPointerExit(PointerEvent e) => Show(NORMAL_CURSOR_NAME);

    public void OnPointerDown(PointerEvent e) => ShowIfUsable(PRESSED_CURSOR_NAME);

    public static void Show(string name)
    {
        // The marker of a gamepad is no mouse.
        if (Feature.NavigationEnabled && !GamepadFocus.get.Active)
            MouseCursor.Show(Input.PadCount > 0 ? Cursors.GetCursorByName(name) : null);
    }

    protected override void OnCreated() => target = Object.GetBelow<UINavigation>(inactiveToo: true);

    void ShowIfUsable(string name)
    {
        if (target?.Cull() == false)
            Show(name);
    }
}
