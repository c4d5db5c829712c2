using System.Diagnostics;

namespace Vantorel.Tests;

/// <summary>The game on one machine, without a window: rules, connection and queue, with a real server behind them. It lives in real time.</summary>
sealed class Machine
{
    static readonly Config Content = ContentParts.Read().ToConfig();

    readonly SavedActions savedActions;

    /// <param name="cipher">The server's.</param>
    /// <param name="folder">Keeps commands over the end of the program.</param>
    public Machine(ILinkRoute route, ProtocolCipher cipher, string folder)
    {
        Player = new Player(route, cipher, Content);
        // The disk is so busy that nothing in the background is ever through.
        savedActions = new SavedActions(folder, cipher, static () => { }) { InBackground = static _ => { } };
        Player.Requests = Requests = new SyncQueue(Player.Rules, () => new HttpViaSmartfoxTransport(Connection, cipher), Player, savedActions, () => Player.Now)
        {
            ServerResponse = TakeAnswer,
            SystemInfo = static () => null,
            SystemTime = () => Player.Now,
        };
    }

    public Player Player { get; }
    public SyncQueue Requests { get; }
    public SmartFoxManager Connection => Player.Connection;

    /// <summary>What the player reads once a world is there.</summary>
    public List<string> Popups { get; } = [];

    /// <summary>Logs in and fetches the world, with what an earlier run has left. The game does the same when it starts anew.</summary>
    public void Start()
    {
        var before = Player.Rules.Model.world;
        Player.Rules.Model.Session.SessionId = SessionFacts.NEW_SESSION_ID;
        Connection.Begin();
        Until(() => Connection.SfStateMachingInOkState);
        Requests.StopAll(clearQueue: false, drop_flushed_actions: false);
        var request = Requests.LoadSavedActions() ?? new();
        request.need_world = 1;
        Requests.SendAction(request, ActionType.server);
        Until(() => Player.Rules.Model.world != before);
    }

    public void Do(ActionBase action)
    {
        Assert.True(action.ExecuteAction(showMessage: false), action.Result);
        Player.Rules.Processor.ProcessRequests(true);
    }

    public void Until(Func<bool> reached)
    {
        // A whole battle takes long on a busy machine.
        const int Patience = 300;
        var (start, begin) = (Stopwatch.StartNew(), Player.Now);
        while (!reached())
        {
            Assert.True(start.Elapsed.TotalSeconds < Patience, "The server does not answer");
            Player.Now = begin + start.Elapsed.TotalSeconds;
            Connection.Step();
            Requests.Step();
            Thread.Sleep(1);
        }
    }

    Job? TakeAnswer(SyncData? answer, QueueStatus status)
    {
        Assert.Equal(QueueStatus.Completed, status);
        Player.Rules.User.userName = answer!.system!.name;
        Popups.AddRange(answer.system.popups?.Select(static popup => popup.description ?? popup.popup_type!) ?? []);
        if (answer.world == null)
            return null;
        Player.Rules.Model.world = Player.Rules.Model.our_world = answer.world;
        Player.Rules.Model.Session.SessionId = answer.system.session_id;
        Player.Rules.Processor.ResetCommandCounter();
        return null;
    }
}
