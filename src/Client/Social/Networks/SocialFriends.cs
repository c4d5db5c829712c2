/*
 * Gathers friends from both networks into the one list Known, then asks the game's server who they
 * are. A load ends in Take, which adds those whose ident is new and tells the network's News. Bind
 * sends the identifiers in parts, one after another, and each answer is written into the matching
 * entries of Known, marking them bound. PlayersCount and InPairs read only bound friends, so they
 * have nothing to show before a Bind has been answered.
 */
using Vantorel.Engine;
using Friend = Vantorel.SocialAPI.Friend;

namespace Vantorel;

/// <summary>Brings friends from the networks, and finds out who they are in the game.</summary>
sealed class SocialFriends(SocialAPI_Impl_Interface networks)
{
    const string Route = "/bind_friends";

    /// <summary>The server looks for no more friends in one request.</summary>
    const int MostAtOnce = 100;

    static readonly string Tag = nameof(SocialAPI);

    public News CameFromFriends { get; } = new();
    public News CameFromGames { get; } = new();

    public List<Friend> Known { get; } = [];

    /// <summary>
    /// A player met in both networks may have two entries, but Update gives both his name in the
    /// game, so counting names counts him once.
    /// </summary>
    public int PlayersCount => Known.Where(static friend => friend.IsBinded).Select(static friend => friend.name).Distinct().Count();

    public void LoadFromFriends()
    {
        wzLog.Internal(Tag, "Loading friends from FB");
        Job.make(networks.getFriendsFB(found => Take(found, fb: true)));
    }

    public void LoadFromGames()
    {
        wzLog.Debug(Tag, "Loading friends from GC");
        Job.make(networks.getFriendsGC(found => Take(found, fb: false)));
    }

    /// <summary>A phone's plug-in has found some.</summary>
    public void TakeFromPhone(string message)
    {
        // An unreadable or empty message ends here, and listeners hear nothing.
        if (ReadOrNull<SocialAPI.android_GcFriendsResponse>(message)?.all is not { Length: > 0 } found)
            return;
        wzLog.Debug(Tag, $"Received {found.Length} friends from GC");
        Known.AddRange(found.Select(static friend => new Friend { gc_id = friend.id, name = friend.name, pic_url = friend.pic_url }));
        CameFromGames.Tell();
    }

    /// <summary>The player has left one of the networks.</summary>
    public void Forget(bool fb)
    {
        wzLog.Debug(Tag, "[SocialAPI] CleanUP");
        // An entry that has identifiers of both networks goes when either is left. One that has
        // only a tamsol_id stays.
        Known.RemoveAll(friend => !string.IsNullOrEmpty(fb ? friend.fb_id : friend.gc_id));
    }

    /// <summary>
    /// Bound friends are asked about again, so their fame and squad stay fresh. With 250 friends to
    /// ask about, the parts are 100, 100 and 50. ToList fixes the parts before the first wait, as
    /// Known may change while an answer is awaited.
    /// </summary>
    public IEnumerator<Wait?> Bind(Action? done)
    {
        yield return null;
        // Whom the server has not found once it does not find again.
        var parts = Known.Where(static friend => friend is not { bind_attempted: true, IsBinded: false }).Chunk(MostAtOnce).ToList();
        // One empty part still lets Ask run, which fetches the favourite squads even for a player
        // without friends.
        if (parts.Count == 0)
            parts.Add([]);
        foreach (var part in parts)
            yield return Wait.For(Ask(part));
        // Runs after failed requests too, so it means that the asking is over, not that it went
        // well.
        done?.Invoke();
    }

    public static void AddFavourite(SocialAPI.GetFriendsPacketResponse.SquadInfo squad) => FavouriteSquads.get.Add(new()
    {
        id = squad.id,
        name = squad.name,
        min_fame = squad.min_fame,
        total_fame = squad.total_fame,
        type = squad.type,
        badge = squad.badge,
        members_count = squad.members_count,
        lvl = squad.lvl,
    });

    /// <summary>
    /// Leaves out the player himself, known by his name. Five friends make three pairs, the last
    /// with a null Friend2.
    /// </summary>
    public List<SocialAPI.PairOfFriends> InPairs() =>
    [
        .. Known.Unique()
            .Where(static friend => friend.IsBinded && friend.name != UserInfo.Instance.userName)
            .Chunk(2)
            .Select(static pair => new SocialAPI.PairOfFriends { Friend1 = pair[0], Friend2 = pair.ElementAtOrDefault(1) }),
    ];

