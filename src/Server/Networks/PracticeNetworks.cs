/*
 * Plays the part of a social network for testers, keeping its people and what they did as rows of
 * the practice table. A question comes in through Answer, which checks the network and person,
 * records the person, and picks a handler by method and path. Handlers that store something go
 * through Note to Keep, which holds the limits; those that list wrap their rows with List. Proofs
 * are the exception: they live in memory, are made by Prove and must be shown to Verify on the
 * same connection before they run out.
 */
using System.Security.Cryptography;

namespace Vantorel;

/// <summary>
/// Social networks for testers: whoever plays on this server meets the others there. Nothing leaves the server. They vouch for their people as a real
/// network would, so that accounts can be found by them; a server for players has no such networks.
/// </summary>
sealed class PracticeNetworks(Store store, Func<double> uptime)
{
    const string Host = "https://practice.vantorel.example";
    /// <summary>
    /// MostRows counts a person's rows of all kinds in one network together. LongestName must stay
    /// at 32 or more, because the names from NewName pass the same check in Keep.
    /// </summary>
    const int LongestName = 40, LongestText = 4000, MostRows = 300, OnOnePage = 2;
    const double ProofHolds = 60; // seconds

    /// <summary>
    /// These are stored in the kind column and also begin the ids that Note returns, so changing
    /// one cuts off the rows already kept under it.
    /// </summary>
    const string Person = "person", Achievement = "achievement", Score = "score", Post = "post", Message = "request";

    /// <summary>
    /// Expired entries stay until the next Prove, so Verify has to compare the time itself.
    /// </summary>
    readonly Dictionary<string, Proof> proofs = [];

    sealed record Proof(long Session, string Network, string Person, double Until);

    /// <summary>What somebody has done there; a request to a friend is the friend's.</summary>
    sealed record Row(int Id, string Kind, string Name, string Value);

    /// <summary>Answers as a network does: everything has a path.</summary>
    public JsonMap Answer(Session session, JsonMap question)
    {
        var (network, person) = (question.Get("network", ""), question.Get("person", ""));
        if (network is not ("fb" or "gc" or "swa") || person is not { Length: > 0 and <= LongestName }
            || !person.All(c => char.IsLetterOrDigit(c) || c is >= ' ' and <= '~'))
            throw new InvalidDataException("nobody of that name is in that network");
        var parameters = question.Map("parameters") ?? [];
        // The host only completes a relative path; routing looks at nothing but the path, and
        // Friends at the query.
        if (!Uri.TryCreate(new Uri(Host), question.Get("path", ""), out var address))
            throw new InvalidDataException("the network has no such place");
        var method = question.Get("method", "");
        // Being recorded here is what makes somebody a friend of the others. It happens before the
        // path is matched, so even a question that is then refused counts.
        Keep(network, person, Person, person, "");
        // The query is not part of the key: "/me/friends?after=7" asked with GET matches "GET
        // /me/friends". DELETE needs a guard because its path holds a row number, as in "/17".
        return $"{method} {address.AbsolutePath}" switch
        {
            "POST /prove" => new() { ["proof"] = Prove(session, network, person) },
            "GET /me" => new() { ["id"] = person, ["name"] = person },
            "GET /me/friends" => Friends(network, person, address),
            "GET /me/achievements" => List(Rows(network, person, Achievement), static row => new()
            {
                ["data"] = new JsonMap { ["achievement"] = new JsonMap { ["url"] = $"{Host}/fb_achievement_og?id={Uri.EscapeDataString(row.Name)}" } },
            }),
            "GET /me/apprequests" => List(Rows(network, person, Message), static row =>
            {
                var request = Json.ParseMap(row.Value);
                // The number exists only once the row is stored, so it is added on reading. DELETE
                // expects this number, not the id that Note returned.
                request["id"] = $"{row.Id}";
                return request;
            }),
            "GET /me/records" => List(Rows(network, person, Achievement).Concat(Rows(network, person, Score)).Concat(Rows(network, person, Post)),
                static row => new() { ["kind"] = row.Kind, ["name"] = row.Name, ["value"] = row.Value }),
            "POST /me/apprequests" => Send(network, person, parameters),
            "POST /me/achievements" => Note(network, person, Achievement, parameters.Get("name", ""), ""),
            "POST /me/scores" => Note(network, person, Score, parameters.Get("name", "score"), parameters.Get("score", "")),
            "POST /me/posts" => Note(network, person, Post, NewName(), parameters.Get("text", "")),
            _ when method == "DELETE" && int.TryParse(address.AbsolutePath.Trim('/'), out var id) => Delete(network, person, id),
            _ => throw new InvalidDataException("the network has no such thing"),
        };
    }

    /// <summary>Whom a proof names; null when it is not this connection's, or too old.</summary>
    public string? Verify(Session session, string network, string proof) =>
        proofs.GetValueOrDefault(proof) is { } found && found.Session == session.Number && found.Network == network && found.Until > uptime()
            ? found.Person
            : null;

