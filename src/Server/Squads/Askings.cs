using static Vantorel.Refusal;
using Online = Vantorel.OnlineStateManager;

namespace Vantorel;

/// <summary>
/// Members of a squad ask each other for cards. A card goes in two steps: first a place is kept for it, then it leaves its sender's world and comes to the
/// asker, both at once or neither. There it waits until the asker's machine takes it. What members may know of all that is shown in their online sections.
/// </summary>
sealed class Askings(Store store, AskingRows rows, SquadRows squads, Accounts accounts, Chats chats, Config config)
{
    const int LongestToken = 16;

    /// <summary>In the section of what somebody has sent today: which day that was.</summary>
    const string Day = "d";

    static readonly Refusal Senseless = new("senseless card"), NoSquad = Told("squad_not_in_squad_msg"), TooLate = Told("card_stayed"),
        NothingThere = new("not sent", InGoodFaith: true), NoPlace = new("no place", InGoodFaith: true);

    public Dictionary<string, ServerCommand> Commands => new()
    {
        ["send_request"] = new() { Parameters = new() { ["unit_code"] = "int", ["online_token"] = "text" }, Do = Ask },
        ["donate_unit"] = new() { Parameters = new() { ["unit_code"] = "int", ["online_token"] = "text" }, Do = Send },
        ["transfer_cards_from_online"] = new() { Parameters = new() { ["units"] = "ints", ["online_token"] = "text" }, Do = Take, Tell = TellOwn },
        ["refresh_daily_donate_limit"] = new() { Do = BeginDay, Tell = TellOwn },
    };

    /// <summary>Places that were kept in vain are free again.</summary>
    public void Step(int now)
    {
        foreach (var late in rows.PlacesUntil(now).GroupBy(place => place.Asker))
        {
            foreach (var place in late)
                rows.Free(place);
            ShowAnew(late.Key);
        }
    }

    /// <summary>Keeps a place for a card that somebody wants to send. They hear whether there is one, and only then give the card.</summary>
    public void KeepPlace(Session session, JsonMap values)
    {
        var (asker, card, token) = (Text("requester_uid"), Text("unit_code"), Text("token"));
        var answer = new JsonMap { ["recipient_uid"] = asker, ["unit_code"] = card, ["token"] = token };
        var refusal = CommandCall.Run(store, session.Account!, [], call =>
        {
            if (token.Length is 0 or > LongestToken || !token.All(char.IsAsciiLetterOrDigit) || rows.FindPlace(call.Account.Id, token) != null
                || FindOnceMore(call.Account, accounts.IdOf(asker)) is not { } asking || $"{asking.Card}" != card || !HasToSpare(call.Account, asking.Card))
                return NoPlace;
            rows.Keep(new(call.Account.Id, token, asking.Account, asking.Card, Now(call.Account) + Online.PromiseSeconds));
            Show(call, accounts.Find(asking.Account)!, token);
            call.Later(() => chats.TellWhenSaved(session, LinkMessage.Command(LinkCommands.DONATE, answer)));
            return null;
        });
        if (refusal != null)
            session.Send(LinkMessage.Command(LinkCommands.DONATE_LIMIT, answer));

        string Text(string name) => values.GetValueOrDefault(name) as string ?? "";
    }

    /// <summary>What members may see of each other, by their names.</summary>
    public Dictionary<string, SyncData.Onlines> OnlinesOf(int squad)
    {
        var onlines = squads.OnlinesOf(squad);
        // Of those who are awake, the store may not know the newest yet.
        foreach (var seat in squads.SeatsOf(squad))
            if (seat.IsAboard && accounts.FindAwake(seat.Account) is { Online: var online } member)
                onlines[member.Name] = new() { online = online, version = online.Get(LibModel.ONLINE_VERSION_KEY, 0) };
        return onlines;
    }

    /// <summary>Somebody asks their squad for a card. What cards may be asked for, and how often, is the rules' part.</summary>
    public Refusal? Ask(CommandCall call)
    {
        var (account, code) = (call.Account, call.Parameters.Get("unit_code", 0));
        if (squads.SeatOf(account.Id) is not { IsAboard: true } seat)
            return NoSquad;
        if (config.Cards.GetCardItem(code, 1) is not { } card)
            return Senseless;
        var (size, share) = card.Rarity switch
        {
            RarityType.Common => (OfArena(account, "RequestSize"), OfArena(account, "MaxDonationCount")),
            RarityType.Rare => (OfArena(account, "RequestSizeRare"), OfArena(account, "MaxDonationCountRare")),
            _ => (1, 1),
        };
        Forget(account.Id);
        chats.Ask(call, seat.Squad, code, line =>
        {
            rows.Put(new(account.Id, seat.Squad, code, size, share, line));
            Show(call, account, call.Parameters.Get("online_token", ""));
        });
        return null;
    }

