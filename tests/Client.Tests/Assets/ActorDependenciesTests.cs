/*
 * Checks the maps that say which prefabs and sounds an actor brings along, and that they cover
 * what battles really load. Small maps written as JSON pin down merging and importing. The long
 * theory plays the cards and three Captains in shown battles and compares the prefabs loaded in
 * the pool with those announced by ArenaResourcesManager. The last tests use the same data to
 * prepare a lesson and to look up one card. Those that need the game's content call
 * StartWithContent before reading any card.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class ActorDependenciesTests : EngineTest
{
    /// <summary>
    /// Finds the card by its actor, so the tests do not depend on the card's own code. The
    /// configuration is searched at every read, and First throws if no card brings actor 50016.
    /// </summary>
    static int Flarists => RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse)
        .First(code => SharedServices.SharedBattleTables.Cards.GetCardItem(code, 1)!.ActorCode == 50016);

    [Fact]
    public void A_merged_map_adds_what_is_new_and_its_counts_hold()
    {
        var (ours, theirs) = (new ActorsDependenciesMap(), new ActorsDependenciesMap());
        ours.DeserializePrefabsData("""{"7": {"body": 2, "bolt": 4}}""", "b");
        ours.DeserializeSoundsData("""{"7": ["step", "shot"]}""");
        theirs.DeserializePrefabsData("""{"7": {"smoke": 1, "body": 5}, "8": {"tower": 1}}""", "b");
        theirs.DeserializeSoundsData("""{"7": ["shot", "fall"]}""");
        ours.map_to_merge = theirs;
        ours.AfterLoad();
        ours.MergeDependencies();

        // The body ends at 5, the count of the map merged in, and neither at its own 2 nor at the
        // sum of 7. The bolt, which the other map lacks, keeps its 4.
        Assert.Equal("5 x body, 4 x bolt, 1 x smoke", string.Join(", ", ours.GetActorPrefabDependencies("7", "b")!));
        Assert.Single(ours.GetActorPrefabDependencies("8", "b")!);
        // Callers must tell these answers apart: prefabs nobody recorded for a side come back as
        // null, while an actor without sounds gets an empty list.
        Assert.Null(ours.GetActorPrefabDependencies("7", "r"));
        Assert.Equal(["step", "shot", "fall"], ours.GetActorSoundsDependencies("7"));
        Assert.Empty(ours.GetActorSoundsDependencies("8"));
    }

    /// <summary>
    /// Actor 1 is read, the count "many" of actor 2 is the fault, and actor 3 comes too late, so
    /// red holds just "1". Text that is no JSON leaves red empty. In both cases the old red entry 9
    /// is gone and the blue one stays.
    /// </summary>
    [Theory]
    [InlineData("""{"1": {"a": 1}, "2": {"a": "many"}, "3": {}}""", "1")]
    [InlineData("no recording", "")]
    public void An_import_replaces_one_side_and_keeps_what_stood_before_a_fault(string json, string red)
    {
        var map = new ActorsDependenciesMap();
        map.RegisterActor("9", "b");
        map.RegisterActor("9", "r");
        map.DeserializePrefabsData(json, "r");
        Assert.True(map.ActorRegistered("9", "b"));
        Assert.Equal(red, string.Concat(map.GetActorDependenciesesBySide("r").Select(entry => entry.code)));
    }

    /// <summary>When this fails, name what is missing in content/templates/pool.xml.</summary>
    [Theory]
    [InlineData(ActorSide.b)]
    [InlineData(ActorSide.r)]
    public void Whatever_a_card_brings_onto_the_field_is_known_beforehand(ActorSide side)
    {
        const int Level = 9, Ticks = 240, Porter = 50001;
        Services.StartWithContent();
        SubsystemMgrHelper.InitAllSubsystemMgrs();
        var (assets, pool) = (ArenaResourcesManager.get, ArenaObjectsPool.get);
        var parts = SharedBattleTables.Cards.All.Where(card => card.Slot != "").ToLookup(card => card.Slot, card => card.CardCode);
        // What may be loaded whichever card is played: the objects prewarmed at the start, the
        // needs filed under the level, the Porters in both colours and the parts of the Captains,
        // each for both sides.
        var always = assets.Load<PrewarmObjectsHolder>(PrewarmObjectsHolder.OnStart)!.Data.Select(line => line.code)
            .Concat(Needs(Level, ActorSide.b)).Concat(Needs(Level, ActorSide.r)).Concat(new[] { $"{Porter}", $"{Porter}_r" })
            .Concat(parts.SelectMany(slot => slot).SelectMany(code => Needs(code, ActorSide.b).Concat(Needs(code, ActorSide.r)))).ToList();
        var all = Resources.TemplateCodes.ToList();
        // Gathers every prefab that came unannounced, so one failing run names them all instead of
        // stopping at the first.
        var late = new List<string>();
        foreach (var card in RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse))
        {
            // Mirrors and Captain's parts are not played as cards here. Codes up to HighestLevel
            // are left out as well, because the dependency map uses such small numbers for levels,
            // as Needs(Level, ...) does.
            if (SharedBattleTables.Cards.GetCardItem(card, 1) is not { Mirror: false, Slot: null or "", CardCode: > ActorNeeds.HighestLevel })
                continue;
            // An empty pool makes PrefabLoaded speak of this battle alone. Without it, a prefab
            // from an earlier card would be held against this one.
            pool.Clear();
            var battle = ShownBattle.Alone();
            // A Porter on either side gives the card both a friend and a foe, so that effects of
            // fighting appear too.
            battle.Put(Porter, side.Opponent(), 16, 3.5f);
            battle.Put(Porter, side, 14, 3.5f);
            battle.Processor.GetCardManagerBySide(side).UseCardNoDeckCheck(card, 1, new(15000, 3500), battle.World, 0);
            battle.RunTo(Ticks, 1 / 10.0);
            // Many bring something only when they run down.
            foreach (var actor in battle.World.Actors.Where(a => a.Side == side && a.Properties.Hitpoints > 0
                && !AI.IsMainOrSecondaryTower(a.Properties.ActorCode)).ToList())
                actor.ReceiveDamage(100000, actor);
            // RunTo takes the tick to reach, not a number of ticks to add, so this leaves 40 more
            // for whatever the fallen bring.
            battle.RunTo(Ticks + 40, 1 / 10.0);
            late.AddRange(all.Where(pool.PrefabLoaded).Except(always).Except(Needs(card, side)).Select(code => $"{card}: {code}"));
            battle.Renderer.Object.Destroy();
            // One frame lets the destroyed battle go before the next one clears the pool.
            Frames(1);
        }
        // Three Captains show all parts and all Tricks.
        for (var i = 0; i < 3; i++)
        {
            pool.Clear();
            var battle = ShownBattle.Alone();
            battle.Put(Porter, side.Opponent(), 16, 3.5f);
            // Captain i wears the i-th part of each slot. ElementAt throws if a slot offers fewer
            // than three parts.
            var captain = battle.World.CreateActor(AI.MAIN_TOWER_CODE, Level, side, new(14500, 3500), battle.World.Deploy, new()
            {
                HeroData = new()
                {
                    TorsoCode = parts["torso"].ElementAt(i),
                    LeftArmCode = parts["l_arm"].ElementAt(i),
                    RightArmCode = parts["r_arm"].ElementAt(i),
                },
            });
            captain.Activate();
            // The waiting time is set to zero so that the ability can be used at once and its
            // prefabs show up within the ticks that follow.
            captain.AbilityActor()!.ActorData.HeroAbilityReadyIn = 0;
            captain.AbilityActor()!.SetUseAbility();
            battle.RunTo(Ticks, 1 / 10.0);
            captain.ReceiveDamage(100000, captain);
            captain.ReceiveDamage(100000, captain);
            battle.RunTo(Ticks + 40, 1 / 10.0);
            late.AddRange(all.Where(pool.PrefabLoaded).Except(always).Select(code => $"Captain {i}: {code}"));
            battle.Renderer.Object.Destroy();
            Frames(1);
        }
        Assert.True(late.Count == 0, string.Join('\n', late));

        // An unknown code yields null from the manager, which becomes an empty sequence here, so
        // that the callers can chain it freely.
        IEnumerable<string> Needs(int code, ActorSide whose) => assets.GetActorPrefabDependencies($"{code}", $"{whose}")?.Select(pair => pair.code) ?? [];
    }

    [Fact]
    public void The_cards_of_a_lesson_get_ready_even_while_other_loads_pause()
    {
        Services.StartWithContent();
        LoadingHold.Now();
        var preparation = new BattlePreparation(null!);
        // Both lists hold something unusable: "no card" must be skipped without losing the
        // Flarists behind it, and the blue value is a number where a list belongs, which must
        // simply prepare nothing.
        var lesson = new JsonMap { ["prewarm_cards_red"] = new List<object?> { "no card", $"{Flarists}" }, ["prewarm_cards_blue"] = 7 };
        preparation.PrewarmCardsBySideForAcademyLesson(lesson, ActorSide.b);
        preparation.PrewarmCardsBySideForAcademyLesson(lesson, ActorSide.r);

        Await(() => ArenaObjectsPool.get.ContainsFreeObject("50016_r") && WzAudioManager.get.SoundLoaded("Flarist_attack"));
        // The red form has the ending _r. The blue one was not asked for, so its prefab must not
        // have been loaded along with it.
        Assert.False(ArenaObjectsPool.get.PrefabLoaded("50016"));
        Assert.Throws<ArgumentOutOfRangeException>("in_side", () => preparation.PrewarmCardsBySideForAcademyLesson(lesson, default));
    }

    [Fact]
    public void A_card_knows_its_ghost_and_its_sounds()
    {
        Services.StartWithContent();
        var card = $"{Flarists}";
        Assert.Contains(ArenaResourcesManager.get.GetActorPrefabDependencies(card, "b")!, pair => pair.code == "50016.ghost");
        // Superset takes the smaller set first: these three sounds must be there, and further ones
        // are allowed. For the card below the list must match exactly.
        Assert.Superset(new HashSet<string> { "Flarist_deploy", "Flarist_attack", "Flarist_damage" },
            ArenaResourcesManager.get.GetActorSoundsDependencies(card).ToHashSet());
        // It brings nobody.
        const string Encore = "152007";
        Assert.Equal(["Encore_deploy"], ArenaResourcesManager.get.GetActorSoundsDependencies(Encore));
    }
}