    /// <summary>Whether those two know each other. On this server everybody does.</summary>
    public bool AreFriends(string network, string one, string other) => one != other && Has(network, one) && Has(network, other);

    /// <summary>The game's server has posted it for somebody.</summary>
    public void Achieve(string network, string person, string achievement) => Keep(network, person, Achievement, achievement, "");

    string Prove(Session session, string network, string person)
    {
        foreach (var (old, _) in proofs.Where(proof => proof.Value.Until <= uptime()).ToList())
            proofs.Remove(old);
        var proof = NewName();
        // Made at uptime 100, a proof holds until just before 160, and may be shown more than
        // once.
        proofs[proof] = new(session.Number, network, person, uptime() + ProofHolds);
        return proof;
    }

    JsonMap Friends(string network, string person, Uri address)
    {
        // "?after=7" splits into "?" and "7", giving 7. No query, or anything behind the number,
        // gives 0, the first page.
        var after = int.TryParse(address.Query.Split("after=") is [_, var number] ? number : "", out var given) ? given : 0;
        var found = store.List("SELECT id, person, EXISTS (SELECT 1 FROM social_logins l WHERE l.network = p.network AND l.id = p.person) "
                + "FROM practice p WHERE network = $0 AND kind = $1 AND person <> $2 AND id > $3 ORDER BY id LIMIT $4",
            row => (Id: row.GetInt32(0), Name: row.GetString(1), Plays: row.GetBoolean(2)), network, Person, person, after, OnOnePage);
        var page = List(found, static friend => new() { ["id"] = friend.Name, ["name"] = friend.Name, ["installed"] = friend.Plays });
        // With friends 3, 5 and 8, the first page ends at 5 and links to after=5; the second holds
        // only 8 and has no link. An even count ends with an empty page.
        if (found.Count == OnOnePage)
            page["paging"] = new JsonMap { ["next"] = $"{Host}/me/friends?after={found[^1].Id}" };
        return page;
    }

    JsonMap Send(string network, string person, JsonMap parameters)
    {
        if (parameters.Get("to", "") is var friend && !AreFriends(network, person, friend))
            throw new InvalidDataException("that is no friend");
        // The row belongs to the friend, and the sender stands only inside the text. A fresh name
        // keeps two equal requests apart.
        return Note(network, friend, Message, NewName(), Json.Write(new JsonMap
        {
            ["from"] = new JsonMap { ["id"] = person },
            ["data"] = parameters.Get("data", ""),
            ["created"] = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        }));
    }

    JsonMap Delete(string network, string person, int id)
    {
        // Only requests addressed to this person can go. A number that matches nothing is answered
        // with success too.
        store.Write("DELETE FROM practice WHERE id = $0 AND network = $1 AND person = $2 AND kind = $3", id, network, person, Message);
        return new() { ["success"] = true };
    }

    JsonMap Note(string network, string person, string kind, string name, string value)
    {
        var isNew = Keep(network, person, kind, name, value);
        return new() { ["id"] = $"{kind}_{name}", ["new"] = isNew };
    }

    /// <returns>Whether it was not there yet.</returns>
    bool Keep(string network, string person, string kind, string name, string value)
    {
        // Null fails these patterns just as overlong text does; an empty value passes, as persons
        // and achievements need.
        if (name is not { Length: <= LongestName } || value is not { Length: <= LongestText })
            throw new InvalidDataException("nothing, or too much");
        // Asked before writing, since the statement below inserts or updates without telling
        // which.
        var isNew = store.Find("SELECT COUNT(*) FROM practice WHERE network = $0 AND person = $1 AND kind = $2 AND name = $3", row => row.GetInt32(0),
            network, person, kind, name) == 0;
        // At the limit new names are no longer stored, but known ones can still change their
        // value. An equal value is not written again, which spares a write for the person row that
        // comes with each question.
        if (!isNew || store.Find("SELECT COUNT(*) FROM practice WHERE network = $0 AND person = $1", row => row.GetInt32(0), network, person) < MostRows)
            store.Write("INSERT INTO practice (network, person, kind, name, value) VALUES ($0, $1, $2, $3, $4) "
                + "ON CONFLICT DO UPDATE SET value = excluded.value WHERE value <> excluded.value", network, person, kind, name, value);
        return isNew;
    }

    bool Has(string network, string person) =>
        store.Find("SELECT COUNT(*) FROM practice WHERE network = $0 AND person = $1 AND kind = $2", row => row.GetInt32(0), network, person, Person) > 0;

    List<Row> Rows(string network, string person, string kind) =>
        store.List("SELECT id, kind, name, value FROM practice WHERE network = $0 AND person = $1 AND kind = $2 ORDER BY id",
            row => new Row(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetString(3)), network, person, kind);

    static string NewName() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    static JsonMap List<T>(IEnumerable<T> rows, Func<T, JsonMap> convert) => new() { ["data"] = rows.Select(row => (object?)convert(row)).ToList() };
}
