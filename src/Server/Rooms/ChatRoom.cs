namespace Vantorel;

/// <summary>A room in which people talk: a squad's, or everybody's.</summary>
/// <param name="residents">The names of the bots who live there.</param>
sealed class ChatRoom(int squad, Func<IEnumerable<string>> residents) : Room(IdOf(squad), NameOf(squad), squad == Everybody ? "chat" : LinkRoom.SQUAD)
{
    /// <summary>Stands for a squad's number in everybody's room.</summary>
    public const int Everybody = 0;

    public int Squad => squad;

    protected override IEnumerable<string> Residents => residents();

    protected override bool IsCrowd => squad == Everybody;

    // Battles have the numbers above 0, and -1 is nowhere.
    public static int IdOf(int squad) => -2 - squad;

    static string NameOf(int squad) => squad == Everybody ? LinkRoom.GLOBAL_CHAT + "chat" : $"squad_{squad}";
}
