namespace Vantorel;

/// <summary>The names of all commands on a link, with the keys and types of their parameters.</summary>
public static class LinkCommands
{
    // Both ways

    /// <summary>Answered with the same name on the same way.</summary>
    public const string UDP_PING = "wz_udp_ping", TCP_PING = "wz_tcp_ping";

    /// <summary>emoji int, ident text, from text, disconnect bool, squad_id int; to the server also "to", a list of names.</summary>
    public const string REPLAY_MESSAGE = "instant_replay_battle_message";

    /// <summary>emoji int, battle_id int, from text, disconnect bool, squad_id int, from_display_name text, xbox_id text.</summary>
    public const string BATTLE_MESSAGE = "battle_message_from_user";

    // To the server

    /// <summary>bid int, lt long, at long, a list of texts: send me everything after tick lt.</summary>
    public const string SYNC = "sync";

    /// <summary>bid int, lt long, at long, cid long, a list of texts: commands for tick at. Repeats carry the same cid.</summary>
    public const string ASYNC = "async";

    /// <summary>id int, data bytes (compressed, then enciphered), path text: a request to the game server, see <see cref="GamePaths"/>.</summary>
    public const string PROXY = "generic_proxy";

    /// <summary>room_name text, pos int.</summary>
    public const string HISTORY_PAGE = "history_for_pos";

    /// <summary>room_name text.</summary>
    public const string ALL_HISTORY = "all_history";

    /// <summary>requester_uid, requester_name, unit_code text, unit_limit int, token text, squad_room_name text (may be missing).</summary>
    public const string SQUAD_DONATE = "squad_donate_units", SQUAD_WAR_DONATE = "squad_war_donate_units";

    /// <summary>text, target, id text. Only servers for testers answer.</summary>
    public const string TRANSLATE = "translate_request";

    // To the client

    /// <summary>t long, n int: the battle may run on from tick t; n is the last command's number.</summary>
    public const string OK = "ok";

    /// <summary>t long, b int, a list of {t long, s "b" or "r", a text, n int}.</summary>
    public const string UP = "up";

    /// <summary>battle_id int, data {status int, red_name text, blue_name text, battle_options JSON text}.</summary>
    public const string BATTLE_CHANGED = "battle_changed";

    /// <summary>battle_id int, error text.</summary>
    public const string BATTLE_ERROR_SYNC = "battle_room_error_sync";

    /// <summary>battle_id int, error text, status int.</summary>
    public const string BATTLE_ERROR_JOINING = "battle_room_error_joining";

    /// <summary>t int, UNIX seconds.</summary>
    public const string BATTLE_JOIN_DISABLED = "battle_room_join_disabled";

    /// <summary>battle_id int.</summary>
    public const string BATTLE_LEFT = "battle_room_left";

    /// <summary>
    /// id int, and either data bytes (a gzip stream, enciphered) or error text with final bool. A final error comes again however often the request
    /// is sent; <see cref="TRY_LATER"/> is the one that passes.
    /// </summary>
    public const string PROXY_REPLY = "proxy_reply";

    /// <summary>The server can save nothing at the moment, or not in time. It skips what it has done already when that is sent again.</summary>
    public const string TRY_LATER = "503: the server can't save anything at the moment";

    /// <summary>cmd text, error text: the server does not do what it was asked. For a line of a chat also id int, its writer's own number for it.</summary>
    public const string REFUSED = "command_refused";

    /// <summary>p int, n text.</summary>
    public const string NOTICE = "ingame_notice";

    /// <summary>sourceRoom int, first_batch bool, pos int (missing with the oldest page), history JSON text.</summary>
    public const string ROOM_HISTORY = "room_history";

    /// <summary>sourceRoom int, message JSON text.</summary>
    public const string ROOM_MESSAGE = "message_to_room";

    /// <summary>silent_kick bool.</summary>
    public const string KICKED_FROM_SQUAD = "kicked_from_squad";

    public const string SQUAD_UPDATED = "squad_updated";

    /// <summary>The fields of <see cref="OnSquadSquadWarBattleData"/>.</summary>
    public const string SQUAD_WAR_BATTLE = "squad_squadwar_battle";

    /// <summary>state int.</summary>
    public const string SQUAD_WAR_STATE = "squad_squadwar_state_changed";

    /// <summary>unit_code, recipient_uid, token text.</summary>
    public const string DONATE = "donate_unit", WAR_DONATE = "squad_war_donate_unit",
        DONATE_LIMIT = "squad_donate_limit_reached", WAR_DONATE_LIMIT = "squad_war_donate_limit_reached";

    /// <summary>The fields of <see cref="onUnitDonatedStruct"/>.</summary>
    public const string DONATED = "squad_unit_donated", WAR_DONATED = "squad_unit_donated_to_squad_war";

