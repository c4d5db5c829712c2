/*
 * Checks when, where and in what state the world puts down actors: waves from buildings,
 * successors of the dead, actors and places given by scripts, copies, random places and carried
 * parts. Each test builds its own Battlefield from named kinds, adds actors, lets ticks pass where
 * needed and compares what then stands in the world. A kind lists only what differs from the
 * common walker, so 100 hit points, a radius of 300 and a speed of 60 hold below unless a kind
 * replaces them.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class SpawnTests
{
    /// <summary>
    /// These fields follow the walker's own in the same script table and so replace them. The word
    /// walker is a script global that holds a code, so a test that uses the hut must also list a
    /// kind of that name.
    /// </summary>
    const string Hut = "IsUnit = false, IsBuilding = true, Speed = 0, Damage = 0, Size = 1, SpawnActorCode = walker";

    /// <summary>
    /// The query runs anew each time it is enumerated and keeps the order of the world's list,
    /// which Skip, Take and Last below rely on.
    /// </summary>
    static IEnumerable<Actor> Walkers(Battlefield field) => field.World.Actors.Where(a => a.Properties.Name == "walker" && !a.ActorData.Dead);

    [Fact]
    public void A_hut_sends_its_people_in_waves()
    {
        // The pause counts from the last of a wave, not from its start: 5, then 5 + 10 = 15, then
        // 15 + 30 = 45, so the pattern repeats after 40 ticks.
        var field = new Battlefield([("walker", ""), ("hut", Hut + ", SpawnNumber = 2, SpawnStartTime = 5, SpawnInterval = 10, SpawnPauseTime = 30")]);
        field.Add("hut", b, 10000, 9000);
        var arrivals = new List<int>();
        for (var tick = 0; tick < 100; tick++)
        {
            var before = Walkers(field).Count();
            field.Run(1);
            if (Walkers(field).Count() > before)
                arrivals.Add(tick);
        }
        Assert.Equal([5, 15, 45, 55, 85, 95], arrivals);
    }

    [Fact]
    public void The_dead_leave_others_behind()
    {
        var field = new Battlefield([("walker", ""), ("hut", Hut + ", DeathSpawnActorCode = walker, DeathSpawnCount = 3")]);
        var hut = field.Add("hut", b, 10000, 9000);
        // The damage equals the hut's 100 hit points, and its successors are there without another
        // tick. They stand 348 from the middle at 0, 120 and 240 degrees, so neighbours are about
        // 602 apart, just over two radii of 300.
        hut.ReceiveDamage(100, hut);
        // Around the middle, so that they don't stand in each other.
        Assert.Equal([new(10348, 9000), new(9826, 9301), new(9826, 8699)], Walkers(field).Select(w => w.DeployPos));
    }

    [Fact]
    public void Scripts_bring_actors_with_as_much_as_cards_do()
    {
        var field = new Battlefield("""
            function bring(w)
                local first = w:GetActorByIndex(0)
                w:CreateActor(walker, 1, 2, { x = 9000, y = 9000 }, w.Deploy, first, nil, nil, false, false, first, 7)
                w:CreateActor(walker, 1, 2, { x = 9000, y = 5000 }, w.Deploy)
            end
            """, ("walker", "ActivationTime = 10"));
        var first = field.Add("walker", b, 2000, 9000);
        field.World.OnTick(0, "bring", field.World);
        field.Run(1);
        // Skip(1) leaves out the walker that Add placed. The last argument of the first call is
        // added to the activation time, 10 + 7 = 17, while the second call, without the optional
        // arguments, gets 10 and neither parent nor target.
        var brought = field.World.Actors.Skip(1).Select(a => (a.Parent, a.ActorData.TargetData.Actor, a.ActorData.NextState.Tick));
        Assert.Equal([(first, first, 17), (null, null, 10)], brought);
    }

    [Fact]
    public void Scripts_place_spawns_by_their_number_and_the_dead_in_the_order_of_their_keys_as_texts()
    {
        var field = new Battlefield("""
            function wave(code, level, position, side, actor)
                return { ["1"] = { code = walker, level = 1, x = position.x + 1000, y = 5000 }, ["2"] = { code = walker, level = 2, x = 6000, y = 6000 } }
            end
            function last(code, level, position, side, actor)
                local left = {}
                for i = 1, 10 do left[i] = { code = walker, x = i * 1000, y = 1000 } end
                return left
            end
            """,
            ("walker", "Speed = 0"), ("hut", Hut + ", SpawnNumber = 2, SpawnInterval = 1, SpawnPauseTime = 1000, SpawnDeployFunc = 'wave', "
                + "DeathSpawnActorCode = walker, DeathSpawnDeployFunc = 'last'"));
        var hut = field.Add("hut", b, 10000, 9000);
        // Three ticks are enough for both of the wave, who come one tick apart, and the pause of
        // 1000 holds back the next wave. Key 1 gives the first 10000 + 1000 = 11000.
        field.Run(3);
        Assert.Equal([new(11000, 5000), new(6000, 6000)], Walkers(field).Select(w => w.DeployPos));

        hut.ReceiveDamage(100, hut);

        // Skip(2) passes over the wave. Sorted as texts, key 10 comes before key 2, hence 1000,
        // 10000, 2000, 3000. A script table promises no order of its own, so the sorting is what
        // makes this repeatable.
        Assert.Equal([1000, 10000, 2000, 3000], Walkers(field).Skip(2).Take(4).Select(w => w.DeployPos.x));
    }

    [Fact]
    public void A_copy_fights_for_the_cloner_and_is_thin()
    {
        var field = new Battlefield("function get_clone_level(cloner, target) return { level = 3 } end",
            ("cloner", "IsUnit = false, IsAreaEffect = true, Hitpoints = 0, LifeDuration = 1, AttackCooldown = 0, RechargeDelay = 0, Damage = 0, "
                + "SplashRadius = 2000, HitsGround = true, Clone = true"),
            ("walker", "ShieldHitpoints = 50"));
        var original = field.Add("walker", b, 10000, 9000);
        field.Add("cloner", b, 10000, 9500);

        field.RunUntil(() => Walkers(field).Count() == 2);

        // The copy joins the list after the original. Its level 3 comes from the script function,
        // although Add made the original at level 1.
        var copy = Walkers(field).Last();
        Assert.Equal((1, 1, true, true, 3), (copy.ActorData.HP, copy.ActorData.NextHP, copy.ActorData.Clone, copy.ActorData.HasShield,
            copy.Properties.ActorLevel));
        // These are the 50 points of the shield, not the 100 hit points beneath it; being copied
        // costs the original nothing.
        Assert.Equal(50, original.ActorData.HP);
    }

    [Fact]
    public void Random_places_are_centres_of_path_cells_and_the_same_for_the_same_tick()
    {
        var kinds = new[] { ("walker", "Speed = 0"), ("rift", "IsUnit = false, IsAreaEffect = true, Hitpoints = 0, LifeDuration = 100, "
            + "SplashRadius = 3000, RandomSpawnPos = true, SpawnActorCode = walker, SpawnNumber = 5, SpawnInterval = 2, SpawnPauseTime = 1000") };
        Int2[] Places()
        {
            var field = new Battlefield(kinds);
            field.Run(7);
            field.Add("rift", b, 10000, 5000);
            field.Run(20);
            return [.. Walkers(field).Select(w => w.DeployPos)];
        }
        var places = Places();
        // Five arrivals two ticks apart fit well into the 20 ticks. Cells are 500 wide, so a
        // centre leaves a remainder of 250 on both axes. The last check repeats the battle in a
        // new field, which would fail if places came from a random source shared between battles.
        Assert.Equal(5, places.Distinct().Count());
        Assert.All(places, p => Assert.Equal((250, 250), (p.x % 500, p.y % 500)));
        Assert.Equal(places, Places());
    }

    [Fact]
    public void Parts_follow_their_carrier_and_fall_with_it()
    {
        var field = new Battlefield("function build(actor) return { children = { { code = gun, level = 1 } } } end",
            ("gun", "Speed = 0, Mass = 0"), ("tank", "InitFunc = 'build'"), ("prey", "Speed = 0, Damage = 0"));
        var tank = field.Add("tank", b, 10000, 9000);
        field.Add("prey", r, 12000, 9000);
        var gun = Assert.Single(tank.Children!);
        field.Run(10);
        Assert.True(tank.x() > 10000);
        // The part may lag by one tick of the carrier's movement, 60 at this speed, but may not
        // run ahead.
        Assert.InRange(gun.x(), tank.x() - 60, tank.x());
        Assert.DoesNotContain(gun, field.World.ActorsForPhysics);

        tank.ReceiveDamage(100, tank);
        field.Run(1);

        Assert.True(gun.ActorData.Dead);
    }
}
