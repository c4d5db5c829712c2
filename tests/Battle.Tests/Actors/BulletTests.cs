/*
 * Lets an archer shoot, and checks whom the different kinds of bullets hit, and how often. Shoot
 * builds the field and runs it until the first arrow is in the air; the tests then mostly let the
 * arrows fly to their end and compare the hitpoints left. Archer and prey do no damage themselves,
 * so what is missing comes from arrows. The test with a script builds its own field, as it needs a
 * function there.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class BulletTests
{
    const string Still = "Speed = 0, Damage = 0";
    const string Archer = "Damage = 0, BulletCode = arrow, AttackRange = 4000";
    const string Bullet = "IsUnit = false, IsBullet = true, OnlyEnemies = true, Hitpoints = 0, CollisionRadius = 0, AttackRange = 100, "
        + "AttackCooldown = 0, RechargeDelay = 0, Speed = 400";

    /// <summary>
    /// The prey is added in the order given, which is also the order in which Hitpoints lists it.
    /// </summary>
    static (Battlefield, Actor) Shoot(string arrowIs, params (int X, int Y)[] prey)
    {
        var field = new Battlefield([("archer", Archer), ("arrow", $"{Bullet}, {arrowIs}"), ("prey", Still)]);
        var archer = field.Add("archer", b, 10000, 9000);
        foreach (var (x, y) in prey)
            field.Add("prey", r, x, y);
        // Stops at the shot and not at the hit, so that a test can still change something while
        // the arrow flies.
        field.RunUntil(() => Arrows(field).Any());
        return (field, archer);
    }

    /// <summary>Until the last one has hit, which is a tick after its end.</summary>
    static void LetArrowsFly(Battlefield field)
    {
        field.RunUntil(() => !Arrows(field).Any());
        field.Run(1);
    }

    /// <summary>
    /// A bullet that has ended may still be among the actors, so the dead ones are left out.
    /// </summary>
    static IEnumerable<Actor> Arrows(Battlefield field) => field.World.Actors.Where(a => a.Properties.IsBullet && !a.ActorData.Dead);
    static int[] Hitpoints(Battlefield field) => [.. field.World.Actors.Where(a => a.Properties.Name == "prey").Select(a => a.ActorData.HP)];

    /// <summary>
    /// A homing arrow takes its damage off NextHP when it is shot, and off HP only when it arrives.
    /// Targets are chosen by NextHP, so a second archer wastes no shot on prey that has 100 left
    /// but will have 0.
    /// </summary>
    [Fact]
    public void Who_is_as_good_as_dead_is_no_target_for_others()
    {
        var (field, _) = Shoot("Homing = true, Damage = 100", (13000, 9000));
        var prey = field.World.Actors.Single(a => a.Properties.Name == "prey");
        Assert.Equal((100, 0), (prey.ActorData.HP, prey.ActorData.NextHP));
        Assert.False(field.Add("archer", b, 11000, 12000).IsValidTarget(prey, false));

        field.RunUntil(() => prey.ActorData.Dead);
    }

    [Fact]
    public void A_plain_bullet_flies_to_where_its_target_was()
    {
        var (field, _) = Shoot("SplashRadius = 500, AoeToGround = true", (13000, 9000));
        var prey = field.World.Actors.Single(a => a.Properties.Name == "prey");
        // The prey has no speed, so its next place is set by hand: 2000 away from where the arrow
        // was aimed, and far outside the splash of 500.
        prey.ActorData.NextState.Destination = new(13000, 11000);

        LetArrowsFly(field);

        Assert.Equal(100, prey.ActorData.HP);
    }

    /// <summary>
    /// The first target counts as one of the three, so the fourth in the row stays at 100. Nobody
    /// is down to 80, as a chain that went back would leave them.
    /// </summary>
    [Fact]
    public void A_chain_goes_on_to_the_nearest_one_that_it_has_not_hit()
    {
        var (field, _) = Shoot("Homing = true, ChainTargets = 3, Damage = 10", (13000, 9000), (14000, 9000), (15000, 9000), (16000, 9000));

        LetArrowsFly(field);

        Assert.Equal([90, 90, 90, 100], Hitpoints(field));
    }

    /// <summary>
    /// The archer's own tower is 2500 from the only prey, much nearer than both enemy towers. It
    /// would be next if the chain went by distance alone.
    /// </summary>
    [Fact]
    public void A_chain_spares_the_towers_of_its_own_side()
    {
        var (field, _) = Shoot("Homing = true, ChainTargets = 3, Damage = 10", (13000, 9000));
        var own = field.AddTower(AI.SECONDARY_TOWER_CODE, b, 13000, 11500);
        field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 14500);
        field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);

        LetArrowsFly(field);

        Assert.Equal(1000, own.ActorData.HP);
    }

    /// <summary>
    /// It rolls from x = 10000 to 15000 along y = 9000. The second is 300 beside that line and is
    /// touched, the third is 1500 beside it, and the last stands beyond the range. The arrow
    /// overlaps a body for several ticks, yet takes 10 only once.
    /// </summary>
    [Fact]
    public void What_rolls_hits_everybody_on_its_way_once()
    {
        var (field, _) = Shoot("ProjectileRadius = 500, ProjectileRange = 5000, AoeToGround = true, Damage = 10", (13000, 9000), (14000, 9300),
            (14500, 10500), (18000, 9000));

        LetArrowsFly(field);

        Assert.Equal([90, 90, 100, 100], Hitpoints(field));
    }

    /// <summary>
    /// Both stand in its way, as in the test before, but DeadOnCollision ends it at the first. The
    /// 10 are the damage an arrow has when none is given.
    /// </summary>
    [Fact]
    public void What_stops_at_a_body_hits_only_the_first()
    {
        var (field, _) = Shoot("ProjectileRadius = 500, ProjectileRange = 5000, AoeToGround = true, DeadOnCollision = true", (13000, 9000), (14000, 9000));

        LetArrowsFly(field);

        Assert.Equal([90, 100], Hitpoints(field));
    }

    [Fact]
    public void A_boomerang_hits_once_on_each_way_and_comes_back()
    {
        var (field, archer) = Shoot("ProjectileRadius = 500, ProjectileRange = 4000, AoeToGround = true, Boomerang = true", (13000, 9000));
        // The turn is the moment to look: the way out has cost 10 by then, and the way back
        // nothing yet.
        field.RunUntil(() => Arrows(field).Any(a => a.ActorData.BoomerangBack));
        Assert.Equal([90], Hitpoints(field));

        var back = Arrows(field).Single();
        field.RunUntil(() => back.ActorData.Dead);

        Assert.Equal([80], Hitpoints(field));
        // It need not end exactly at the archer, only within 1500. Squares are compared, which
        // spares the root.
        Assert.True(back.Position.GetDistanceSquared(archer.Position) < 1500 * 1500);
    }

    /// <summary>
    /// BulletsDeployFunc names a Lua function, and each entry of the table it returns becomes a
    /// shot. For i = 1, 2, 3, dir_y is -500, 0 and 500, with the same dir_x.
    /// </summary>
    [Fact]
    public void A_script_can_fan_out_the_shots()
    {
        var field = new Battlefield("""
            function fan(actor)
                local shots = {}
                for i = 1, 3 do
                    shots[i] = { has_dir = true, dir_x = 1000, dir_y = (i - 2) * 500 }
                end
                return shots
            end
            """,
            ("archer", Archer + ", BulletsDeployFunc = 'fan'"),
            ("arrow", Bullet + ", ProjectileRadius = 200, ProjectileRange = 5000, AoeToGround = true"), ("prey", Still));
        field.Add("archer", b, 10000, 9000);
        field.Add("prey", r, 13000, 9000);

        field.RunUntil(() => Arrows(field).Any());
        field.Run(5);

        // The arrows come in the order of the script's table, so the middle one has to be exactly
        // on the archer's line, with one more than 500 to each side.
        var ys = Arrows(field).Select(a => a.y()).ToArray();
        Assert.True(ys is [< 8500, 9000, > 9500], string.Join(' ', ys));
    }
}
