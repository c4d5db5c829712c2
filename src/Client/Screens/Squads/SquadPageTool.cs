using Vorrak;

namespace Vantorel;

/// <summary>
/// A page about squads. Behind a tab of <see cref="SquadTool"/> it fills that window, which is not its own, and goes with the tab; without the proxy
/// of such a window it opens one for itself.
/// </summary>
public abstract class SquadPageTool(MapView? view, UIFormProxy? proxy) : ToolBase(view)
{
    Action? fill;

    public sealed override void SetupTool()
    {
        base.SetupTool();
        if (proxy == null)
            return;
        AddFormProxy(proxy);
        fill?.Invoke();
    }

    public override void RemoveAllForms()
    {
        if (proxy == null)
            base.RemoveAllForms();
    }

    /// <summary>The window of a tab is nobody's to make anew but its owner's.</summary>
    public sealed override bool CheckFormsInTool(JsonMap? allowedForms) => proxy != null;

    /// <summary>What the page shows.</summary>
    /// <param name="setup">Fills the widget and subscribes to its events. The tool hears the world's news by then, unless the window is its own.</param>
    protected void HasPage<T>(Action<T, UIFormUniversal> setup) where T : UIBase
    {
        if (proxy == null)
            HasWindow(new UWData { ShowNeonBorder = true }, setup);
        else
            fill = () => GetUIForm<UIFormUniversal>(window =>
            {
                if (IsDestroying || window.Contents.Get<T>() is not { } page)
                    return;
                window.Contents.Switch<T>();
                setup(page, window);
            });
    }
}
