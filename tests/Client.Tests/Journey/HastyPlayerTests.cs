using System.Numerics;
using System.Runtime.CompilerServices;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>
/// Somebody who presses whatever is there, hardly ever waits, and has a bad line. The variable VANTOREL_HASTY asks for another evening of theirs, and for its
/// whole log: "SEED STEPS". The seed also says where they play, and whether their window keeps its size.
/// </summary>
public sealed class HastyPlayerTests : PlayedGameTest
{
    const string UsualEvening = "7 300";
    const int StepsBetweenWaysHome = 60, ToldLines = 100;
    const double WaitingFrame = 0.02;

    static readonly string[] Worlds = ["practised", "practised", "new", "practised", "stranger", "practised"];
    /// <summary>Every evening has its own: whenever the player has been on the Bridge, he goes there.</summary>
    static readonly string[] Doors =
        ["SquadButton", "BattleButton", "HangarButton", "AcademyButton", "SquadButton", "BattleLogButton", "SettingsButton"];

    static readonly string[] Texts = ["Odile", "ёжик в тумане", "a", "", " ", "<b>%s{0}</b>", "\"'\\;--", "🦊🦊", "0", "-1", "99999999999", new('W', 200)];

    static readonly Key[] Keys =
        [Key.Escape, Key.Escape, Key.Escape, Key.Enter, Key.Tab, Key.Space, Key.Left, Key.Right, Key.Up, Key.Down, Key.Backspace, Key.F11];

    static readonly (int Width, int Height)[] Sizes = [(640, 960), (360, 640), (1600, 900), (1920, 1080), (800, 600), (500, 1500)];

    static readonly TimeSpan[] Pauses = [TimeSpan.Zero, TimeSpan.FromMinutes(7), TimeSpan.FromMinutes(50), TimeSpan.FromHours(9), TimeSpan.FromDays(4)];

    static readonly ConditionalWeakTable<SceneObject, string> Names = [];

    readonly List<(int Weight, Action Do)> habits;
    readonly Dictionary<string, int> pressed = [];
    readonly SortedDictionary<string, int> seen = [];
    readonly Pupil pupil = new();
    Random chance = new(0);
    int seed;
    LocalServer? server;
    ShakyLine? line;
    double mended = double.MaxValue;
    bool wasRefused;
    int step;

    public HastyPlayerTests() => habits =
    [
        (60, () => Press(Choose())),
        (4, PressThrice),
        (4, PressTwoThings),
        (5, () => Tap(Anywhere())),
        (6, DragSomething),
        (5, Scroll),
        (6, Type),
        (8, StrikeSomething),
        (5, LetTimePass),
        (1, End),
        (2, Resize),
        (2, Minimise),
        (2, CutLine),
    ];

    /// <summary>On the server inside the game, to which no line leads.</summary>
    bool IsAlone => seed % 5 < 2;

    bool KeepsSize => seed % 11 < 5;

    static string? Screen => App.get.GetCurrentMapView()?.ActiveTool?.GetLatestChildOrOurself().GetType().Name;

    [Fact]
    public void Whoever_presses_whatever_is_there_breaks_nothing()
    {
        var asked = Environment.GetEnvironmentVariable("VANTOREL_HASTY");
        if (asked != null)
            wzLog.addConsoleLoggers(wzLogLevels.INFO);
        var evening = (asked ?? UsualEvening).Split(' ').Select(int.Parse).ToArray();
        (seed, var steps) = (evening[0], evening[1]);
        chance = new(seed);
        var door = Doors[seed % Doors.Length];
        try
        {
            if (IsAlone)
                StartGame();
            else
                server = StartGameOn(place => Settle(new(place)), address => (line = new(address)).Address);
            Listen();
            if (LibModel.Instance.TutorialCompleted() && chance.Next(4) > 0)
                ChooseName();
            if (Rules.User.userName != null && chance.Next(3) is > 0 and var squad)
            {
                if (squad == 1)
                    JoinSquad("Early Kettles (bots)");
                else
                    FoundSquad();
            }
            for (step = 1; step <= steps; step++)
            {
                if (step % StepsBetweenWaysHome == 0)
                {
                    GoHome();
                    Press(Pressables().FirstOrDefault(one => one.Name == door && Visitor.TakesPointer(one)));
                }
                else
                    Act();
                Look();
            }
            GoHome();
            Quit();
        }
        catch (Exception e)
        {
            // The way home tries the same again and again.
            var log = wzLog.Holder.Logs().ToString().TrimEnd().Split('\n').Where(static line => !line.Contains("close_button"));
            throw new InvalidOperationException($"""
                Seed {seed}, step {step}: {e.Message}
                On the screen: {OnScreen()}
                Before that:
                {string.Join('\n', log.TakeLast(ToldLines))}
                """, e);
        }
        finally
        {
            Console.WriteLine($"Seed {seed}, {step} steps. Seen: {string.Join(", ", seen.Select(one => $"{one.Key} {one.Value}"))}");
        }
    }

