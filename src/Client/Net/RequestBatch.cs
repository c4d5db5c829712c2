namespace Vantorel;

/// <summary>Makes one request of all that wait, and turns it and its answer into text and back.</summary>
static class RequestBatch
{
    /// <summary>In characters. The server closes the link to whoever sends much more, and the same would go again and again.</summary>
    const int Longest = 12 << 20;

    public static SyncData.SystemRequest Of(RulesContext rules, IEnumerable<Request> waiting)
    {
        var (user, session, application) = (rules.User, rules.Model.Session, rules.Application);
        var batch = new SyncData.SystemRequest
        {
            user_id = user.uniqueIdentifier,
            name = user.userName,
            last_opponent_uid = session.IsSquadWarOpponent ? null : session.OpponentUid,
            last_opponent_is_bot = session.OpponentUid != null && session.OpponentIsBot,
            session_id = session.SessionId,
            session_token = session.SessionToken,
            uid_token = session.uid_token,
            platform = application.Platform,
            build = BuildSettings.VERSION_NUMBER,
            game_version = BuildSettings.VERSION,
            build_timestamp = BuildSettings.BUILD_TIME,
            device_id = application.DeviceId,
            ai_version = BuildSettings.AI_VERSION,
            min_ai_version = BuildSettings.MIN_AI_VERSION_SUPPORT,
            online_version = rules.Model.GetOurOnlineVersion(),
            locale = rules.Config.CurrentLocale is { Length: > 0 } locale ? locale.ToLowerInvariant() : "en",
            actions = [],
        };
        foreach (var request in waiting)
            Add(batch, request.Data);
        batch.full_squad_info = batch.need_world == 1 && session.RequestSquadInfo;
        batch.saved_commands |= session.SavedCommands;
        return batch;
    }

    /// <summary>Puts one request's commands and wishes into a batch.</summary>
    public static void Add(SyncData.SystemRequest batch, SyncData.SystemRequest request)
    {
        batch.immediate_request |= request.immediate_request;
        batch.last_command |= request.last_command;
        batch.saved_commands |= request.saved_commands;
        batch.streaming_defence_playing |= request.streaming_defence_playing;
        batch.streaming_defence_playing_sw |= request.streaming_defence_playing_sw;
        batch.first_streaming_defence_sw_request |= request.first_streaming_defence_sw_request;
        if (request.streaming_defence_world_id != 0)
            batch.streaming_defence_world_id = request.streaming_defence_world_id;
        if (!string.IsNullOrEmpty(request.streaming_defence_playing_sw_defender_uid))
            batch.streaming_defence_playing_sw_defender_uid = request.streaming_defence_playing_sw_defender_uid;
        if (request.need_world == 1)
            batch.need_world = 1;
        batch.actions!.AddRange(request.actions ?? []);
    }

    public static string Write(SyncData.SystemRequest batch)
    {
        // The commands were tried when they came; what a statistic cannot put into words is left out.
        batch.stats = Json.Parse<List<Stat>>(Json.Write(batch.stats, sparse: true));
        var text = Json.Write(batch);
        if (text.Length <= Longest)
            return text;
        // Only the logs of testers' battles can become so long, and their rewards must not wait for those.
        batch.actions!.ForEach(static action => action.Remove("battle_log"));
        return Json.Write(batch);
    }

    /// <summary>Null for what is no answer.</summary>
    public static SyncData? ReadAnswer(string? text) => Json.TryRead<SyncData>(text, wzLog.Error);
}
