using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures the way into the game as a player feels it, from the start of the program to the first cards.</summary>
static class StartMeasure
{
    public const string Option = "measure";

    /// <summary>How far it goes. Whoever has left a battle comes back into it, so only the last start may lead there.</summary>
    public const string ToLobby = "lobby", ToBattle = "battle";

    /// <summary>Seconds for which whoever begins looks at the Bridge, before he presses anything.</summary>
    public const float FirstLook = 3;

    const string Drawn = "first frame", InLobby = "lobby ready", Dealt = "battle ready";

    /// <summary>The first start on a machine, then one that finds what the first has left.</summary>
    static readonly Lazy<Func<string, double>[]> Told = new(() => OwnProcess.Run($"{Option} {ToLobby}", $"{Option} {ToBattle}"));

    public static double FirstFrame() => Told.Value[1](Drawn);

    /// <summary>When everything has been there before.</summary>
    public static double LobbyReady() => Told.Value[1](InLobby);

    public static double FirstLobbyReady() => Told.Value[0](InLobby);

    /// <summary>The same in the game that players get.</summary>
    public static double PublishedLobbyReady() => PublishedGame.Measure(static folder => OwnProcess.RunIn(folder, $"{Option} {ToLobby}", $"{Option} {ToLobby}")[1](InLobby));

    /// <summary>From the press on the button, with a server that has an opponent at once.</summary>
    public static double BattleReady() => Told.Value[1](Dealt);

    /// <summary>Inside the program that is measured: tells all times.</summary>
    /// <param name="end">One of the two.</param>
    public static IEnumerator<Wait?> Tell(string end)
    {
        yield return Wait.EndOfFrame;
        Say(Drawn, SinceStart());
        yield return Wait.For(ReachLobby());
        Say(InLobby, SinceStart());
        if (end == ToLobby)
            yield break;
        yield return Wait.For(ChooseName());
        var press = Stopwatch.GetTimestamp();
        Scene.First<UIFormCentralMonitors>()!.BattleButton.OnPointerClick(null);
        yield return Wait.While(() => !StandInPlayer.HasCards);
        yield return Wait.EndOfFrame;
        Say(Dealt, Stopwatch.GetElapsedTime(press).TotalMilliseconds);
    }

    /// <summary>Waits for a lobby that takes clicks.</summary>
    public static IEnumerator<Wait?> ReachLobby()
    {
        yield return Wait.While(() => App.get.VorrakBuilderMapView is not { Initialized: true } || Scene.First<UIFormCentralMonitors>()?.IsIdleState() != true);
        yield return Wait.EndOfFrame;
    }

    /// <summary>The first battle would ask for one.</summary>
    public static IEnumerator<Wait?> ChooseName()
    {
        const string Name = "Odile";
        var user = RulesContext.Client.User;
        if (!string.IsNullOrEmpty(user.userName))
            yield break;
        var isAnswered = false;
        Network.Requests.requestRoute("/choose_name", Json.Write(new JsonMap { ["name"] = Name }), (_, _) => isAnswered = true);
        yield return Wait.While(() => !isAnswered);
        user.userName = Name;
    }

    static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds;

    static void Say(string what, double milliseconds) => OwnProcess.Tell(what, Math.Round(milliseconds));
}