    /// <summary>Whoever leaves a squad asks nobody there any more. What they were sent is theirs.</summary>
    public void End(CommandCall call, int member)
    {
        if (rows.Find(member) == null)
            return;
        Forget(member);
        rows.Remove(member);
        if (accounts.Find(member) is { } account)
            Show(call, account);
    }

    /// <summary>Members read of somebody by another name.</summary>
    public void Rename(Account account)
    {
        rows.AskersOf(account.Id).ForEach(ShowAnew);
    }

    /// <summary>The Asking of that member, if the sender may send a card to it now.</summary>
    public Asking? FindFor(Account sender, int asker)
    {
        if (asker == 0 || asker == sender.Id || rows.Find(asker) is not { Line: not 0 } asking
            || squads.SeatOf(sender.Id) is not { IsAboard: true } seat || seat.Squad != asking.Squad || accounts.Find(asker) == null)
            return null;
        var (places, own) = (rows.PlacesFor(asker), rows.PlacesOf(sender.Id));
        return rows.SentTo(asker).Sum(sent => sent.Count) + places.Count < asking.Size
            && rows.SentBy(sender.Id, asker) + places.Count(place => place.Sender == sender.Id) < asking.Share
            && SentToday(sender) + own.Sum(place => WeightOf(place.Card)) + WeightOf(asking.Card) <= MostADay(sender)
            ? asking
            : null;
    }

    // Machines offer no more than they may. One that does has lost the line, and never heard of the place that was kept for it.
    Asking? FindOnceMore(Account sender, int asker)
    {
        if (FindFor(sender, asker) is { } asking)
            return asking;
        if (rows.PlacesOf(sender.Id).Find(place => place.Asker == asker) is not { } unheard)
            return null;
        rows.Free(unheard);
        return FindFor(sender, asker);
    }

    /// <summary>A card comes to the asker. Whoever calls this has taken it from its sender.</summary>
    public void Give(CommandCall call, Asking asking, string token = "")
    {
        var (sender, asker, code) = (call.Account, accounts.Find(asking.Account)!, $"{asking.Card}");
        var (weight, now) = (WeightOf(asking.Card), Now(sender));
        rows.Count(sender.Id, asker.Id, weight, WeekOf(now));
        if (rows.SentTo(asker.Id).Sum(sent => sent.Count) >= asking.Size)
        {
            Forget(asker.Id);
            rows.Close(asker.Id);
        }
        Show(call, asker, token, online =>
        {
            // What the harbour folk get makes them no stronger.
            if (asker.Id > 0)
                Section(online, Online.SQUAD_UNITS_SECTION)[code] = Section(online, Online.SQUAD_UNITS_SECTION).Get(code, 0) + 1;
        });
        var today = SentToday(sender) + weight;
        Show(call, sender, token, online => ShowDay(sender, online, today));
        var gift = new JsonMap { ["donor_uid"] = sender.Name, ["donor_name"] = sender.Name, ["donor_display_name"] = sender.Name, ["unit_code"] = code };
        call.Later(() =>
        {
            if (asker.Session is { } there)
                chats.TellWhenSaved(there, LinkMessage.Command(LinkCommands.DONATED, gift));
            var news = LinkMessage.Command(LinkCommands.DONATED_BY_SOMEONE, new(gift) { ["recipient_uid"] = asker.Name });
            chats.TellWhenSaved(asking.Squad, news, except: asker.Session);
        });
    }

    /// <summary>Weeks begin on Mondays; the first day of the count was a Thursday.</summary>
    public static int WeekOf(int now) => (now / DateTimeUtils.SecondsOfDay + 3) / 7;

    static int Now(Account account) => account.Rules.ServerTimeSec;

    static int Today(Account account) => Now(account) / DateTimeUtils.SecondsOfDay;

    // The card that a place was kept for has left its sender.
    Refusal? Send(CommandCall call)
    {
        var token = call.Parameters.Get("online_token", "");
        if (rows.FindPlace(call.Account.Id, token.TrimEnd('&')) is not { } place || place.Until <= Now(call.Account)
            || place.Card != call.Parameters.Get("unit_code", 0) || rows.Find(place.Asker) is not { } asking
            || accounts.Find(place.Asker) == null)
            return TooLate;
        rows.Free(place);
        Give(call, asking, token);
        return null;
    }

    // Cards go into the collection; the rules add them there.
    Refusal? Take(CommandCall call)
    {
        var (units, waiting) = (call.Parameters.Map("units") ?? [], call.Account.Online.Map(Online.SQUAD_UNITS_SECTION) ?? []);
        if (units.Count == 0 || units.Any(unit => unit.Value is not int count || count < 1 || count > waiting.Get(unit.Key, 0)))
            return NothingThere;
        call.ChangeOnline(call.Account, online =>
        {
            var left = Section(online, Online.SQUAD_UNITS_SECTION);
            foreach (var (code, count) in units)
                if (left.Get(code, 0) - (int)count! is > 0 and var rest)
                    left[code] = rest;
                else
                    left.Remove(code);
        });
        return null;
    }