    IEnumerator<Wait?> Ask(IEnumerable<Friend> part)
    {
        var request = new SocialAPI.GetFriendsPacket { platform = PlatformHelper.currentPlatform(), uid = UserInfo.Instance.uniqueIdentifier };
        // The single | is needed: with || the first identifier added would keep the others out of
        // the request. A friend without identifiers is not marked as attempted.
        foreach (var friend in part)
            friend.bind_attempted |= Add(request.uids, friend.tamsol_id) | Add(request.gc_ids, friend.gc_id) | Add(request.fb_ids, friend.fb_id);
        if (request is { uids: [], gc_ids: [], fb_ids: [] } && !FavouriteSquads.get.shouldRefresh)
        {
            wzLog.Debug(Tag, "Nothing to bind");
            yield break;
        }
        wzLog.Internal(Tag, $"Requesting bind of {request.uids.Count + request.gc_ids.Count + request.fb_ids.Count} friends");
        var isAnswered = false;
        Network.Requests.requestRoute(Route, Json.Write(request), (error, text) =>
        {
            // Set before anything else, so an error or an unreadable answer also ends the wait
            // below.
            isAnswered = true;
            if (!string.IsNullOrEmpty(error))
                wzLog.Error(Tag, $"Error while binding friends: {error}");
            else if (ReadOrNull<SocialAPI.GetFriendsPacketResponse>(text) is { } answer)
                Take(answer);
            foreach (var friend in Known)
                wzLog.Debug(Tag, $"{friend}, bound: {friend.IsBinded}");
            // The count covers all of Known, not just this part, and is passed on after an error
            // as well.
            new SetBindedFriends(RulesContext.Client, PlayersCount).ExecuteImmediatelyIfChanges();
        });
        yield return Wait.While(() => !isAnswered);
    }

    static bool Add(List<string> ids, string? id)
    {
        if (string.IsNullOrEmpty(id))
            return false;
        ids.Add(id);
        return true;
    }

    /// <summary>
    /// Listeners are told even when nothing was found, so they learn that the load has ended.
    /// </summary>
    void Take(List<Friend>? found, bool fb)
    {
        if (found == null)
            wzLog.Debug(Tag, $"No new friends for {(fb ? "fb" : "gc")}");
        else
            AddNew(found);
        (fb ? CameFromFriends : CameFromGames).Tell();
    }

    /// <summary>
    /// An entry already in Known is kept rather than replaced, so what the server has told of it
    /// and its bind_attempted mark survive another load.
    /// </summary>
    void AddNew(List<Friend> found)
    {
        var idents = Known.Select(static friend => friend.ident).ToHashSet();
        foreach (var friend in found)
        {
            if (friend.ident == "")
                wzLog.Warn(Tag, "_appendUniqFriends -> new_friend.ident is empty !!!");
            else if (idents.Contains(friend.ident))
                wzLog.Internal(Tag, $"Not appending friend fb:{friend.fb_id},gc:{friend.gc_id},name:{friend.name} "
                    + $"because his ident {friend.ident} already used (he already in)");
            else
                Known.Add(friend);
        }
    }

    /// <summary>
    /// One record may update up to three entries, as the same player can stand in Known once for
    /// each identifier. The favourite squads are replaced whole by each answer, and lowering
    /// shouldRefresh keeps Ask from sending a request with no identifiers next time.
    /// </summary>
    void Take(SocialAPI.GetFriendsPacketResponse answer)
    {
        foreach (var record in answer.records ?? [])
        {
            Update(record, record.uid, static friend => friend.tamsol_id);
            Update(record, record.gc_id, static friend => friend.gc_id);
            Update(record, record.fb_id, static friend => friend.fb_id);
        }
        FavouriteSquads.get.Clear();
        foreach (var squad in answer.favorite_squads ?? [])
            AddFavourite(squad);
        FavouriteSquads.get.shouldRefresh = false;
    }

    /// <summary>
    /// A record without a name is passed over, and its friend stays unbound. Otherwise the name
    /// from the network gives way to the one in the game.
    /// </summary>
    void Update(SocialAPI.GetFriendsPacketResponse.Rec record, string? id, Func<Friend, string?> idOf)
    {
        if (string.IsNullOrEmpty(id) || string.IsNullOrEmpty(record.name) || Known.Find(friend => idOf(friend) == id) is not { } friend)
            return;
        (friend.fame, friend.old_fame, friend.level, friend.name) = (record.fame, record.old_fame, record.level, record.name);
        (friend.squad_badge, friend.squad_name, friend.squad_id, friend.squad_lvl) = (record.squad_badge, record.squad_name, record.squad_id, record.squad_lvl);
        friend.IsBinded = true;
    }

    static T? ReadOrNull<T>(string? text) where T : class =>
        Json.TryRead<T>(text, static e => wzLog.Error(Tag, $"Unreadable friends: {e.Message}"));
}
