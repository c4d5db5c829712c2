namespace Vantorel;

/// <summary>A battle as the store keeps it: with its options and commands it can be fought again, by whoever has the same content.</summary>
/// <param name="Began">In server seconds.</param>
/// <param name="Content">The digest of the numbers that it was fought with.</param>
/// <param name="Ticks">As far as it was fought.</param>
/// <param name="Length">The ticks that it could have lasted.</param>
/// <param name="TickLength">In milliseconds.</param>
/// <param name="Channel">The code of the arena whose channel shows it; 0 for none.</param>
/// <param name="League">The same for the channels of the leagues.</param>
/// <param name="Returns">How often a player was led back into it from the same place.</param>
sealed record BattleRecord(int Id, SideRecord Blue, SideRecord Red, int Began, string Content, string Options, string Commands = "[]", int Ticks = 0,
    bool IsOver = false, int Length = 0, int TickLength = 0, int Channel = 0, int Views = 0, int Shares = 0, int League = 0, int Returns = 0)
{
    public const int Bot = 0;

    /// <summary>What everybody calls the replay who has not fought in it.</summary>
    public string Ident => Blue.Ident != "" ? Blue.Ident : Red.Ident;

    /// <summary>
    /// What a squad's room calls it. That name is there from the beginning and stays, and nobody guesses it: the seeds are in the options.
    /// </summary>
    public string IdentOfRoom => $"{Id}.{CryptoUtils.GetShortBase64Md5FromStringUrlFriendly(Options)}";

    /// <summary>All who have fought in it are rewarded.</summary>
    public bool IsReported => Blue.IsReported && Red.IsReported;

    public ActorSide SideOf(int account) => account == Blue.Account ? ActorSide.b : account == Red.Account ? ActorSide.r : ActorSide.v;

    public SideRecord Of(ActorSide side) => side == ActorSide.b ? Blue : Red;

    /// <summary>It counts for nobody, or for nobody any more.</summary>
    public BattleRecord Close() => this with { IsOver = true, Blue = Blue with { IsReported = true }, Red = Red with { IsReported = true } };

    /// <summary>Adds what has happened until the end.</summary>
    public BattleRecord End(AI world, IReadOnlyList<BattleActionStruct> commands) => this with
    {
        IsOver = true,
        Ticks = world.CurrentTick,
        Length = world.BattleLength + world.BattleOvertime,
        TickLength = world.TICK_LENGTH,
        Commands = Json.Write(commands),
        // Whoever reports it gives it another name.
        Blue = Blue with { Stars = world.GetStarsBySide(ActorSide.b), Ident = CryptoUtils.GetShortBase64Md5FromStringUrlFriendly($"battle {Id}") },
        Red = Red with { Stars = world.GetStarsBySide(ActorSide.r) },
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
        var reported = Of(side) with { IsReported = true, Ident = CryptoUtils.GetShortBase64Md5FromStringUrlFriendly($"{at}{name}") };
        return side == ActorSide.b ? this with { Blue = reported } : this with { Red = reported };
    }
}

/// <summary>One side of it.</summary>
/// <param name="Account"><see cref="BattleRecord.Bot"/> for none.</param>
/// <param name="Feats">Their steps, as the rules take them with the report.</param>
/// <param name="IsReported">Its player has been rewarded, or there is nobody to reward.</param>
/// <param name="Ident">What the replay is called by whoever has it from that side.</param>
sealed record SideRecord(int Account, int Stars = 0, string Feats = "{}", bool IsReported = false, string Ident = "")
{
    /// <summary>A rival of the arena.</summary>
    public static SideRecord OfBot { get; } = new(BattleRecord.Bot, IsReported: true);
}
