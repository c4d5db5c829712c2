/*
 * Checks single kinds of actions and the helpers around them: the parameters they carry, the
 * preview of an upgrade, the deck a scan reports, and what is shown for rewards, prices and cards.
 * Tests that only read share one static Rules, while the preview and scan tests build their own
 * world or config. Most expected numbers follow from the small worlds written here, so a change to
 * one of those shifts the results of the tests that read it.
 */
using Vorrak;

namespace Vantorel.Tests;

public class ActionTests
{
    /// <summary>
    /// The 1000 minerals are the limit in the price test, and the count of 4 is what the reward
    /// test finds for tech 9.
    /// </summary>
    static readonly Rules rules = new("", world: """{"user": {"stats": {"minerals": 1000}}, "vx_techs": {"9": {"count": 4}}}""");

    /// <summary>
    /// The JSON is compared as text, so the order of the parameters counts as well. Given techs to
    /// copy, the deck action leaves out deck_from. Absent values differ by action: a scan writes
    /// null, the tokens write empty texts.
    /// </summary>
    public static TheoryData<ActionBase, string> Commands => new()
    {
        { new VorrakCopyDeckAction(rules.Context, 1, 2, new() { ["1"] = 7 }), """{"deck_to":2,"techs_to_copy":{"1":7}}""" },
        { new VorrakCopyDeckAction(rules.Context, 1, 2), """{"deck_to":2,"deck_from":1}""" },
        { new FriendlyScanAction(rules.Context, 0), "{}" },
        { new ScanAction(rules.Context), """{"skip_opponents":null}""" },
        { new GetUserProfileAction(rules.Context, "", "u1"), """{"user_uid":"u1"}""" },
        { new MutePlayerAction(rules.Context, "Pip", "!"), """{"uid":null,"name":"Pip","message":"!"}""" },
        { new SocialTokens(rules.Context, null, null, null, null, null, null, null),
            """{"ios_token":"","android_token":"","fb_token":"","amazon_token":"","wp8_token":"","steam_token":"","macos_token":"","make_changes":1}""" },
        { new VorrakGetPackDataAction(rules.Context, 3, 1, VorrakGetPackDataAction.PackType.stars), """{"code":3,"arena":1,"pack_id":"stars"}""" },
    };

    [Theory]
    [MemberData(nameof(Commands))]
    public void A_command_carries_its_parameters(ActionBase action, string expected)
    {
        // These four are left out of the comparison, so the rows hold only what is particular to
        // an action.
        string[] common = ["object_code", "object_id", "cmd_version", "at"];
        Assert.Equal(expected, Json.Write(new JsonMap(action.Parameters.Where(p => !common.Contains(p.Key)))));
    }

    [Fact]
    public void Asking_what_an_upgrade_would_bring_changes_and_sends_nothing()
    {
        var player = new Rules("");
        // Item 1 has no classes and only points to item 2, whose class mill holds the experience.
        // A preview for item 1 therefore has to follow UpgradeTo to find anything.
        player.Context.Config.LoadFromJSON("""
            {"configs": {"items": {"1": {"code": 1, "UpgradeTo": 2, "classes": []}, "2": {"code": 2, "classes": ["mill"]}}, "actions": {"mill": {"3": {"on_finish": [
              {"modifier": "read_model", "p1": "map", "p2": "7", "p3": "upgrade_class", "name": "_class"},
              {"modifier": "add", "class": "user", "object": "stats", "name": "exp", "value": "@_class"},
              {"modifier": "add", "class": "user", "object": "stats", "name": "exp", "value": 100}]}}}}}
            """);
        var world = player.World;
        FinishPreviewAction[] questions = [new ImmediateOnFinishUnitToGetInfoAction(player.Context, 2, unit_class: 5, 7),
            new ImmediateOnFinishToGetInfoAction(player.Context, 1, build: false, 3, 7)];
        // Asked to run for real and to send, a preview must still leave no trace.
        Assert.All(questions, question => Assert.Equal("", question.Execute(dry: false, sendAndCommit: true, doNotLogGets: true, clearDryWorld: true)));
        // Pushes out whatever waits in the queue, so that a request queued by mistake would show
        // up in Sent.
        player.Context.Processor.ProcessRequests(true);
        // The first question gives unit class 5, which on_finish reads from map 7 and adds to the
        // fixed 100. The second gives none, so only the 100 remain.
        Assert.Equal([105, 100], questions.Select(question => question.Exp));
        Assert.Equal((world, 0), (player.World, player.Sent.Count));
    }

    [Fact]
    public void A_scan_tells_of_the_whole_active_deck()
    {
        // Deck 2 is the active one and fills only slot 1 and slot la. The levels come from
        // vx_techs under the tech codes found there.
        var rules = new Rules("", world: """{"user": {"stats": {"active_deck_id": 2}}, "vx_decks": {"2": {"1": 7, "la": 8}},"""
            + """ "vx_techs": {"7": {"level": 3}, "8": {"level": 4}}}""");
        var scan = new RescanAction(rules.Context);
        ScanAction.AddDeckParams(scan);
        // An empty slot such as 8 is still sent, with 0 for both card and level.
        Assert.Equal((7, 3, 0, 0, 8, 4), (scan.Parameters["c1"], scan.Parameters["l1"], scan.Parameters["c8"], scan.Parameters["l8"],
            scan.Parameters["la"], scan.Parameters["lal"]));
        Assert.Equal((1, 1, PlayerBattleData.NewestRules), (scan.Parameters["player_lvl"], scan.Parameters["arena"], scan.Parameters["ai_version"]));
    }

