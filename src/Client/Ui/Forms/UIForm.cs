using Vantorel.Engine;

namespace Vantorel;

/// <summary>The base of every screen, dialog and panel: how it appears and how it goes.</summary>
public abstract class UIForm : Component
{
    public const string ANIMATOR_IDLE_STATE_NAME = "Idle";
    public const string ANIMATOR_HIDE_STATE_NAME = "Hide";
    public const string SHOW_TRIGGER_NAME = "Show";
    public const string HIDE_TRIGGER_NAME = "Hide";

    public virtual void FormOpened() { }
    public virtual void FormClosed() { }
    public virtual void AfterFormOpened() { }
    public virtual void AfterFormClosed() { }
}
