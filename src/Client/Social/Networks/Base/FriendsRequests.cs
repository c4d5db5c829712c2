/*
 * Writes the data of requests to friends and acts on the requests that come in. MakeInvitation
 * seals its words, adds the dialog's texts and hands the parameters to its callback. On the way
 * in, Take starts Answer as a job, which reads each request, acts on it, starts at most one replay
 * and then has the handled requests deleted. Seal and ReadWords have to agree on the keys "t", "u"
 * and "ri". Nothing is kept here between calls.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Invitations and replays that friends send each other through their network.</summary>
sealed class FriendsRequests(SocialAPI_Impl_Base owner)
{
    static IFriendsNetwork Friends => OutsideNetworks.get.Friends;

    /// <summary>
    /// The callback is not called when there is no code, so a caller must not wait for it.
    /// </summary>
    public void Seal(FBRequestData data, Action<string> cb)
    {
        if (Sealed.Write(new() { ["t"] = data.type, ["u"] = data.uid, ["ri"] = data.replay_ident }) is { } code)
            cb(code);
    }

    public void MakeInvitation(Action<Dictionary<string, string>> callback)
    {
        wzLog.Debug(owner, "Starting fb invite dialog");
        // The name, not the identifier: that one would hand the account over.
        Seal(new() { type = FBRequestData.Invitation, uid = UserInfo.Instance.userName }, code =>
        {
            var parameters = new Dictionary<string, string>
            {
                ["message"] = GlobalConstants.ShareStrings.FBInviteFriendsMessage,
                ["ref"] = "invite",
                ["title"] = GlobalConstants.ShareStrings.FBInviteTitle,
                ["data"] = code,
            };
            // Has to come before the callback, which gets this same map.
            LeaveOutPlayers(parameters);
            wzLog.Debug(owner, "Showing fb invite dialog");
            callback(parameters);
            CrashReportHelper.LeaveBreadcrumb("Facebook invitation dialog opened");
        });
    }

    /// <summary>
    /// Changes the given map. With no such friend the key "exclude_ids" is left out, not written as
    /// an empty list.
    /// </summary>
    public void LeaveOutPlayers(Dictionary<string, string> parameters)
    {
        var players = SocialAPI.get.friends
            .Where(static friend => friend.installed && !string.IsNullOrEmpty(friend.fb_id))
            .Select(static friend => friend.fb_id);
        if (players.Any())
            parameters["exclude_ids"] = Json.Write(players);
    }

    public void Take(string? error, object? result)
    {
        if (string.IsNullOrEmpty(error))
            Job.make(Answer(result));
        else
            wzLog.Warn(owner, $"Error getting facebook requests: {error}");
    }

    /// <summary>Does what each of them asks for, then deletes them. Of several replays the last is shown.</summary>
    public IEnumerator<Wait?> Answer(object? result)
    {
        yield return null;
        // One entry that is not a map turns the whole answer away before anything is done or
        // deleted; the cast below relies on this check.
        if ((result as JsonMap)?.GetValueOrDefault("data") is not List<object?> list || !list.TrueForAll(static request => request is JsonMap))
        {
            wzLog.Warn(owner, "The answer holds no list of requests");
            yield break;
        }
        FBRequestInternalStructure? replay = null;
        var done = new List<string>();
        // Select is lazy, so each request is read just before it is handled.
        foreach (var request in list.Cast<JsonMap>().Select(Read))
        {
            wzLog.Internal(owner, $"Got request {request.request_id}: {request.type}");
            switch (request.type)
            {
                case EFBRequestsTypes.SHARE_REPLAY:
                    // Only remembered here, and overwritten by the next one: of replays A, B and
                    // C, C is started after the loop, yet the ids of all three go to be deleted.
                    replay = request;
                    break;
                case EFBRequestsTypes.INVITE:
                    StatUtils.get.fbInviteRequest();
                    SocialShares.SetReferrer(request.data_uid);
                    break;
                // Covers requests whose words could not be read or name another type; they are
                // counted and then deleted like the rest.
                default:
                    StatUtils.get.fbUnknownRequest();
                    break;
            }
            // A request without an id is still acted on, but there is nothing to delete it by.
            if (request.request_id != null)
                done.Add(request.request_id);
        }
        if (replay != null)
        {
            StatUtils.get.fbShareReplayRequest();
            StartReplay(replay.data_replayId ?? "");
        }
        Delete(done);
        wzLog.Debug(owner, "Done processing requests");
    }

    /// <summary>The server answers as if a link to the replay had been opened.</summary>
    public void StartReplay(string ident)
    {
        // Without a code nothing is enqueued.
        if (Sealed.Write(new() { ["replay_ident"] = ident }) is { } code)
            new ProcessUrlAction(RulesContext.Client, code, code).Enqueue();
    }

    public void Delete(IReadOnlyList<string>? ids)
    {
        if (ids is not { Count: > 0 })
        {
            wzLog.Debug(owner, "No requests to delete");
            return;
        }
        // The outcome is only logged; nothing is tried again from here.
        Friends.Batch("DELETE", ids, error =>
        {
            if (string.IsNullOrEmpty(error))
                wzLog.Debug(owner, $"Deleted: {ids.Count} request");
            else
                wzLog.Warn(owner, $"Error deleting {ids.Count} requests: {error}");
        });
    }

    /// <summary>
    /// Always gives a request, never null. What cannot be read leaves the type at UNKNOWN, the
    /// enum's zero value.
    /// </summary>
    internal FBRequestInternalStructure Read(JsonMap request)
    {
        var read = new FBRequestInternalStructure { request_id = Text(request, "id"), from = Text(request.Map("from") ?? [], "id") };
        // One without words is an invitation from nobody in particular.
        if (Text(request, "data") is not { } data)
        {
            read.type = EFBRequestsTypes.INVITE;
            return read;
        }
        // Plain JSON is taken as it is, anything else is unsealed first: {"t":"r","ri":"abc"}
        // starts with a brace and becomes SHARE_REPLAY with the replay "abc". Looking at the first
        // character needs a text that is not empty, which Text ensures.
        if ((data[0] == '{' ? data : Sealed.Read(data)) is { Length: > 0 } words)
            ReadWords(words, read);
        else
            wzLog.Debug(owner, $"No data in request: {read.request_id}");
        return read;
    }

    /// <summary>
    /// Words that are no JSON map leave the request untouched; an unknown "t" keeps the type but
    /// still fills in the name and the replay.
    /// </summary>
    void ReadWords(string words, FBRequestInternalStructure read)
    {
        if (Json.TryRead<JsonMap>(words, wzLog.Error) is not { } data)
            return;
        read.type = Text(data, "t") switch
        {
            FBRequestData.Invitation => EFBRequestsTypes.INVITE,
            FBRequestData.Replay => EFBRequestsTypes.SHARE_REPLAY,
            _ => read.type,
        };
        (read.data_uid, read.data_replayId) = (Text(data, "u"), Text(data, "ri"));
    }

    /// <summary>
    /// A missing key, a value that is no string and an empty string all give null, so callers have
    /// one case to test.
    /// </summary>
    static string? Text(JsonMap map, string key) => map.GetValueOrDefault(key) is string { Length: > 0 } text ? text : null;
}
