namespace Vantorel;

/// <summary>
/// Finds the accounts that belong to somebody's logins in social networks, so that he can go on with one of them on another machine. A login counts
/// only when the network itself vouches for it.
/// </summary>
/// <param name="networks">Null on a server for players: no network vouches for anybody there.</param>
sealed class SocialLogins(Store store, Accounts accounts, SquadRows squads, PracticeNetworks? networks)
{
    static readonly string[] Known = ["fb", "gc", "swa"];

    /// <summary>Answers who is in which network with the accounts that are his.</summary>
    public JsonMap Tell(Session session, JsonMap request)
    {
        if (networks == null)
            throw new InvalidDataException("no network vouches for anybody here");
        var (account, identifier) = (session.Account!, request.Get("uid", ""));
        if (!session.IsOf(identifier))
            throw new InvalidDataException("somebody else's request");
        var proofs = request.Map("proofs") ?? [];
        var owners = new Dictionary<int, (string Network, string Id)>();
        foreach (var network in Known)
            if (networks.Verify(session, network, proofs.Get<string?>(network, null) ?? "") is { } id)
                owners.TryAdd(OwnerOf(network, id, orElse: account), (network, id));
        if (owners.Count == 0)
            return new() { ["action"] = "" };
        if (owners.Keys.All(owner => owner == account.Id))
            return new() { ["action"] = "true" };
        owners.TryAdd(account.Id, default);
        return new()
        {
            ["action"] = "list",
            ["users"] = owners.Where(owner => accounts.Find(owner.Key) != null).Select(owner => (object?)Row(accounts.Find(owner.Key)!, owner.Value,
                // Nobody learns the identifier of an account, which the server doesn't know either; the next machine gets one of its own.
                owner.Key == account.Id ? identifier : accounts.AddIdentifier(owner.Key))).ToList(),
        };
    }

    /// <summary>Passes a question on to the practice networks.</summary>
    public JsonMap Ask(Session session, JsonMap question) =>
        networks?.Answer(session, question) ?? throw new InvalidDataException("only servers for testers have practice networks");

    /// <summary>The players whom somebody's friends are, as far as the network says that they are friends.</summary>
    public List<object?> FriendsOf(Account account, JsonMap request)
    {
        var found = new List<object?>();
        foreach (var network in Known)
            if (networks != null && IdOf(network, account) is { } own)
                foreach (var id in (Json.Texts(request.GetValueOrDefault($"{network}_ids")) ?? []).Take(100))
                    if (networks.AreFriends(network, own, id) && accounts.Find(Find(network, id)) is { } friend)
                        found.Add(FriendRow(friend, network, id));
        return found;
    }

    /// <summary>Shows somebody's friends what he has reached.</summary>
    public void Achieve(Account account, string quest)
    {
        if (IdOf("fb", account) is { } id)
            networks?.Achieve("fb", id, quest);
    }

    // A login stays with the account that had it first.
    int OwnerOf(string network, string id, Account orElse)
    {
        if (Find(network, id) is not 0 and var owner)
            return owner;
        store.Write("INSERT INTO social_logins VALUES ($0, $1, $2)", network, id, orElse.Id);
        return orElse.Id;
    }

    int Find(string network, string id) =>
        store.Find("SELECT account FROM social_logins WHERE network = $0 AND id = $1", row => row.GetInt32(0), network, id);

    string? IdOf(string network, Account account) =>
        store.Find("SELECT id FROM social_logins WHERE network = $0 AND account = $1", row => row.GetString(0), network, account.Id);

    JsonMap FriendRow(Account friend, string network, string id)
    {
        var row = new JsonMap
        {
            ["name"] = friend.Name,
            ["fame"] = friend.Fame,
            ["old_fame"] = store.Find("SELECT fame FROM midnight WHERE id = $0", static row => (int?)row.GetInt32(0), friend.Id) ?? friend.Fame,
            ["level"] = friend.Rules.Processor.level(),
            [$"{network}_id"] = id,
        };
        if (squads.OfMember(friend.Id) is { } squad)
            (row["squad_id"], row["squad_name"], row["squad_lvl"], row["squad_badge"]) = (squad.id, squad.name, squad.lvl, squad.badge);
        return row;
    }

    static JsonMap Row(Account account, (string Network, string Id) login, string identifier)
    {
        var row = new JsonMap
        {
            ["uid"] = identifier,
            ["name"] = account.Name,
            ["fame"] = account.Fame,
            ["level"] = account.Rules.Processor.level(),
            ["fake_name"] = !account.IsNamed,
        };
        if (login.Network != null)
            row[$"{login.Network}_id"] = login.Id;
        return row;
    }
}
