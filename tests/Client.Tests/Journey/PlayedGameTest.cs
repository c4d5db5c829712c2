using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>
/// A test that plays the whole game as a person does: with a mouse, keys and what is on the screen. Server and battles live by the game's clock, so
/// that hours pass in a moment, and a busy machine only takes longer. It fails by any error in the log.
/// </summary>
public abstract class PlayedGameTest : StartedGameTest
{
    protected const double Frame = 1 / 30.0;

    /// <summary>While the server thinks no more time passes than really does: nobody's patience ends because a test is in a hurry.</summary>
    const double WaitingFrame = 1 / 500.0;

    const int Patience = 120; // real seconds

    /// <summary>The connection asks every second whether the server is there. A game that ran on would soon think that it is gone.</summary>
    const int LatePong = 1500; // milliseconds

    readonly LoggedErrors errors;
    double earlier;
    double? meanwhile;

    protected PlayedGameTest() => errors = new();

    double Now => meanwhile ?? earlier + Clock.RealNow;

    protected override ServerSettings Settle(ServerSettings usual) =>
        usual with { Clock = () => MondayMorning.ToUnixTimeMilliseconds() + (long)(Now * 1000), BattleClock = () => Now };

    public override void Dispose()
    {
        base.Dispose();
        GC.SuppressFinalize(this);
        AssertNoErrors();
    }

    /// <summary>What errors may say that are to be expected. Other programs may fill the machine's memory.</summary>
    protected virtual IReadOnlyList<string> ExpectedErrors => ["Low memory warning"];

    protected void AssertNoErrors()
    {
        foreach (var words in ExpectedErrors)
            errors.Forgive(words);
        errors.AssertNone();
    }

    /// <summary>Closes the game, and starts it again later.</summary>
    /// <param name="byPowerCut">It had no time for a goodbye.</param>
    protected void ComeBackAfter(TimeSpan pause, string? serverUrl = null, bool byPowerCut = false)
    {
        if (byPowerCut)
            CutPower();
        else
            Network.End();
        // A server that runs by itself lives on, and its clock never jumps back.
        var now = meanwhile = Now + pause.TotalSeconds;
        MainLoop.Reset();
        (earlier, meanwhile) = (now.Value, null);
        StartGame(serverUrl);
    }

    /// <summary>Waits for something to be so, and says what was on the screen if it never is.</summary>
    protected static void Watch(string what, Func<bool> isSo, double frame = Frame)
    {
        for (var begin = Stopwatch.GetTimestamp(); !isSo(); PassFrame(frame))
            if (Stopwatch.GetElapsedTime(begin).TotalSeconds > Patience)
                Assert.Fail($"Waited in vain: {what}. On the screen: {OnScreen()}");
    }

    /// <summary>Waits as well, and does something again after each pause: a screen that still moves lets a press pass.</summary>
    protected static void Insist(string what, Func<bool> isSo, Action act, double pause = 0.7)
    {
        var next = Clock.RealNow + pause;
        Watch(what, () =>
        {
            if (isSo())
                return true;
            if (Clock.RealNow > next)
            {
                act();
                next = Clock.RealNow + pause;
            }
            return false;
        });
    }

    /// <summary>Presses something as soon as it can be pressed: what bears that name in its template, or that caption.</summary>
    protected static void Press(string what) => Press(what, all => all.Where(one => one.Name == what || one.Get<WzText>()?.text == what));

    /// <summary>Presses something in the first widget of that class that has it.</summary>
    protected static void Press<T>(Func<T, Component?> part) where T : Component =>
        Press(typeof(T).Name, all => all.Select(one => one.Get<T>() is { } widget ? part(widget)?.Object : null).OfType<SceneObject>());

    static void Press(string what, Func<IEnumerable<SceneObject>, IEnumerable<SceneObject>> choose)
    {
        var (place, last) = (Vector2.Zero, (SceneObject?)null);
        Watch($"\"{what}\" can be pressed", () =>
        {
            var (before, was) = (last, place);
            // Rows that wait for the next list stand on no canvas.
            var there = choose(Visitor.Active()).Where(static one => one.Get<UIRect>() != null && one.GetAbove<Canvas>() != null).ToList();
            last = there.Find(Visitor.TakesPointer);
            place = last == null ? default : PlaceOf(last);
            if (last == null && there.Count > 0)
                ScrollTo(PlaceOf(there[0]));
            return last != null && last == before && Vector2.Distance(place, was) < 0.5f;
        });
        Click(place);
    }

    /// <summary>Turns the wheel if the place lies above or below what is seen of a list.</summary>
    static void ScrollTo(Vector2 place)
    {
        var middle = new Vector2(Window.Width, Window.Height) / 2;
        if (Math.Abs(place.Y - middle.Y) > middle.Y * 0.7f)
            Feed(InputEvent.Scroll(middle, new(0, Math.Sign(place.Y - middle.Y))));
    }

    protected static void Write(string text)
    {
        Watch("a field to write in", static () => InputProxy.AnyInputIsActive);
        Feed(InputEvent.Type(text));
    }

    /// <summary>Goes back until nothing lies in front of the Bridge.</summary>
    protected static void GoToBridge() => Insist("the Bridge", static () => Visitor.IsOnBridge, static () => Strike(Key.Escape));

    protected static void Strike(Key key) => Feed(InputEvent.Press(key), InputEvent.Release(key));

    protected static void JoinSquad(string name)
    {
        Press("SquadButton");
        Press<UISquadItemWidget>(row => row.SquadName.text == name ? row : null);
        Press("JoinButton");
        Watch("the squad's chat", static () => Rules.Model.Squad.IsInSquad && SquadChatHelper.SquadChatIsAvailable);
        GoToBridge();
    }

    static void PassFrame(double length = Frame)
    {
        Thread.Sleep(1);
        Frames(1, ServerIsAsked || Network.Requests.actionQueueCount > 0 ? WaitingFrame : length);
    }

    /// <summary>It has something to answer, and its thread needs real time for that.</summary>
    protected static bool ServerIsAsked => Network.Requests.HasWaitingRoutes || Network.Connection.Pinger.TimeSinceLastPongMilliseconds > LatePong
        || Network.Connection.States.State is SfState.Connecting or SfState.Connected or SfState.Logining;
}