    /// <summary>A lost line is an error to the game's log, and so is a card that can't be paid any more when its command arrives.</summary>
    protected override IReadOnlyList<string> ExpectedErrors =>
    [
        .. base.ExpectedErrors, "The connection was lost during request", "sf_disconnected", "sf_is_not_connected", "[SmartFoxWatchDog]",
        "SF not in valid state", "Manifest is null", "Connection unsuccesfull during handshake", "UseCard failed!",
    ];

    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = Worlds[seed % Worlds.Length] };

    public override void Dispose()
    {
        Network.End();
        server?.Dispose();
        base.Dispose();
        line?.Dispose();
    }

    protected override void AwaitFirstScreen() =>
        Watch("the first screen", static () => App.get.GetCurrentMapView() is { Initialized: true });

    void Act()
    {
        // Whoever is often on a screen gets bored there.
        if (Screen is { } here && seen.GetValueOrDefault(here) > 2 * seen.Values.DefaultIfEmpty().Average() && chance.Next(3) == 0)
            Strike(Key.Escape);
        var chosen = chance.Next(habits.Sum(habit => habit.Weight));
        foreach (var (weight, act) in habits)
            if ((chosen -= weight) < 0)
            {
                act();
                break;
            }
        if (App.get.isQuit)
            ComeBack();
        var hurry = chance.Next(4);
        for (var frames = hurry == 0 ? 0 : chance.Next(4 * hurry * hurry); frames > 0; frames--)
            Pass();
    }

    /// <summary>What the player does stands in the log between what the game says.</summary>
    void Note(string deed, Action act)
    {
        wzLog.Info(this, $"Step {step} at {Clock.RealNow:0.0}: {deed}");
        act();
    }

    /// <summary>Nobody answers on a line that is gone, however long the game waits.</summary>
    void Pass(double length = Frame)
    {
        var waits = mended == double.MaxValue && ServerIsAsked;
        if (waits)
            Thread.Sleep(1);
        Frames(1, waits ? WaitingFrame : length);
    }

    /// <summary>What went wrong so far, and where the player is.</summary>
    void Look()
    {
        Mend(at: mended);
        AssertNoErrors();
        for (var tool = App.get.GetCurrentMapView()?.ActiveTool; tool != null; tool = tool.ChildTool)
            seen[tool.GetType().Name] = seen.GetValueOrDefault(tool.GetType().Name) + 1;
    }

    // What is there

    static IEnumerable<SceneObject> Pressables() => Visitor.Active().Where(static one => one.Get<UIRect>() != null
        && one.Components.Any(static part => part is IPointerClick or IPointerDown or IDrag && part.Works) && one.GetAbove<Canvas>()?.EventCamera != null);

    static string NameOf(SceneObject one) => Names.GetValue(one, static one =>
    {
        // The bar and messages are the same on every screen.
        var screen = one.Path.StartsWith("TopCanvas", StringComparison.Ordinal) ? "" : Screen;
        var caption = one.GetBelow<WzText>()?.text is { Length: < 20 } text && !text.Any(char.IsDigit) ? text : "";
        return $"{screen}: {one.Path} {caption}";
    });

    /// <summary>What was pressed less often is more tempting.</summary>
    SceneObject? Choose()
    {
        var all = Pressables().ToDictionary(static one => one, one => 1 / Math.Pow(1 + pressed.GetValueOrDefault(NameOf(one)), 1.5));
        while (all.Count > 0)
        {
            var place = chance.NextDouble() * all.Values.Sum();
            var chosen = all.First(one => (place -= one.Value) < 0 || one.Equals(all.Last())).Key;
            all.Remove(chosen);
            if (!Visitor.TakesPointer(chosen))
                continue;
            pressed[NameOf(chosen)] = pressed.GetValueOrDefault(NameOf(chosen)) + 1;
            return chosen;
        }
        return null;
    }

    Vector2 Anywhere() => new(chance.Next(Window.Width), chance.Next(Window.Height));

    // What can be done with the hands

    void Press(SceneObject? one)
    {
        if (one != null)
            Note($"presses {NameOf(one)}", () => Tap(PlaceOf(one)));
    }

    void Tap(Vector2 at)
    {
        Input.Feed(InputEvent.Press(at));
        Input.Feed(InputEvent.Release(at));
        Frames(1, Frame);
    }

    /// <summary>Three fingers in one frame.</summary>
    void PressThrice()
    {
        if (Choose() is { } one)
            Note($"presses thrice {NameOf(one)}", () => Touch(PlaceOf(one), PlaceOf(one), PlaceOf(one)));
    }

    void PressTwoThings()
    {
        if (Choose() is { } one && Choose() is { } other)
            Note($"presses at once {NameOf(one)} and {NameOf(other)}", () => Touch(PlaceOf(one), PlaceOf(other)));
    }

    void Touch(params Vector2[] places)
    {
        for (var i = 0; i < places.Length; i++)
            Input.Feed(InputEvent.TouchBegan(i, places[i]));
        Frames(1, Frame);
        for (var i = 0; i < places.Length; i++)
            Input.Feed(InputEvent.TouchEnded(i, places[i]));
        Frames(1, Frame);
    }

    void DragSomething()
    {
        var (from, to) = (Choose() is { } one ? PlaceOf(one) : Anywhere(), Anywhere());
        Note($"drags from {from} to {to}", () => Drag(from, to));
        if (chance.Next(4) > 0)
            Feed(InputEvent.Release(to));
    }

    void Scroll() => Note("scrolls", () => Feed(InputEvent.Scroll(Anywhere(), new(0, chance.Next(-5, 6)))));

    void Type()
    {
        var text = Texts[chance.Next(Texts.Length)];
        Note($"types {text}", () => Feed(InputEvent.Type(text)));
        if (chance.Next(2) == 0)
            Strike(Key.Enter);
    }

    void StrikeSomething()
    {
        var key = Keys[chance.Next(Keys.Length)];
        Note($"strikes {key}", () => Strike(key));
    }

    void LetTimePass()
    {
        var seconds = chance.Next(1, 20);
        Note($"does nothing for {seconds} s", () =>
        {
            for (var till = Clock.RealNow + seconds; Clock.RealNow < till;)
                Pass(0.1);
        });
    }

    // What can be done with the window and the line

    void Resize()
    {
        if (KeepsSize)
            return;
        var (width, height) = Sizes[chance.Next(Sizes.Length)];
        Note($"resizes to {width}x{height}", () => Window.Resize(width, height));
    }

    void Minimise() => Note("minimises", () =>
    {
        Window.Pause(true);
        for (var frames = chance.Next(60); frames > 0; frames--)
            Pass(0.1);
        Window.Pause(false);
    });

    void CutLine()
    {
        if (line == null)
            return;
        var (how, seconds) = (chance.Next(3), chance.Next(1, 15));
        Note($"loses the line, {(how == 0 ? "for a moment" : how == 1 ? $"for {seconds} s" : $"silently for {seconds} s")}", () =>
        {
            line.IsSilent = how == 2;
            line.LeadsNowhere = how == 1;
            if (how < 2)
                line.Cut();
        });
        if (how > 0)
            mended = Clock.RealNow + seconds;
    }

    // Ways

    /// <summary>From wherever the player is, by Escape and by the buttons that close.</summary>
    void GoHome() => Note("goes home", () =>
    {
        // Nobody leaves a battle before its end.
        const double Longest = 400, Pause = 0.7;
        Mend(at: 0);
        var (next, till, tries) = (Clock.RealNow, Clock.RealNow + Longest, 0);
        for (; !Visitor.IsOnBridge; Pass(InBattle ? 1 / 15.0 : Frame))
        {
            if (App.get.isQuit)
            {
                ComeBack();
                (next, till) = (Clock.RealNow, Clock.RealNow + Longest);
            }
            if (Clock.RealNow > till)
                Assert.Fail($"There is no way to the Bridge from here: {string.Join(", ", Pressables().Where(Visitor.TakesPointer).Select(NameOf))}");
            // Nothing else leads out of Marigold's evening.
            if (!LibModel.Instance.TutorialCompleted())
                pupil.Act();
            else if (Clock.RealNow < next)
                continue;
            next = Clock.RealNow + Pause;
            // A battle that asks again and again whether he leaves never ends.
            if (InBattle && Scene.First<UIFormMessageBox>() == null && chance.Next(10) > 0)
                continue;
            Strike(Key.Escape);
            // Some questions want an answer.
            if (++tries % 4 == 0)
                Press(Pressables().FirstOrDefault(static one => one.Parent?.Name is "answers" or "popup-answer" && Visitor.TakesPointer(one)));
        }
        // Whoever has stopped the game or held something has gone.
        Assert.Equal((1, false, false, false), (Clock.Scale, BarHold.IsAny, LoadingHold.IsAny, InterfaceHold.IsAny));
        Assert.Equal((false, false, false, false), (CameraHold.IsAny, TouchHold.IsAny, FlightHold.IsAny, CardsHold.IsAny));
    });

    static bool InBattle => App.get.VorrakMapView is { ReplayMode: false, BattleFinished: false };

    void Mend(double at)
    {
        if (line == null || Clock.RealNow < at)
            return;
        (line.IsSilent, line.LeadsNowhere) = (false, false);
        mended = double.MaxValue;
    }

    static void FoundSquad()
    {
        if (!new SquadCreateAction(Rules, "Hasty Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open).ExecuteAction(showMessage: true))
            return;
        MapView.SendActions(true);
        Watch("a squad of one's own", static () => Rules.Model.Squad.IsInSquad);
    }

    /// <summary>Ends the game as the window's cross does.</summary>
    void Quit() => Note("quits", () =>
    {
        Mend(at: 0);
        App.get.QuitNow();
        Watch("the end of the game", static () => Window.MayQuit!());
    });

    void End()
    {
        if (chance.Next(2) == 0)
            App.get.QuitNow();
        else
            Note("loses all power", () => ComeBack(byPowerCut: true));
    }

    void ComeBack(bool byPowerCut = false)
    {
        var left = Rules.Model.our_world;
        if (byPowerCut)
            Mend(at: 0);
        else
            Quit();
        ComeBackAfter(Pauses[chance.Next(Pauses.Length)], line == null ? null : $"sf://{line.Address}", byPowerCut);
        Listen(left);
    }

    /// <summary>Whenever the server's world comes, it is the one that the player has seen.</summary>
    /// <param name="left">What he has seen before he came back.</param>
    void Listen(JsonMap? left = null) => Network.Requests.OnServerResponseReceived.Subscribe(answer =>
    {
        if (answer.world == null || Network.Requests.actionQueueCount > 0 || (Rules.Model.our_world ?? left) is not { } ours)
            return;
        // Whoever still asks a squad that he has just left, or sends a card too late, is refused and gets his world back as it was.
        var before = wasRefused;
        wasRefused = answer.system?.errors?.Any(static error => error.code is "squad_not_in_squad_msg" or "card_stayed") == true;
        if (before || wasRefused)
            return;
        // A battle that the player has left is settled there alone.
        if (ours.Map("user")!.Map("stats")!.Get("last_activity", 0) != answer.world.Map("user")!.Map("stats")!.Get("last_activity", 0))
            return;
        var (here, there) = (HeadlessPlayer.HoldingsIn(ours), HeadlessPlayer.HoldingsIn(answer.world));
        if (!here.SequenceEqual(there))
            wzLog.Error(this, $"The worlds differ.\nhere:  {string.Join(", ", here.Except(there))}\nthere: {string.Join(", ", there.Except(here))}");
    });
}
