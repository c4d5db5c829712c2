using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A page about squads. Behind a tab of <see cref="SquadTool"/> it fills that window, which is not its own, and goes with the tab; without the proxy
/// of such a window it opens one for itself.
/// </summary>
public abstract class SquadPageTool(MapView? view, UIFormProxy? proxy) : ToolBase(view)
{
    Action? fill;

    // What the page wants to know. Much is known already and answered at once, so it is asked when the page can hear.
    Action? question;
    bool listens;

    /// <summary>The page stands behind a tab of another window.</summary>
    protected bool IsTab => proxy != null;

    public sealed override void SetupTool()
    {
        base.SetupTool();
        listens = true;
        if (proxy != null)
            AddFormProxy(proxy);
        fill?.Invoke();
        question?.Invoke();
        question = null;
    }

    public override void RemoveAllForms()
    {
        if (!IsTab)
            base.RemoveAllForms();
    }

    /// <summary>The window of a tab is nobody's to make anew but its owner's.</summary>
    public sealed override bool CheckFormsInTool(JsonMap? allowedForms) => IsTab;

    /// <summary>What the page shows.</summary>
    protected void HasPage<T>(Action<T, UIFormUniversal> setup) where T : UIBase
    {
        if (!IsTab)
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

    /// <summary>Asks the server for what the pane shows. The answer comes by the events that the page listens to.</summary>
    protected void Fetch(UIPane pane, Action ask)
    {
        Subscribe(pane.TryAgainEvent, () => Fetch(pane, ask));
        pane.AwaitAnswer();
        if (listens)
            ask();
        else
            question = ask;
    }
}