    [Fact]
    public void Rewards_are_read_from_the_changes_of_an_opening()
    {
        // Each change holds the new value before the old one. A reward is the difference: 220 -
        // 100 = 120 minerals, 30 - 10 = 20 as compensation for tech 7.
        var changes = new Changes
        {
            new("vx_packs", "1st", "pack_code", 0, 102), new("user", "stats", "minerals_from_packs", 220, 100), new("vx_techs", "7", "count", 5, 2),
                new("vx_techs", "7", "at", 5, 2),
            new("vx_techs", "7", "compensation", 30, 10), new("vx_techs", "9", "compensation", 15, 0), new("user", "stats", "redmin_from_packs", 10, 0),
        };

        var rewards = VorrakOpenPackAction.GetRewards(rules.Context, changes);

        // Tech 9 has no change of its count, so both counts are the 4 of the world. The change of
        // "at" gives no reward.
        Assert.Equal([(0, 10, 0, 0), (0, 120, 0, 0), (7, 20, 2, 5), (9, 15, 4, 4)],
            rewards.Select(r => (r.TechCode, r.ResourceReward!.Value, r.TechWas, r.TechNow)));
        // Opening sets the pack code to 0, so the code has to come from the old value.
        Assert.Equal(102, VorrakOpenPackAction.OpenedPackCode(changes));
    }

    /// <summary>
    /// The marks #O and ## surround a price above what the world holds: 1500 against 1000 minerals,
    /// but not 1000 against 1000. Grayscale drops the marks. Redmin gets none here although the
    /// world has no redmin, and currency has no sprite.
    /// </summary>
    [Theory]
    [InlineData(1500, ResourceType.minerals, false, "#O1\u00A0500##\u00A0<sprite=minerals>")]
    [InlineData(1500, ResourceType.minerals, true, "1\u00A0500\u00A0<sprite=minerals>")]
    [InlineData(1000, ResourceType.minerals, false, "1\u00A0000\u00A0<sprite=minerals>")]
    [InlineData(50, ResourceType.redmin, false, "50\u00A0<sprite=redmin>")]
    [InlineData(5, ResourceType.currency, false, "#O5##\u00A0")]
    public void A_price_shows_what_the_player_lacks(int value, ResourceType type, bool grayscale, string tag) =>
        Assert.Equal(tag, new CostValueType(value, type).GetCostTag(rules.Context, grayscale, doNotCheckResource: false));

    /// <summary>
    /// With 10 needed, 12 held and 3 added means 9 before, so this card made the upgrade possible.
    /// With 2 added there were already 10, and nothing is said. An epic card names itself only
    /// while an upgrade is out of reach, a legendary one also beyond that, and being new comes
    /// before both.
    /// </summary>
    [Theory]
    [InlineData(RarityType.Common, 12, 3, false, CardItemWidgetState.Normal, "ready", "can_upgrade_card", true)]
    [InlineData(RarityType.Common, 12, 2, false, CardItemWidgetState.Normal, null, null, false)]
    [InlineData(RarityType.Common, 12, 3, false, CardItemWidgetState.Empty, null, null, false)]
    [InlineData(RarityType.Epic, 9, 1, false, CardItemWidgetState.Normal, "epic", null, true)]
    [InlineData(RarityType.Epic, 12, 1, false, CardItemWidgetState.Normal, null, null, true)]
    [InlineData(RarityType.Legendary, 12, 1, false, CardItemWidgetState.Normal, "legendary", null, true)]
    [InlineData(RarityType.Legendary, 12, 1, true, CardItemWidgetState.Normal, "new", "gui_card_new", true)]
    public void A_card_out_of_a_crate_is_announced_when_it_matters(RarityType rarity, int held, int added, bool isNew, CardItemWidgetState state,
        string? text, string? sound, bool celebrated)
    {
        // Has to come before the dictionary, which copies the texts as they stand at that moment.
        new Texts(Player.Config).LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        // Attributes take only constants, so the rows carry these keys in place of the localized
        // texts.
        var texts = new Dictionary<string, string>
        {
            ["new"] = GlobalConstants.FormPackInfoConstants.Received,
            ["ready"] = GlobalConstants.FormPackInfoConstants.CanUpgradeCardReceived,
            ["epic"] = GlobalConstants.FormPackInfoConstants.EpicCardReceived,
            ["legendary"] = GlobalConstants.FormPackInfoConstants.LegendaryCardReceived,
        };
        var item = new CardItem(rules.Context)
        {
            Code = 7,
            Level = 3,
            MaxLevel = 13,
            Rarity = rarity,
            ProgressValue = held,
            MaxProgress = 10,
            Count = added,
            State = state
        };

        // Null in a row means that no text is expected; it cannot be looked up, as a dictionary
        // throws on a null key.
        Assert.Equal(text == null ? null : texts[text], item.GetCustomCardDiscoveredToolUpText(isNew));
        Assert.Equal(sound, item.GetCustomCardDiscoveredToolSound(isNew));
        Assert.Equal(celebrated, item.ShouldStartCardDiscoveredAnimation(isNew));
    }
}
