namespace Vantorel;

/// <summary>A battle as the store keeps it: with its options and commands it can be fought again, by whoever has the same content.</summary>
/// <param name="Blue">The account; <see cref="Bot"/> for none.</param>
/// <param name="Began">In server seconds.</param>
/// <param name="Content">The digest of the numbers that it was fought with.</param>
/// <param name="Ticks">As far as it was fought.</param>
/// <param name="BlueFeats">The steps of feats, as the rules take them with the report.</param>
/// <param name="Length">The ticks that it could have lasted.</param>
/// <param name="TickLength">In milliseconds.</param>
/// <param name="BlueIdent">What the replay is called by whoever has it from that side.</param>
/// <param name="Channel">The code of the arena whose channel shows it; 0 for none.</param>
/// <param name="League">The same for the channels of the leagues.</param>
/// <param name="Returns">How often a player was led back into it from the same place.</param>
sealed record BattleRecord(int Id, int Blue, int Red, int Began, string Content, string Options, string Commands, int Ticks, bool IsOver,
    int BlueStars = 0, int RedStars = 0, string BlueFeats = "{}", string RedFeats = "{}", bool BlueReported = false, bool RedReported = false,
    int Length = 0, int TickLength = 0, string BlueIdent = "", string RedIdent = "", int Channel = 0, int Views = 0, int Shares = 0, int League = 0,
    int Returns = 0)
{
    public const int Bot = 0;

    /// <summary>What everybody calls the replay who has not fought in it.</summary>
    public string Ident => BlueIdent != "" ? BlueIdent : RedIdent;

    /// <summary>
    /// What a squad's room calls it. That name is there from the beginning and stays, and nobody guesses it: the seeds are in the options.
    /// </summary>
    public string IdentOfRoom => $"{Id}.{CryptoUtils.GetShortBase64Md5FromStringUrlFriendly(Options)}";

    public bool IsReportedBy(ActorSide side) => side == ActorSide.b ? BlueReported : RedReported;

    public ActorSide SideOf(int account) => account == Blue ? ActorSide.b : account == Red ? ActorSide.r : ActorSide.v;

    public string IdentOf(ActorSide side) => side == ActorSide.b ? BlueIdent : RedIdent;

    /// <summary>Adds what has happened until the end.</summary>
    public BattleRecord End(AI world, IReadOnlyList<BattleActionStruct> commands) => this with
    {
        IsOver = true,
        Ticks = world.CurrentTick,
        Length = world.BattleLength + world.BattleOvertime,
        TickLength = world.TICK_LENGTH,
        Commands = Json.Write(commands),
        BlueStars = world.GetStarsBySide(ActorSide.b),
        RedStars = world.GetStarsBySide(ActorSide.r),
        // Whoever reports it gives it another name.
        BlueIdent = CryptoUtils.GetShortBase64Md5FromStringUrlFriendly($"battle {Id}"),
        Channel = ChannelOf(Json.Parse<BattleOptions>(Options)),
        League = LeagueOf(Json.Parse<BattleOptions>(Options)),
    };

    /// <summary>Friendlies are nobody else's business, and the first arena, whose code is 0, has no channel.</summary>
    static int ChannelOf(in BattleOptions options) =>
        options.battle_type == (int)BattleRoomTypes.vorrak ? options.Place : 0;

    /// <summary>The highest league in which one of the two has sailed for Points.</summary>
    static int LeagueOf(in BattleOptions options)
    {
        var tickets = options.league?.tickets ?? "";
        var (blue, red) = (tickets.Contains('b') ? options.blue.squad : null, tickets.Contains('r') ? options.red.squad : null);
        return Math.Min(blue?.league_level ?? int.MaxValue, red?.league_level ?? int.MaxValue) is < int.MaxValue and var level ? level : 0;
    }

    /// <param name="at">When it was reported, in server seconds.</param>
    /// <param name="name">By whom. Their machine makes the same name for the replay.</param>
    public BattleRecord Report(ActorSide side, int at, string name)
    {
        var ident = CryptoUtils.GetShortBase64Md5FromStringUrlFriendly($"{at}{name}");
        return side == ActorSide.b ? this with { BlueReported = true, BlueIdent = ident } : this with { RedReported = true, RedIdent = ident };
    }
}
