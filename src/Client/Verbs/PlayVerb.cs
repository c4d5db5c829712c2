/*
 * Starts the game from the command line and stays until it ends. Run first settles what needs no
 * window, such as registering links or passing one to a running game, then claims the data folder.
 * TakeOptions checks the options and stores them in LaunchOptions; Play adjusts the server
 * settings there for the measures, starts the services and enters the main loop. Mistakes in the
 * options become a VerbException, while a missing display or an unusable folder is shown in an
 * error window and gives exit code 1.
 */
using System.Runtime.InteropServices;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Opens the window and plays.</summary>
public sealed class PlayVerb : Verb
{
    // Most of what the way to the Bridge asks for. The rest lets the collector run behind the loading screen, and not in a battle.
    const int MegabytesToStart = 48;

    const string CannotStart = "Vantorel cannot start";

    public override string Name => "";
    public override string Summary => "opens the window and plays";

    /// <summary>
    /// The measures' names come from their own classes, so this list and the checks in Play cannot
    /// drift apart. The other names are repeated as plain text below and have to be changed in both
    /// places.
    /// </summary>
    public override IReadOnlyList<VerbOption> Options { get; } =
    [
        new("log", null, "shows the log on the terminal"),
        new("server", "ADDRESS", "plays on a server that runs by itself, in place of the built-in one"),
        new("link", "URL", "opens a shared link; a game that already runs takes it over"),
        new("register-links", null, "lets the system open our links with this program, and with the options that stand beside it"),
        new("tester", null, "for testers: a data folder of its own, the debug panel, testers' commands on the built-in server"),
        new("world", "NAME", "testers: begins a new account from that starting world of content/config/rules/players.json"),
        new("shift", "26h", "testers: moves the server's clock forward, for good"),
        new("teach", "ARENA,DECK", "testers: the deck of content/Bot/bot_decks.json with which bots learn, both counted from 0"),
        new("platform", "NAME[:PERSON]", "testers: runs another edition's ways against practice networks"),
        new("fps", "on|off", "shows how well the game keeps up, from now on"),
        new(StartMeasure.Option, $"{StartMeasure.ToLobby}|{StartMeasure.ToBattle}", "tells how long it takes to get there, and ends"),
        new(WholeBattleMeasure.Option, null, "plays one battle by itself, and tells how smooth it was"),
        new(OpeningMeasure.Option, null, "opens every screen by itself, and tells how smoothly each came"),
        new(BridgeMeasure.Option, null, "looks at the Bridge for a minute, and tells how large the program is then"),
        new(EveningsMeasure.Option, "NUMBER", "plays that many battles by itself with every screen between them, and tells how large the program grew"),
    ];

    public override int Run(VerbArguments arguments)
    {
        if (arguments.Words.Count > 0)
            throw new VerbException($"There is nothing to do with \"{arguments.Words[0]}\". See: --help");
        // Ends here, before the folder is claimed, so links can be registered while a game is
        // running.
        if (arguments.Has("register-links"))
            return RegisterLinks(arguments);
        if (arguments.Has("platform"))
            Practise(arguments);
        try
        {
            var folder = arguments.Has("tester") ? ServerSettings.TesterFolder(Device.DataFolder) : Device.DataFolder;
            // Comes before the claim, because the game that would take the link over holds the
            // folder. If none takes it, the start goes on and TakeOptions opens the link in this
            // program.
            if (arguments.Has("link") && LinkMail.HandOver(folder, arguments.Text("link", "")))
                return 0;
            // Before anything in the folder is read or changed.
            using var claim = new FolderClaim(folder, patience: TimeSpan.FromSeconds(3));
            // What is declared with using ends in reverse order, so the claim is given back last.
            // After an exception that happens before the catch blocks below run, and the folder is
            // free while the error window is shown.
            using var mail = new LinkMail(folder);
            Garbage.PutOff(MegabytesToStart);
            using var lastStart = new LastStart(folder);
            TakeOptions(arguments);
            ContentFolder.ShowsArchives = false;
            Resources.ReadAhead();
            if (!arguments.Has("log"))
                OwnConsole.Close();
            Window.Open("Vantorel", 640, 960);
            Play(arguments);
            return 0;
        }
        catch (NoDisplayException e)
        {
            // Whoever has started it by a double click sees no console, and may only lack a driver.
            Window.ShowFatalError(CannotStart, $"There is no display with OpenGL 3.3 to play on ({e.Message}). A newer graphics driver may bring it. "
                + "Without any display, start it under a virtual one (xvfb-run), or use the verbs shot and duel, which need none.");
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            // Without its folder, its key or its content the game cannot say anything in its own way, so the system has to.
            wzLog.Fatal(this, e.Message);
            Window.ShowFatalError(CannotStart, ReasonOf(e));
        }
        // Only the two catch blocks lead here; a game that ended in order has closed its window in
        // Play. A failed claim comes here too, before any window was opened.
        Window.Close();
        return 1;
    }

    static int RegisterLinks(VerbArguments arguments)
    {
        // Only these two options are kept for later starts: "--server X --tester" gives three
        // words in that order, and neither option gives an empty list.
        string[] server = arguments.Has("server") ? ["--server", arguments.Text("server", "")] : [], tester = arguments.Has("tester") ? ["--tester"] : [];
        LinkRegistration.Register([.. server, .. tester]);
        Console.WriteLine($"Links that begin with {GameLink.Scheme}: open in this game from now on.");
        return 0;
    }

    // It says where the player's data lies.
    static void Practise(VerbArguments arguments)
    {
        if (!arguments.Has("tester"))
            throw new VerbException("--platform is for testers: add --tester.");
        try
        {
            LaunchOptions.get.Practise(arguments.Text("platform", ""));
        }
        catch (InvalidDataException e)
        {
            throw new VerbException(e.Message);
        }
    }

