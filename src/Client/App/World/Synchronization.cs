using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fetches the player's whole world, at the start and whenever the game starts anew, and leads to where the player left off.</summary>
sealed class Synchronization(App app, Answers answers)
{
    /// <summary>A server that has failed is not asked again at once, and after so many times the player decides.</summary>
    const int MostFailures = 3;

    readonly Arrival arrival = new(app);
    Job? request;
    int failures;

    /// <summary>The first request for the world has been sent.</summary>
    public bool FirstSent { get; private set; }

    /// <summary>Its answer has not come yet.</summary>
    public bool FirstIsInProcess { get; private set; }

    /// <summary>Everything that an answer needs is there.</summary>
    public bool IsGameReady { get; set; }

    static SyncQueue Queue => Network.Requests;
    static RulesContext Rules => RulesContext.Client;

    public IEnumerator<Wait?> FirstSteps()
    {
        wzLog.Info(app, "First sync has started");
        yield return Wait.For(Network.Connection.WaitForValidSate());
        Rules.Model.Session.ResetSessionIdToNewSession(sendLogin: true, needResetAttacks: true);
        FirstSent = FirstIsInProcess = true;
        Begin(dropSavedActions: false);
    }

    /// <summary>Another player, or another server: what the loading screen shows is a first start again.</summary>
    public void CountAsFirst() => FirstIsInProcess = true;

    public void Begin(bool dropSavedActions)
    {
        app.StopAll();
        SquadDataLoaderHelper.get.Reset();
        if (SocialConnectionHelper.isInstantinated)
            SocialConnectionHelper.get.Reset();
        app.IsSyncInProgress = true;
        if (!app.IsPreloaderShown)
            app.ShowFormPreloader();
        app.SetPreloaderState(PreloaderState.WaitingForServerData);
        Queue.StopAll(clearQueue: dropSavedActions, drop_flushed_actions: dropSavedActions);
        Queue.ServerResponse = (answer, status) => Job.make(Take(answer, status));
        Send(NeedWorld(loadActionsFromFile: true));
    }

    /// <summary>Asks for the world while the game runs. Whoever hears the queue's answers goes on doing so.</summary>
    public void Ask(bool loadActionsFromDisc, bool tellAboutSavedCommands)
    {
        wzLog.Info(app, $"Requesting need world. Load actions from disc?: {loadActionsFromDisc}");
        app.StopAll();
        Queue.StopAll(clearQueue: false, drop_flushed_actions: false);
        JobHelper.kill_job(request);
        request = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            var wanted = NeedWorld(loadActionsFromDisc);
            if (tellAboutSavedCommands && Queue.actionQueueCount > 0)
                wanted.saved_commands = true;
            Send(wanted);
        }
    }

    /// <summary>A request for the world, with what an earlier run could not bring to the server if that is asked for.</summary>
    public static SyncData.SystemRequest NeedWorld(bool loadActionsFromFile)
    {
        var wanted = loadActionsFromFile && Queue.LoadSavedActions() is { actions.Count: > 0 } saved ? saved : null;
        wanted?.saved_commands = true;
        wanted ??= new();
        (wanted.need_world, wanted.user_id, wanted.name) = (1, Rules.User.uniqueIdentifier, Rules.User.userName);
        return wanted;
    }

    /// <summary>Gives up loading configuration and texts, and the film for new players if it runs.</summary>
    public void Stop() => arrival.Stop();

    static void Send(SyncData.SystemRequest wanted)
    {
        wanted.immediate_request = true;
        Queue.SendAction(wanted, ActionType.server);
    }

    /// <summary>Takes the answer to <see cref="Begin"/>.</summary>
    IEnumerator<Wait?> Take(SyncData? answer, QueueStatus status)
    {
        wzLog.Info(app, "In OnAuthResult");
        app.DestroyMainPopupTool();
        FirstIsInProcess = false;
        yield return Wait.While(() => !IsGameReady);
        if (status != QueueStatus.Completed || answer?.system == null)
        {
            // A job of its own: stopping the queue ends the one that takes its answer.
            JobHelper.kill_job(request);
            request = Job.make(TryAgain());
            yield break;
        }
        failures = 0;
        answers.Last = answer;
        answers.TellAboutLostActions(answer);
        yield return Wait.For(arrival.Steps(answer));
        answers.ShowPopups(answer);
        Answers.ConsumePurchases(answer);
    }

    IEnumerator<Wait?> TryAgain()
    {
        Queue.StopAll(clearQueue: true, drop_flushed_actions: false);
        if (++failures > MostFailures)
        {
            failures = 0;
            Queue.ShowConnectionProblemsForm(maintenance: false);
            yield break;
        }
        yield return Wait.Real(SyncQueue.Fibonacci(failures + 1));
        Begin(dropSavedActions: false);
    }
}
