using Vantorel.Engine;

namespace Vantorel;

/// <summary>The base of the two views that a player is ever in, lobby and battle. It owns the tool that drives the scene, and answers the back key.</summary>
public abstract class MapView : Component
{
    public ToolBase? ActiveTool { get; set; }

    /// <summary>Ends a tool together with its jobs, unless the whole program ends.</summary>
    public static void DestroyToolView(ToolBase? tool)
    {
        if (tool == null || !App.isInstantinated || App.get.isQuit)
            return;
        tool.Destroy(stopAllJobs: true);
        tool.ResetView();
    }

    /// <summary>Closes the dialog in front as the player would, by its own button. When there is none, asks whether to leave.</summary>
    public void AndroidBackButtonPressedHandler()
    {
        if (!LibModel.Instance.TutorialCompleted() || ActiveTool?.CheckIgnoreAndroidBackButton() == true)
            return;
        if (!FindAndClickCloseButton(UIFormManager.Instance.GetTopCanvas()) && !FindAndClickCloseButton(UIFormManager.Instance.GetActiveCanvas()))
            App.get.ShowExitWindow();
    }

    /// <summary>Clicks the first marked control that can be seen and used: an open bubble before any form.</summary>
    static bool FindAndClickCloseButton(Canvas canvas)
    {
        if (canvas.Object.GetBelow<ClosePopup>() is { } popup && IsUsable(popup.Object))
        {
            wzLog.Warn("MapView", $"close popup {popup.Object.Path}");
            popup.Click();
            return true;
        }
        var buttons = new List<CloseButton>();
        canvas.Object.GetAllBelow(buttons);
        if (buttons.Find(one => one.Enabled && IsUsable(one.Object)) is not { } button)
            return false;
        wzLog.Warn("MapView", $"close_button {button.Object.Path}");
        button.Click();
        return true;
    }

    static bool IsUsable(SceneObject widget)
    {
        for (SceneObject? one = widget; one != null; one = one.Parent)
            if (one.Get<CanvasGroup>() is { Enabled: true } group)
            {
                if (group.Alpha <= 0 || !group.Interactable)
                    return false;
                if (group.IgnoreParents)
                    return true;
            }
        return true;
    }
}