    static void Play(VerbArguments arguments)
    {
        // 0 stands for no evenings, so the number also tells below whether this measure was asked
        // for.
        var evenings = arguments.Whole(EveningsMeasure.Option, 0);
        var opensScreens = evenings > 0 || arguments.Has(OpeningMeasure.Option);
        // Without a display the window is smaller than the one that is measured.
        if (opensScreens || arguments.Has(StartMeasure.Option) || arguments.Has(WholeBattleMeasure.Option) || arguments.Has(BridgeMeasure.Option))
        {
            Window.Resize(640, 960);
            // Somebody who has had his first battle, and for whom there is an opponent at once
            LaunchOptions.get.Server = LaunchOptions.get.Server with { OpponentWait = TimeSpan.Zero, StartingWorld = opensScreens ? "practised" : "new" };
        }
        // The server knows nothing of this battle, and would let the harbour folk sail meanwhile.
        if (arguments.Has(WholeBattleMeasure.Option))
            LaunchOptions.get.Server = LaunchOptions.get.Server with { FolkWait = TimeSpan.FromHours(1) };
        // Builds on the settings changed above, so it has to come after them.
        if (evenings > 0)
            LaunchOptions.get.Server = EveningsMeasure.ByOurClock(LaunchOptions.get.Server);
        // The server settings are complete from here on. Each "with" above made a new value, so
        // whoever had read them earlier would still hold the old one.
        Services.Start();
        App.get.Begin();
        if (arguments.Has("fps"))
            DebugTool.OnFpsInfoClicked.Tell(arguments.Text("fps", "") == "on");
        if (arguments.Has(StartMeasure.Option))
            OwnProcess.Measure(StartMeasure.Tell(arguments.Text(StartMeasure.Option, "")));
        if (arguments.Has(WholeBattleMeasure.Option))
            OwnProcess.Measure(WholeBattleMeasure.Tell());
        if (arguments.Has(OpeningMeasure.Option))
            OwnProcess.Measure(OpeningMeasure.Tell());
        if (arguments.Has(BridgeMeasure.Option))
            OwnProcess.Measure(BridgeMeasure.Tell());
        // Both registrations have to be held for as long as the loop runs, since a dropped one no
        // longer catches its signal.
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInOrder);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInOrder);
        if (evenings > 0)
            EveningsMeasure.Sail(evenings);
        // Does not return until the game is over; only then are the tallies finished and the
        // window closed.
        MainLoop.Run();
        TallyFiles.get.Finish();
        Window.Close();
    }

    // The first of all: they decide where everything else is read from.
    static void TakeOptions(VerbArguments arguments)
    {
        if (arguments.Has("log"))
            ClientLog.ShowOnTerminal();
        var shift = TimeSpan.Zero;
        // Without --shift the parser is not called, and the shift stays zero.
        if (arguments.Has("shift") && !ShiftedClock.TryParse(arguments.Text("shift", ""), out shift))
            throw new VerbException($"--shift takes a time such as 90m, 26h or 3d, not \"{arguments.Text("shift", "")}\".");
        var deck = arguments.Text("teach", "");
        // "3,0" passes; "3" and "3,0,1" do not have two parts, and "3,x" has one that is no whole
        // number.
        if (arguments.Has("teach") && !(deck.Split(',') is [var arena, var index] && int.TryParse(arena, out _) && int.TryParse(index, out _)))
            throw new VerbException($"--teach takes a deck such as 3,0, not \"{deck}\".");
        // The last check that stands before the first change to LaunchOptions, so an option
        // refused up to here leaves them untouched.
        if (!arguments.Has("tester") && (arguments.Has("shift") || arguments.Has("world") || arguments.Has("teach")))
            throw new VerbException("--world, --shift and --teach are for testers: add --tester.");
        LaunchOptions.get.TaughtDeck = deck;
        try
        {
            // Null says that no world was named, which is kept apart from an empty name.
            if (arguments.Has("tester"))
                LaunchOptions.get.Test(arguments.Has("world") ? arguments.Text("world", "") : null, shift);
            if (arguments.Has("server"))
                LaunchOptions.get.PlayOn(arguments.Text("server", ""));
            LinkSource.get.Open(arguments.Text("link", ""));
        }
        catch (InvalidDataException e)
        {
            // Without this, Run would catch the InvalidDataException itself and show a mistyped
            // option in the error window, as if the game's data were broken.
            throw new VerbException(e.Message);
        }
    }

    /// <summary>
    /// Gets only what the filter in Run lets through. The arms are tried from the top: an
    /// IOException that does not come from a full disk falls to the last one and speaks for itself.
    /// </summary>
    static string ReasonOf(Exception e) => e switch
    {
        FolderInUseException => "Vantorel is running already. Go on playing there, or end it first.",
        IOException io when FullDisk.IsReasonOf(io) => $"The disk is full. Make some room for {Device.DataFolder}, then start the game again.",
        _ => e.Message,
    };

    /// <summary>Whoever ends the program from outside loses nothing either, and is asked nothing.</summary>
    static void QuitInOrder(PosixSignalContext signal)
    {
        // Keeps the system's own handling from ending the process at once, before the main loop
        // could finish.
        signal.Cancel = true;
        // The signal arrives on another thread than the main loop's, so quitting is posted and not
        // done here.
        Routines.Post(() =>
        {
            wzLog.Warn(nameof(PlayVerb), $"Somebody outside ends the game: {signal.Signal}");
            App.get.QuitNow();
        });
    }
}
