using Vantorel.Engine;
using Priority = Vantorel.ShareHelper.EGameParamsSyncronizerReasonPriority;

namespace Vantorel;

/// <summary>Keeps the most important link that has come until the player is on the Bridge with nothing going on, and follows it then, once.</summary>
sealed class IncomingLinks : ClassSingleton<IncomingLinks>
{
    /// <summary>Seconds that a link gets for what it begins, such as a replay. The next one would ask its question right before that.</summary>
    const float Settling = 3;

    (Priority Priority, Dictionary<string, string>? Data) held;
    bool worldIsThere, isHandled;
    Job? following;
    double free;

    /// <summary>No link interrupts a battle, the first evening, a loading screen or a question.</summary>
    public static bool LobbyIsFree =>
        App.isInstantinated && App.get is { IsSyncInProgress: false, IsPreloaderShown: false, IsOnBridge: true } app
        && app.VorrakBuilderMapView.OrNull() is { Initialized: true, ActiveTool: { } bridge }
        && bridge.GetLatestChildOrOurself() is not (MessageBoxTool or LoginInputTool) && LibModel.Instance.TutorialCompleted();

    /// <summary>The next link counts again. One that still waits is not forgotten: raising the window is how most links arrive.</summary>
    public void Restart()
    {
        if (isHandled)
            held = default;
        isHandled = false;
    }

    public void WorldHasCome()
    {
        worldIsThere = true;
        Hold(null, Priority.None);
    }

    public void Hold(Dictionary<string, string>? data, Priority priority)
    {
        if (isHandled)
            return;
        // Of two that are alike the later one counts.
        if (priority >= held.Priority)
            held = (priority, data);
        if (!worldIsThere || held.Data == null || JobHelper.is_running(following))
            return;
        if (App.get.BattleKind != null)
            App.get.ShowMessage(GlobalConstants.ShareStrings.LinkWaits);
        following = Job.make(Follow());
    }

    // While one is looked up, another may come.
    IEnumerator<Wait?> Follow()
    {
        while (!isHandled && held.Data != null)
        {
            yield return Wait.While(() => Clock.RealNow < free || !LobbyIsFree);
            var data = held.Data;
            if (data.ContainsKey("af_id"))
            {
                isHandled = true;
                LinkFollower.GameAfParamsHandler(data);
            }
            else if (data.TryGetValue("link", out var link))
            {
                isHandled = true;
                yield return Wait.For(LinkFollower.FetchLinkAndHandle(link));
            }
            else
            {
                // Something that leads somewhere may still take its place.
                wzLog.Warn(this, "No af id in shareData and no link. Doing nothing");
                yield break;
            }
            free = Clock.RealNow + Settling;
        }
    }
}
