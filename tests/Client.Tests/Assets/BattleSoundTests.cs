using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class BattleSoundTests : EngineTest
{
    // What another sound speaks for: a beam that buzzes, lights that go out with a crash, a Captain whose arms do the work, a bun.
    static readonly string[] Silent = ["Sunpetal_attack", "Beacon_destroy", "CaptainVane_attack", "CaptainBarrow_attack", "CaptainLark_attack",
        "CaptainVane_death", "CaptainBarrow_death", "CaptainLark_death", "HotBun_hit"];

    /// <summary>Sounds are found by the names of those who make them, so a new card or a misspelt sound would be silent.</summary>
    [Fact]
    public void Every_card_and_everybody_it_brings_can_be_heard()
    {
        Services.Start();
        var config = RulesContext.Client.Config;
        ContentParts.Read().Fill(config);
        var actors = new BattleTables(config).Actors;
        var wanted = new HashSet<string>();
        foreach (var code in config.Value<JsonMap>("vorrak_actors")!.Keys)
            if (actors.GetActorConfig(int.Parse(code), 1) is { } actor)
                wanted.UnionWith(SoundsOf(actor));
        var missing = wanted.Except(Silent).Where(name => SoundBook.Find(name) == null).Order().ToList();
        Assert.True(missing.Count == 0, $"content/sounds lacks {string.Join(", ", missing)}");
        var cards = config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse).ToList();
        Assert.Equal([], cards.Where(card => card is > 150000 and < 153000 && Heard(card, withVoice: false) == null));
        Assert.Equal([], cards.Where(card => card is > 150000 and < 151000 && Heard(card, withVoice: true) != Heard(card, withVoice: false) + "_voise"));

        static string? Heard(int card, bool withVoice) => DeploySoundMgr.instance.GetDeploySoundName(card, withVoice);
    }

    static IEnumerable<string> SoundsOf(ActorConfig actor)
    {
        var name = ArenaDeploySoundHolder.FormatName(actor.Name);
        if (actor.IsBullet || actor.IsAreaEffect || !actor.IsUnit && !actor.IsBuilding)
            yield break;
        // The Captain's arms cannot be hit.
        if (actor.Hitpoints > 0)
        {
            yield return name + "_hit";
            yield return name + (actor.IsUnit ? "_death" : "_destroy");
        }
        if (actor.Damage > 0 || actor.BulletCode > 0)
            yield return name + "_attack";
        if (actor.BulletCode > 0)
            yield return name + "_damage";
    }
}
