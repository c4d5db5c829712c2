/*
 * Plays long, busy battles and compares a hash of the state after each tick. Begin sets up one
 * battle completely from a seed and a rule version, with towers, arrivals and script calls all
 * scheduled beforehand, so two calls with equal arguments give the same fight. Play turns such a
 * battle into its list of hashes. One test then repeats the fight with random returns to
 * checkpoints, and the other steps two battles alternately to reveal state they might share.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

/// <summary>Long fights of all <see cref="Fighters"/>. Whatever happens to the order of their ticks, they must come out the same.</summary>
public class DeterminismTests
{
    const int Length = 3000;

    /// <summary>What a mode of its own may change in the middle of a battle.</summary>
    const string Rebuilding = """

        function rebuild(side)
            world:RegisterStar(side, false)
            local crowd = world:GetActorClusters(side)[1]
            if crowd then
                world:CreateTowers(side, nil, crowd.Center, { x = 12000, y = 4000 }, { x = 12000, y = 14000 }, 1)
            end
        end

        function flinch(side)
            for _, actor in ipairs(world.Actors) do
                if actor.Side == side and actor:HasHP() and actor:ReceivedDamageSinceLastCheck() then
                    actor:SetHP(actor.HP + 1 + actor:GetPrismaticState())
                end
            end
        end
        """;

    /// <summary>A fight for which all arrivals are known before it begins.</summary>
    static Battlefield Begin(uint seed, int rules = BattleContext.NewestRules)
    {
        var field = new Battlefield(Fighters.All, Fighters.Script + Rebuilding, s => new(s, new([], [])) { RuleVersion = rules });
        field.World.CreateTowers(r, field.GetCardManagerBySide(r).EnergyMgr, new(29000, 9000), new(25500, 14500), new(25500, 3500), 1, null);
        field.World.CreateTowers(b, field.GetCardManagerBySide(b).EnergyMgr, new(3000, 9000), new(6500, 14500), new(6500, 3500), 1, null);
        Fighters.Invite(field.World, Length, new MersenneTwister(seed));
        field.World.OnTick(700, "rebuild", 1);
        field.World.OnTick(900, "rebuild", 2);
        // The side alternates with the tick: 50 gives side 2, 100 gives side 1, 150 side 2 again.
        // The script's damage check also clears what it reads, so these calls change state that a
        // checkpoint has to bring back.
        for (var tick = 50; tick < Length; tick += 50)
            field.World.OnTick(tick, "flinch", 1 + tick / 50 % 2);
        return field;
    }

    static ulong[] Play(Battlefield field, int from = 0) =>
        [.. Enumerable.Range(from, Length - from).Select(_ =>
        {
            field.Run(1);
            return field.Hash();
        })];

    [Theory]
    [InlineData(1, BattleContext.NewestRules)]
    [InlineData(2, BattleContext.NewestRules)]
    [InlineData(3, 29)] // the older collisions and ways
    [InlineData(4, 24)]
    public void Going_back_to_any_checkpoint_changes_nothing_that_follows(uint seed, int rules)
    {
        var expected = Play(Begin(seed, rules));
        // All hashes must differ, or a hash that misses changes could agree with itself and prove
        // nothing.
        Assert.Equal(Length, expected.Distinct().Count());

        var field = Begin(seed, rules);
        var random = new Random((int)seed);
        field.SafePoints = true; // a checkpoint every thirty ticks
        // A restore moves CurrentTick backwards, so the loop is bound to the tick and not to the
        // number of steps, which ends up larger.
        for (var steps = 0; field.World.CurrentTick < Length; steps++)
        {
            field.Run(1);
            Assert.True(expected[field.World.CurrentTick - 1] == field.Hash(), $"tick {field.World.CurrentTick - 1} after {steps} steps");
            // About one step in 25 is followed by a restore. The seeded generator makes a failure
            // repeatable.
            if (random.Next(25) == 0)
                field.BackupManager.RestoreBackup("test");
        }
    }

    [Fact]
    public void Two_battles_in_one_process_do_not_feel_each_other()
    {
        var (first, second) = (Play(Begin(5)), Play(Begin(6, 29)));
        var (one, other) = (Begin(5), Begin(6, 29));
        // The first battle gets a lead of 700 ticks, so the two are at different ages and under
        // different rules whenever they alternate. Hence the second is compared at tick - 700.
        one.Run(700);

        for (var tick = 700; tick < Length; tick++)
        {
            one.Run(1);
            other.Run(1);
            Assert.Equal(first[tick], one.Hash());
            Assert.Equal(second[tick - 700], other.Hash());
        }
    }
}
