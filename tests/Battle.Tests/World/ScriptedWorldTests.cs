/*
 * Runs short Lua scripts against a live battle and lets their own assert calls do most of the
 * checking. Run publishes the field's world as the global named world, then compiles and loads the
 * script, so a failed assertion surfaces as an exception in the test. Where time has to pass, a
 * test runs the field between two scripts; globals set through Scripts remain visible to both. The
 * last test checks the opposite: members withheld from scripts must be refused with a message that
 * names them.
 */
namespace Vorrak.Tests;

/// <summary>What a mode's script can do with the world of a battle.</summary>
public class ScriptedWorldTests
{
    readonly Battlefield field = new([("walker", "CollisionRadius = 500"), ("hut", "IsUnit = false, IsBuilding = true, Size = 2, Speed = 0, Damage = 0")]);

    [Fact]
    public void It_places_as_cards_do()
    {
        // The hut has size 2 around 10000, 6000, so it covers tile 9, 5, which the script below
        // expects to be closed.
        field.Add("hut", ActorSide.b, 10000, 6000);
        // Out parameters arrive as further return values, such as middle and place. The map of
        // destroyed towers knows nothing of the hut, so tile 9, 5 is open there and closed in the
        // current map. Sixteen coordinates at distance 2 are the rim of a 5 by 5 square. The two
        // filling calls append to the same ring table: two places first, then the vector 100, 0
        // turned by 90 degrees into 0, 100.
        Run("""
            local config = world:CreateActor(walker, 1, 1, { x = 5000, y = 5000 }, world.Deploy).Properties
            local places, middle = world:GetDeployPositions(config, 2, 0, 1, { x = 10000, y = 9000 }, true, false)
            assert(#places == 2 and places[1].Position.y == 9502 and places[2].Code == walker and places[2].TickOffset == -1 and middle.x == 10000)

            local map = world:GetCurrentDeployMap(1, false, true)
            assert(map[14][6] and not map[15][6] and not map[9][5] and world:GetMapForTowersDestroyed(0, false, false)[9][5])
            assert(world:IsPositionValid(map, { x = 12, y = 6 }, 1, 1) and not world:IsPositionValid(map, { x = 9, y = 5 }, 1, 1))
            local found, place = world:FixDeployPosition(map, { x = 9500, y = 5500 }, 1, 1)
            assert(found and (place.x == 8500 or place.y == 4500))
            assert(#world:GetCoordsAround({ x = 3, y = 3 }, 2) == 16 and world:GetDeployVector(500, 3).x == 579)

            local ring = {}
            world:FillDeployPositions(2, 500, { x = 10000, y = 9000 }, 1, 90, 180, ring)
            world:AddDeployPositions(1, { x = 0, y = 0 }, { x = 100, y = 0 }, 0, 90, ring)
            assert(#ring == 3 and ring[2].y == 8498 and ring[3].x == 0 and ring[3].y == 100)
            """);
    }

    [Fact]
    public void It_builds_lights_gives_stars_and_sees_crowds()
    {
        // A star registered against side 2 is credited to blue. The three walkers stand at x 6000,
        // 7000 and 8000, just far enough apart for their radius of 500 not to overlap.
        Run("""
            world:CreateTowers(2, nil, { x = 29000, y = 9000 }, { x = 25500, y = 14500 }, { x = 25500, y = 3500 }, 1)
            assert(#world.SecondaryTowers == 2 and #world.ActorsForPhysics == 3 and world:GetTowersDestroyed(1) == 0)
            world:RegisterStar(2, false)
            assert(world.BlueStarsData.StarsCount == 1 and world.RedStarsData.StarsCount == 0)
            for i = 1, 3 do world:CreateActor(walker, 1, 1, { x = 5000 + 1000 * i, y = 5000 }, world.Deploy, nil, nil, nil, false, true) end
            """);
        field.Run(2);
        // The middle of the three is 7000, with a tolerance of 100 for what they walked in two
        // ticks; the outer ones stand about 1000 from it.
        Run("""
            local crowds = world:GetActorClusters(1)
            assert(#crowds == 1 and #crowds[1].Actors == 3)
            assert(math.abs(crowds[1].Center.x - 7000) < 100 and crowds[1].Radius > 900)
            """);
    }

    [Fact]
    public void Its_actors_tell_how_they_fare()
    {
        const string Still = "Speed = 0, Hitpoints = 9000";
        // This local field replaces the shared one, because these actors need abilities of their
        // own.
        var field = new Battlefield([("ray", Still + ", VariableDamage2 = 20, VariableDamageTime1 = 30, VariableDamageTime2 = 300, AttackRange = 3000, "
            + "ProjectileRange = 3000, ProjectileRadius = 500"), ("trap", Still + ", HidesWhenNotAttacking = true, HideTime = 5"), ("prey", Still)]);
        // Each actor becomes a script global, the_ray for example, so the scripts need not search
        // for it.
        foreach (var (name, side, x, y) in new[] { ("ray", ActorSide.b, 8000, 8000), ("trap", ActorSide.b, 9500, 6000), ("prey", ActorSide.r, 9500, 8000) })
            field.Context.Scripts[$"the_{name}"] = field.Add(name, side, x, y);
        // The trap is 2500 from the ray, less than its range of 3000, and still does not count as
        // within projectile range, so distance alone does not decide.
        Run("""
            assert(the_ray:TargetIsWithinPrjectileRange(the_prey) and not the_ray:TargetIsWithinPrjectileRange(the_trap))
            assert(the_ray:GetPrismaticState() == 0 and the_trap:GetHidingProgress() == 1 and not the_prey:ReceivedDamageSinceLastCheck())
            assert(the_prey:GetMainTowerActivationTimeInSec() == 3.5)
            """, field);
        field.Run(100);
        // By now the ray has moved up one state and the trap has come out of hiding. The damage
        // question is asked twice on purpose: the first call answers true and clears the mark, so
        // the second answers false.
        Run("""
            assert(the_ray:NearTargetAndValid(false) and not the_trap:NearTargetAndValid(false))
            assert(the_ray:GetPrismaticState() == 1 and the_trap:GetHidingProgress() == 0 and the_ray:GetDamagePoint(true).x == 8000)
            assert(the_prey:ReceivedDamageSinceLastCheck() and not the_prey:ReceivedDamageSinceLastCheck())
            """, field);
    }

    [Theory]
    [InlineData("world:Tick()", "AI offers scripts no Tick")]
    [InlineData("local log = world.BattleLogger", "AI offers scripts no BattleLogger")]
    [InlineData("world.CurrentTick = 5", "AI lets no script set its CurrentTick")]
    [InlineData("world.GameSettings.X3EnergyTik = 5", "GameModeSettings lets no script set its X3EnergyTik")]
    public void It_hears_clearly_what_is_not_for_scripts(string script, string answer) =>
        Assert.Contains(answer, Assert.Throws<ScriptException>(() => Run(script)).Message);

    void Run(string script) => Run(script, field);

    static void Run(string script, Battlefield field)
    {
        // The global must be set before loading, because loading runs the script at once.
        field.Context.Scripts["world"] = field.World;
        field.Context.Scripts.Load(ScriptHost.Compile(script, "test"));
    }
}
