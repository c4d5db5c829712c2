/*
 * Runs two whole clients against one LocalServer in this process and checks what each player sees
 * of the other. The constructor opens the server on a temporary folder, and Start adds a machine
 * that has signed in under its own name. Commands and chat lines then go out through one machine,
 * and Until waits until their effect shows on a machine. The server's state is shared, so whatever
 * Ada founds or says can change what Bob gets.
 */
namespace Vantorel.Tests;

/// <summary>Two programs on one server, whose players share a squad.</summary>
[Collection("engine")]
public sealed class SquadTalkTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel-squad").FullName;
    readonly LocalServer server;
    readonly List<Machine> machines = [];

    public SquadTalkTests() => server = new(new ServerSettings(folder) { StartingWorld = "practised" });

    public void Dispose()
    {
        // The clients go first, then the server they talk to, and last the folder that both were
        // given.
        machines.ForEach(machine => machine.Connection.ForceDisconnectOnQuit());
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_line_stands_once_on_both_sides_and_one_too_many_returns_to_its_writer()
    {
        var (ada, bob) = (Start("Ada"), Start("Bob"));
        ada.Do(new SquadCreateAction(ada.Player.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open));
        ada.Until(ada.Connection.isSquadChatAvailable);
        // The squad's number is the second part of the room's name, split at the underscore:
        // "x_12" would give 12.
        var squad = int.Parse(ada.Connection.CurrentSquadRoomName!.Split('_')[1]);
        bob.Do(new SquadsJoinOpenAction(bob.Player.Rules, squad));
        // Each must see the other in the room before anyone speaks, or a line could go out while
        // its reader is still joining.
        bob.Until(() => bob.Connection.SquadRoomUsers().Contains("Ada"));
        ada.Until(() => ada.Connection.SquadRoomUsers().Contains("Bob"));

        ada.Connection.SendChatMessageToSquad("Ahoy, Жук!");
        bob.Until(() => Said(bob).Contains("Ahoy, Жук!"));
        bob.Connection.SendChatMessageToSquad("Ahoy yourself");
        ada.Until(() => Said(ada).Contains("Ahoy yourself"));
        // Whole lists are compared, so a line that came back to its writer a second time would
        // fail here.
        Assert.Equal(["Ahoy, Жук!", "Ahoy yourself"], Said(ada));
        Assert.Equal(Said(ada), Said(bob));

        var refused = new List<string>();
        ada.Connection.OnMessageRefused.Subscribe(refusal => refused.Add($"{refusal.Message.message} {refusal.Reason}"));
        // Ada has already said one line, so 2 to 6 bring her to six in quick succession, and only
        // the sixth is refused.
        for (var i = 2; i <= 6; i++)
            ada.Connection.SendChatMessageToSquad($"{i}");
        ada.Until(() => refused.Count > 0);
        Assert.Equal(["6 chat_too_fast"], refused);
        Assert.DoesNotContain("6", Said(ada));
        Assert.Empty(ada.Player.Shown);
    }

    [Fact]
    public void Whoever_gives_a_command_hears_what_became_of_it_and_of_no_other()
    {
        var (ada, bob) = (Start("Ada"), Start("Bob"));
        // A lost line only makes the answer late.
        var founded = Give(ada, Founding(ada));
        // The command is on its way when the connection is replaced, so its answer may get lost
        // with the old one.
        ada.Requests.SendAllRequestsImmediately(sendEmpty: false);
        ada.Connection.Reconnect();
        ada.Until(() => founded.IsOver);
        // Both go in one batch, and the refusal of one brings a new world.
        var (refused, done) = (Give(bob, Founding(bob)), Give(bob, new VorrakActivateDeckAction(bob.Player.Rules, 1)));
        bob.Until(() => refused.IsOver && done.IsOver);
        // An empty answer means success. Ada's squad already has the name that Bob asks for, yet
        // his deck command in the same batch goes through.
        Assert.Equal(("", "squad_name_taken", ""), (founded.Answer, refused.Answer, done.Answer));

        // The game begins anew, without what still waits.
        var lost = Give(bob, Founding(bob));
        bob.Requests.StopAll(clearQueue: true, drop_flushed_actions: true);
        Assert.True(lost.IsCalledOff);

        static SquadCreateAction Founding(Machine machine) =>
            new(machine.Player.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open);

        static Reply<string> Give(Machine machine, ActionBase command)
        {
            machine.Do(command);
            return machine.Requests.Follow(command);
        }
    }

    /// <summary>
    /// Only lines of type Message count, so entries of other types can't disturb the comparison.
    /// </summary>
    static List<string?> Said(Machine machine) =>
        [.. machine.Connection.Chat.SquadMessages.Where(line => line.type == ChatMessageMode.Message).Select(line => line.message)];

    Machine Start(string name)
    {
        var machine = new Machine(server, new Secrets(folder).ProtocolCipher(), Path.Combine(folder, name));
        machines.Add(machine);
        machine.Player.Rules.User.admin_id = name;
        machine.Start();
        // An error is stored in place of the name, so the wait below ends only once the server has
        // accepted the name.
        machine.Requests.requestRoute("/choose_name", $$"""{"name": "{{name}}"}""", (error, _) => machine.Player.Rules.User.userName = error ?? name);
        machine.Until(() => machine.Player.Rules.User.userName == name);
        return machine;
    }
}
