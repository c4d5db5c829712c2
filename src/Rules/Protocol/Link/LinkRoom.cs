namespace Vantorel;

/// <summary>A room on the server, as its members know it.</summary>
public sealed class LinkRoom(int id, string name, string group)
{
    /// <summary>The groups that a client treats differently. A room for everybody's chat has "global_" in its name.</summary>
    public const string BATTLE = "battle", SQUAD = "squad", GLOBAL_CHAT = "global_";

    public int Id { get; } = id;
    public string Name { get; } = name;
    public string Group { get; } = group;

    /// <summary>"battle_id" (int) for the room of a battle.</summary>
    public JsonMap Variables { get; init; } = [];

    /// <summary>The account names of all members.</summary>
    public List<string> Users { get; init; } = [];

    public JsonMap ToMap() =>
        new() { ["id"] = Id, ["name"] = Name, ["group"] = Group, ["variables"] = Variables, ["users"] = Users.ToList<object?>() };

    public static LinkRoom From(JsonMap map) => new(map.Get("id", -1), map.Get("name", ""), map.Get("group", ""))
    {
        Variables = map.Map("variables") ?? [],
        Users = Json.Texts(map.GetValueOrDefault("users")) ?? [],
    };
}
