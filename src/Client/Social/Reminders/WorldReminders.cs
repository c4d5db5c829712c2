/*
 * Builds the list of reminders that PushManager schedules at each pause; nothing is scheduled
 * here. The instance Make goes through the offer, the tutorial, the fixed come-back times, the
 * crates and the shop, and each step appends to one shared list. Whatever needs the player's world
 * is skipped until that is loaded. PushManager also uses the static Make for the reminders its
 * rules ask for.
 */
using static Vantorel.GlobalConstants.PushManagerMessages;
using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

/// <summary>What there is to come back for, by the player's world.</summary>
sealed class WorldReminders(RulesContext rules)
{
    const int FIRST_NOTICE_PUSH = 86400, SECOND_NOTICE_PUSH = 259200, THIRD_NOTICE_PUSH = 432000, FOURTH_NOTICE_PUSH = 604800, FIFTH_NOTICE_PUSH = 1209600;
    const int TUTOR_NOT_COMPLETED_NOTIFY = 600;

    /// <summary>Seconds after which a crate that can be opened, or raised, is worth a word.</summary>
    const int CrateWaits = 300;

    /// <summary>Nobody is called back sooner for a card in the shop.</summary>
    const int SoonestCard = 43200;

    const string Packs = "packs", Resources = "resources";

    readonly List<PushMessage> pushes = [];
    /// <summary>
    /// Read once, so that all delays are measured from the same server second. Only differences to
    /// it reach Make, which adds them to this machine's clock.
    /// </summary>
    readonly int now = rules.ServerTimeSec;

    /// <summary>
    /// Returns the list it fills, so a second call on the same object would add everything again.
    /// </summary>
    public List<PushMessage> Make()
    {
        var hasWorld = rules.Model.OurWorldLoaded;
        if (hasWorld && rules.Model.Inbox.SpecialRedminAvailableAt() - now is >= 1 and var offer)
            AddComeBackPush(offer, L10N.Format(RecommendSpecialRedmin, [!string.IsNullOrEmpty(rules.User.userName)
                ? rules.User.userName : L10N.GetLocalizedEnumTypeValueSquadMemberRole(SquadMemberRole.commander)]));
        if (hasWorld && !rules.Model.TutorialCompleted() && rules.Config.ConfigLoaded)
            AddPush(TUTOR_NOT_COMPLETED_NOTIFY, TutorNotCompletedMessage, "tutorial");
        // These five need no world, so they are in the list even when nothing is loaded.
        AddComeBackPush(FIRST_NOTICE_PUSH, ComeBack1);
        AddComeBackPush(SECOND_NOTICE_PUSH, ComeBack2);
        AddComeBackPush(THIRD_NOTICE_PUSH, ComeBack3);
        AddComeBackPush(FOURTH_NOTICE_PUSH, ComeBack4);
        AddComeBackPush(FIFTH_NOTICE_PUSH, ComeBack5);
        if (hasWorld)
        {
            AddWinches();
            AddCrate(Sections.FreePackId, FreePackIsReady);
            if (rules.Model.GetCurrentStars() >= VorrakGetPackDataAction.MAX_PACK_STARS)
                AddCrate(Sections.StarsPackId, StarsPackIsReady);
            AddShopCards();
        }
        return pushes;
    }

    /// <param name="time">In seconds from now.</param>
    /// <param name="category">Its kind, by which it is counted.</param>
    public static PushMessage Make(int time, string text, string category) => new()
    {
        time_at = DateTime.Now.AddSeconds(time),
        title = text,
        body = text,
        category = category,
        data = JsonForTypeWithId(category),
    };

    // Two openings are told apart by the number, so it has to be one of many.
    static string JsonForTypeWithId(string type) => Json.Write(new JsonMap { ["type"] = type, ["i"] = StringUtils.TextForm(Random.Shared.Next()) });

    /// <summary>
    /// The kind also becomes the "type" in the data, so these openings are counted as "resources".
    /// </summary>
    void AddComeBackPush(int time, string text)
    {
        var push = Make(time, text, Resources);
        push.message_view = "res";
        pushes.Add(push);
    }

    void AddPush(int time, string text, string category) => pushes.Add(Make(time, text, category));

    void AddWinches()
    {
        var (canBegin, isBusy) = (false, false);
        foreach (var slot in Sections.HarvesterPacksIds)
        {
            var (at, isUnlocked, code) = (World.Crate(slot).At, World.Crate(slot).IsUnlocked, World.Crate(slot).Code);
            var title = ArenaPackInfoTool.GetPackInfoFormContentTypeTitle(code, slot);
            // A slot without a title counts neither as waiting nor as busy.
            if (title == "")
                continue;
            // A closed crate whose opening hasn't begun only sets the flag. With At 900 seconds
            // ahead, the next case reminds in 900 seconds; one already unlocked gets the short
            // fixed wait.
            if (at == 0 && !isUnlocked && code > 0)
                canBegin = true;
            else if (at - now > 0)
            {
                AddPush(at - now, L10N.Format(PackOpened, [title]), Packs);
                isBusy = true;
            }
            else if (isUnlocked)
            {
                AddPush(CrateWaits, PackReady, Packs);
                isBusy = true;
            }
        }
        // One crate under way or ready is enough to hold this back, and several closed ones still
        // give a single reminder.
        if (canBegin && !isBusy)
            AddPush(CrateWaits, BeginOpeningPack, Packs);
    }

    void AddCrate(string crate, string text)
    {
        // A time of zero or in the past gives no reminder.
        if (World.Crate(crate).At - now is > 0 and var time)
            AddPush(time, text, Packs);
    }

    // The cards of the next day are drawn already, only not shown.
    void AddShopCards()
    {
        var nextDay = World.NextDay;
        var shop = new VorrakGenerateShopTechsAction(rules);
        shop.AddParameter("at", nextDay);
        shop.AddParameter("no_time_check", true);
        // The parameters have to be set before this, and TechsGenerated is read after it.
        shop.TryOut();
        var offered = shop.TechsGenerated;
        foreach (var code in rules.Presets.GetActiveDeckNew().Values)
            if (code > 0 && offered.Contains(code) && L10N.GetLocalizedL10NInfo($"name_{code}") is { Length: > 0 } name)
                AddPush(Math.Max(nextDay - now, SoonestCard), L10N.Format(TechIsInShop, [name]), Packs);
    }

    OurWorld World => rules.Model.Ours;
}