    // Cards that the player has taken count as on their way until his machine hears this. It hears it again when the first answer got lost.
    void TellOwn(CommandCall call) => chats.TellWhenSaved(call.Session, call.Account.OnlineNews(call.Parameters.Get("online_token", "")));

    Refusal? BeginDay(CommandCall call)
    {
        var (account, today) = (call.Account, call.Account.Online.Map(Online.DAILY_DONATION_LIMITS_SECTION));
        if (today == null || today.Get(Day, 0) != Today(account) || today.Get(Online.DAILY_LIMIT_KEY, 0) != MostADay(account))
            call.ChangeOnline(account, online => ShowDay(account, online, SentToday(account)));
        return null;
    }

    int SentToday(Account account) =>
        account.Online.Map(Online.DAILY_DONATION_LIMITS_SECTION) is { } day && day.Get(Day, 0) == Today(account)
            ? day.Get(Online.DAILY_LIMIT_COUNTER_KEY, 0)
            : 0;

    void ShowDay(Account account, JsonMap online, int sent) => online[Online.DAILY_DONATION_LIMITS_SECTION] = new JsonMap
    {
        [Online.DAILY_LIMIT_COUNTER_KEY] = sent,
        [Online.DAILY_LIMIT_KEY] = MostADay(account),
        [Day] = Today(account),
    };

    // The last copy of a card stays, unless its level keeps it alive. Those on their way are as good as gone.
    bool HasToSpare(Account sender, int card)
    {
        var left = sender.Rules.Cards.GetCardsCountFromOurWorld(card) - rows.PlacesOf(sender.Id).Count(place => place.Card == card);
        return left > 1 || left == 1 && sender.Rules.Cards.GetCardLevelFromOurWorld(card) > 1;
    }

    int WeightOf(int card) => config.Cards.GetCardItem(card, 1)!.GetDonateLimit(config.Constants);

    int MostADay(Account account) => OfArena(account, "DailyDonationCapacityLimit");

    int OfArena(Account account, string figure) => config.GetVorrakArena($"{account.Rules.Model.OurCurrentArena}")?.Get(figure, 0) ?? 0;

    void Forget(int account)
    {
        if (rows.Find(account) is { Line: not 0 and var line })
            chats.Forget(line);
    }

    // Who can't be read has nothing to show.
    void ShowAnew(int asker)
    {
        if (accounts.Find(asker) is { } account)
            CommandCall.Run(store, account, [], call =>
            {
                Show(call, account);
                return null;
            });
    }

    /// <summary>Shows others how somebody's Asking stands.</summary>
    /// <param name="token">Lets machines drop what they assumed under it.</param>
    void Show(CommandCall call, Account account, string token = "", Action<JsonMap>? change = null)
    {
        call.ChangeOnline(account, online =>
        {
            change?.Invoke(online);
            var (asking, sent, places) = (rows.Find(account.Id), rows.SentTo(account.Id), rows.PlacesFor(account.Id));
            online[Online.SQUAD_LIMITS_SECTION] = new JsonMap
            {
                [Online.SQUAD_REQUESTED_CARD_CODE_KEY] = asking?.Card ?? 0,
                [Online.SQUAD_LIMITS_LIMIT_KEY] = asking?.Size ?? 0,
                [Online.SQUAD_LIMITS_ONE_USER_LIMIT_KEY] = asking?.Share ?? 0,
                [Online.SQUAD_LIMITS_LIMIT_LEFT_KEY] = (asking?.Size ?? 0) - sent.Sum(one => one.Count) - places.Count,
                [Online.SQUAD_LIMITS_PENDING_LIMIT_KEY] = places.Count,
                [Online.SQUAD_LIMITS_PENDING_TILL_KEY] = places.Count == 0 ? 0 : places.Max(place => place.Until),
            };
            online[Online.SQUAD_DONORS_SECTION] = new JsonMap(sent.Select(one => KeyValuePair.Create(one.Sender, (object?)one.Count)));
        });
        call.Later(() =>
        {
            if (squads.SeatOf(account.Id) is { IsAboard: true } seat)
                chats.TellWhenSaved(seat.Squad, account.OnlineNews(token));
            else if (account.Session is { } session)
                chats.TellWhenSaved(session, account.OnlineNews(token));
        });
    }

    static JsonMap Section(JsonMap online, string name)
    {
        if (online.Map(name) is { } section)
            return section;
        online[name] = section = [];
        return section;
    }
}