    /// <summary>donor_uid, recipient_uid, unit_code text.</summary>
    public const string DONATED_BY_SOMEONE = "info_unit_donated_by_someone_in_squad", WAR_DONATED_BY_SOMEONE = "info_unit_donated_by_someone_in_squad_war";

    /// <summary>uid, onlines_data (JSON) text, version int, token text.</summary>
    public const string ONLINES = "onlines";

    public const string FORCE_RELOAD = "force_reload", FORCE_INBOX_RELOAD = "force_inbox_reload";

    /// <summary>data JSON text.</summary>
    public const string LEAGUE_UPDATED = "league_updated";

    /// <summary>translation, id text.</summary>
    public const string TRANSLATED = "translate_message_reply";
}

/// <summary>The paths of requests that travel as <see cref="LinkCommands.PROXY"/>.</summary>
public static class GamePaths
{
    /// <summary>A batch: a <see cref="SyncData.SystemRequest"/>, answered with a <see cref="SyncData"/>.</summary>
    public const string BATCH = "/v1g";

    /// <summary>name text: the player wants to be called so. Answered with result "true", or "false" and error {reason}.</summary>
    public const string CHOOSE_NAME = "/choose_nameg";

    /// <summary>Answered with a name that is free.</summary>
    public const string SUGGEST_NAME = "/suggest_nameg";

    /// <summary>
    /// Asks who of the player's friends on social networks plays here, and for the squads that they keep an eye on. Answered with records and
    /// favorite_squads.
    /// </summary>
    public const string BIND_FRIENDS = "/bind_friendsg";

    /// <summary>
    /// query, game, platform and info (JSON) text: where a link shall lead. Answered with it as short_url, or with the key of a text as error.
    /// </summary>
    public const string CREATE_LINK = "/create_linkg";

    /// <summary>code text, of a <see cref="GameLink"/>. Answered with created_at, query and info, or with the key of a text as error.</summary>
    public const string LINK_DATA = "/link_datag";

    /// <summary>
    /// Who the player is in social networks, with proofs. Answered with action: "true", or "list" with users, the accounts that belong to the same logins.
    /// </summary>
    public const string SOCIAL_STATUS = "/send_social_statusg";

    /// <summary>network, person, method, path text, parameters map: a question to a practice network, which only servers for testers have.</summary>
    public const string PRACTICE = "/practiceg";

    /// <summary>Answered with result {item code: price}, or with the key of a text as error while the store sells nothing.</summary>
    public const string STORE_PRICES = "/store_prices/pricesg";

    /// <summary>game text. Answered with what the player has reached in that partner game: name, status, goal_1 to goal_3.</summary>
    public const string PARTNER_GAME = "/external_game_status_requestg";

    /// <summary>A letter to the makers of the game, of any parts. It is kept.</summary>
    public const string SUPPORT = "/supportg";

    /// <summary>
    /// text, code, profile, lang, format, sig text: a line to be spoken. Answered with clip, MPEG audio in Base64. Only servers for testers have a voice.
    /// </summary>
    public const string SPEECH = "/speechg";

    /// <summary>stats list of <see cref="Stat"/>: those that could not wait for a batch. They are kept.</summary>
    public const string STATS = "/statsg";

    /// <summary>A list of whatever a machine has measured in battles. It is kept.</summary>
    public const string TELEMETRY = "/telemetry/client.stats.battle_arena_prodg";

    /// <summary>state text, obb_version int: how far a download of the game's content has come. It is kept.</summary>
    public const string DOWNLOAD_STATE = "/obb_statg";

    /// <summary>
    /// arena int: a channel's code, which is a league's level below 0. Answered with result (a list of <see cref="SyncData.TVReplay"/>), the arena,
    /// and next, the server's second until which the list holds.
    /// </summary>
    public const string REPLAY_CHANNEL = "/tvg";

    /// <summary>Answered with a <see cref="TopResponse"/>. The request has no body.</summary>
    public const string TOP_PLAYERS = "/get_topg_v2";

    /// <summary>Answered with a <see cref="TopSquadsResponse"/>. The request has no body.</summary>
    public const string TOP_SQUADS = "/get_top_squadsg_v2";

    /// <summary>Followed by a digest: a file that an answer's "configs" name. The request has no body.</summary>
    public const string CONFIGS = "/configs/";

    /// <summary>
    /// Followed by the game's name, its version, and the name of an archive of content, or "bundles" for the list of them all. The request has no body.
    /// </summary>
    public const string BUNDLES = "/bundles/";

    /// <summary>Before any other path: the server answers as if it were under maintenance.</summary>
    public const string MAINTENANCE = "/ping/";
}
