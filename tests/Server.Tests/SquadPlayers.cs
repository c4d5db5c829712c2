/*
 * Gives squad tests a server of their own and short ways to act as its players. Enter brings a
 * player in and starts collecting what the server sends them; Hear takes messages out of that
 * collection, waiting if need be. Do and Refusal send an action and give back the answer or the
 * reason against it. Actions change the player's own copy of the world as well, so after a refusal
 * LoadWorld is needed before that copy is read again.
 */
namespace Vantorel.Tests;

/// <summary>A server whose players are named, and have played for a while: enough to found squads and to send cards.</summary>
public abstract class SquadPlayers : IDisposable
{
    protected readonly ServerFixture game = new();
    /// <summary>
    /// Messages that have come but were not yet asked for, oldest first, for each player.
    /// </summary>
    readonly Dictionary<HeadlessPlayer, List<LinkMessage>> heard = [];

    protected SquadPlayers()
    {
        // However long a test takes, the folk's evenings change no list meanwhile.
        game.Settings = game.Settings with { StartingWorld = "practised", FolkWait = TimeSpan.FromHours(1) };
        game.Restart();
    }

    public void Dispose() => game.Dispose();

    protected HeadlessPlayer Enter(string name)
    {
        var player = game.Enter(name);
        player.Rules.ServerTime = game.Now;
        // Entering again gives a new player with an empty list, so nothing heard before a restart
        // is mistaken for news.
        var messages = heard[player] = [];
        player.Received += messages.Add;
        // Somebody who comes back after a restart has a name already and keeps it.
        if (player.Rules.User.userName == null)
        {
            player.Ask(GamePaths.CHOOSE_NAME, $$"""{"name": "{{name}}"}""");
            player.Rules.User.userName = name;
        }
        // What is said at the door counts, too.
        player.LogIn();
        player.LoadWorld();
        return player;
    }

    /// <summary>What has come already, or comes next.</summary>
    protected JsonMap Hear(HeadlessPlayer player, Func<LinkMessage, bool> isIt)
    {
        if (Find() < 0)
            player.Await(_ => Find() >= 0);
        var found = heard[player][Find()];
        // Each message is heard once, so asking again for the same kind waits for the next one.
        heard[player].Remove(found);
        return found.Values;

        int Find() => heard[player].FindIndex(message => isIt(message));
    }

    protected JsonMap Hear(HeadlessPlayer player, string command) => Hear(player, message => message.Name == command);

    /// <summary>
    /// Uses up the notice of joining, so it works once for each time a player joins such a room.
    /// </summary>
    protected LinkRoom RoomOf(HeadlessPlayer player, string of = "squad_") =>
        LinkRoom.From(Hear(player, message => message.Kind == LinkKind.RoomJoined && message.Values.Get("name", "").StartsWith(of)));

    /// <summary>As the game's program says it.</summary>
    protected static void Say(HeadlessPlayer player, LinkRoom room, SyncData.ChatMessage line) =>
        player.Tell(LinkMessage.RoomText(room.Id, StringUtils.SerializeNoNulls(line)));

    protected static SyncData Do(HeadlessPlayer player, ActionBase action)
    {
        player.Do(action);
        return player.Send();
    }

    protected static string Refusal(HeadlessPlayer player, ActionBase action) => Assert.Throws<InvalidDataException>(() => Do(player, action)).Message;

    /// <summary>
    /// Sends no new action, so the answer simply tells how things stand.
    /// </summary>
    protected static SyncData Ask(HeadlessPlayer player) => player.Send();

    protected static int Brass(HeadlessPlayer player) => player.Rules.Model.Get("user", "stats", "minerals");

    protected static SquadCreateAction Founding(HeadlessPlayer player, string name, SquadType type = SquadType.open) =>
        new(player.Rules, name, "", 0, new() { badge_packed = "AgED/81a" }, type);

    protected static int Found(HeadlessPlayer player, string name, SquadType type = SquadType.open) =>
        Do(player, Founding(player, name, type)).system!.squad_id;
}
