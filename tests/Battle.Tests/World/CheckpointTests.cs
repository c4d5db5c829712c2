/*
 * Checks that a battle can return to a checkpoint and go on as if what followed had not happened:
 * actors, callbacks, stars and energy. The tests run a small Battlefield for some ticks, let
 * TakeCheckpoint allow a checkpoint in a single tick, change something and then restore. Others
 * look at when a checkpoint may be taken, at ticks that must wait, and at what a tick removes or
 * allocates. Lua's count keeps its value through a restore, so it tells how often a callback
 * really ran.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class CheckpointTests
{
    /// <summary>
    /// tell leaves a trace that C# can read through Count, and save asks for a checkpoint from
    /// within a tick. The walker neither moves nor hurts, so what happens in a test comes from the
    /// test.
    /// </summary>
    readonly Battlefield field = new("""
        count = 0
        function tell(by) count = count + by end
        function save(w) w:TryCreateCheckpoint() end
        """, ("walker", "Speed = 0, Damage = 0"));

    int Count() => field.Context.Scripts["count"].Read<int>();

    /// <summary>A checkpoint before the coming tick, which runs too.</summary>
    void TakeCheckpoint()
    {
        // Leaving this on would let later ticks take newer checkpoints, and a restore would no
        // longer reach the wanted one.
        field.SafePoints = true;
        field.Run(1);
        field.SafePoints = false;
    }

    [Fact]
    public void A_tick_that_has_to_wait_changes_nothing()
    {
        // The amounts 1 and 10 show in the sum which callbacks ran: 11 means both, once each.
        field.World.OnTick(0, "tell", 1);
        field.World.OnTick(0, "tell", 10);
        var before = field.Hash();
        field.CommandsAreMissing = true;

        Assert.False(field.World.Tick(1, field, false));
        Assert.Equal((0, before, 0), (Count(), field.Hash(), field.World.CurrentTick));

        field.CommandsAreMissing = false;
        Assert.True(field.World.Tick(1, field, false));
        Assert.Equal(11, Count());
        Assert.False(field.World.Tick(1, field, false)); // the limit
    }

    /// <summary>
    /// The rows fail on an unknown actor code, on a number where a position belongs and on a plain
    /// error. Each time the tick must still be completed.
    /// </summary>
    [Theory]
    [InlineData("w:CreateActor(999, 1, 1, { x = 5000, y = 5000 }, w.Deploy, nil)")]
    [InlineData("w:CreateActor(walker, 1, 1, 5, w.Deploy, nil)")]
    [InlineData("error('no')")]
    public void A_script_that_fails_does_not_stop_the_battle(string line)
    {
        var faulty = new Battlefield($"function fail(w) {line} end", ("walker", ""));
        faulty.World.OnTick(0, "fail", faulty.World);
        faulty.Run(1);
        Assert.Equal(1, faulty.World.CurrentTick);
    }

    [Fact]
    public void What_came_after_the_checkpoint_is_gone_and_comes_again_alike()
    {
        field.Run(40);
        // The checkpoint stands at tick 40, and the world goes on to 41. What is added from here
        // on must vanish with the restore.
        TakeCheckpoint();
        var walker = field.Add("walker", b, 10000, 9000);
        var tower = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);
        field.World.OnTick(45, "tell", 1);
        field.World.OnBattleEnded("tell", 100);
        field.Run(10);
        Assert.Equal(1, Count());

        field.BackupManager.RestoreBackup("test");

        Assert.Equal((40, 40), (field.World.CurrentTick, field.World.CheckPointTick));
        Assert.True(walker.RemoveMe);
        Assert.Empty(field.World.Actors);
        Assert.Empty(field.World.SecondaryTowers);
        // Runs past tick 45 and ends the battle, so a callback left over would be heard: the count
        // would become 2 or more, not stay at 1.
        field.Run(10);
        field.World.EndBattle(50);
        Assert.Equal(1, Count());
        // Indices are handed out again from where they stood at the checkpoint. They follow the
        // order of creation only, so a walker can get the one that the tower had.
        Assert.Equal(walker.ActorIndex, field.Add("walker", b, 10000, 9000).ActorIndex);
        Assert.Equal(tower.ActorIndex, field.Add("walker", b, 11000, 9000).ActorIndex);
    }

    [Fact]
    public void A_star_won_in_the_checkpoints_own_tick_is_won_again_and_not_twice()
    {
        var tower = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);
        field.Run(40);
        TakeCheckpoint();
        for (var i = 0; i < 2; i++)
        {
            // The tower stood before the checkpoint, so each restore gives it back its life and
            // takes the star away. The second round then shows that the star isn't counted on top
            // of the first.
            field.BackupManager.RestoreBackup("test");
            Assert.Equal(0, field.World.GetStarsBySide(b));
            tower.ReceiveDamage(1000, tower);
            field.Run(1);
            Assert.Equal(1, field.World.GetStarsBySide(b));
        }
    }

    [Fact]
    public void What_was_won_after_the_end_is_taken_back()
    {
        field.Run(40);
        foreach (var side in new[] { r, b })
        {
            var tower = field.AddTower(AI.SECONDARY_TOWER_CODE, side, side == r ? 25500 : 6500, 3500);
            tower.ReceiveDamage(1000, tower);
        }
        Assert.Equal((1, 1), (field.World.GetStarsBySide(b), field.World.GetStarsBySide(r)));
        // Both towers fell at tick 40, so an end at 39 leaves neither side a star.
        field.World.EndBattle(39);
        Assert.Equal((0, 0), (field.World.GetStarsBySide(b), field.World.GetStarsBySide(r)));
    }

    [Fact]
    public void Energy_goes_back_with_the_world_and_reservations_are_free()
    {
        var energy = field.GetCardManagerBySide(b).EnergyMgr;
        energy.Init(3, 10, 56, -1, -1);
        var told = 0;
        field.BackupManager.Restored += () => told++;
        field.Run(40);
        TakeCheckpoint();
        var before = energy.Energy;
        // Two are spent and one more is only set aside. After the restore the spending is undone
        // and the reservation dropped, so both numbers equal the one from before.
        energy.UseEnergy(2, field.World);
        energy.ReserveEnergy(1);

        field.BackupManager.RestoreBackup("test");

        Assert.Equal((before, before, 1), (energy.Energy, energy.EffectiveEnergy, told));
    }

    /// <summary>
    /// At tick 10 the request is refused and the checkpoint stays at 0; at 30 it is granted.
    /// </summary>
    [Theory]
    [InlineData(10, 0)] // too young
    [InlineData(30, 30)]
    public void Checkpoints_keep_a_distance(int ticks, int checkpoint)
    {
        field.Run(ticks);
        TakeCheckpoint();
        Assert.Equal(checkpoint, field.World.CheckPointTick);
    }

    [Fact]
    public void Replays_never_go_back()
    {
        var replay = new Battlefield([("walker", "")], backups: false);
        replay.Run(5);
        replay.BackupManager.RestoreBackup("test");
        Assert.Equal(5, replay.World.CurrentTick);
    }

    /// <summary>
    /// The script asks during a tick, and the checkpoint is made for the one that follows, hence 41
    /// for 40. A 0 means that the request was refused.
    /// </summary>
    [Theory]
    [InlineData(40, true, 41)]
    [InlineData(25, true, 26)] // sooner than the battle takes one by itself
    [InlineData(15, true, 0)]
    [InlineData(40, false, 0)] // a late command could still come for an earlier tick
    public void A_script_may_ask_for_a_checkpoint_where_no_command_can_come_late(int tick, bool offline, int checkpoint)
    {
        field.World.OnTick(tick, "save", field.World);
        for (var i = 0; i < 50; i++)
            field.World.Tick(int.MaxValue, field, offline);
        Assert.Equal(checkpoint, field.World.CheckPointTick);
    }

    [Fact]
    public void The_long_dead_leave_the_battle_but_fallen_towers_are_remembered()
    {
        var tower = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);
        var walker = field.Add("walker", b, 10000, 9000);
        field.Run(5);
        tower.ReceiveDamage(1000, walker);

        // The tower falls at tick 5. It is still among the actors at 16 and gone at 18, while the
        // list of towers keeps it.
        field.Run(11);
        Assert.Contains(tower, field.World.Actors);
        field.Run(2);

        Assert.DoesNotContain(tower, field.World.Actors);
        Assert.Contains(tower, field.World.SecondaryTowers);
    }

    [Fact]
    public void A_tick_in_which_nobody_comes_or_goes_allocates_nothing()
    {
        var crowd = new Battlefield([("walker", "Hitpoints = 1000000, ScanRange = 15000")]);
        // Both sides are spread without chance: x grows by 250, and y jumps about between 4000 and
        // 13999. With a million hitpoints none of them dies while it is measured.
        for (var i = 0; i < 60; i++)
            crowd.Add("walker", i % 2 == 0 ? b : r, 8000 + i * 250, 4000 + i * 3001 % 10000);
        crowd.Run(1000); // until all have met and all ways are known
        // Only this thread's allocations are counted, so tests that run beside this one don't
        // disturb the result.
        var before = GC.GetAllocatedBytesForCurrentThread();

        for (var i = 0; i < 200; i++)
            crowd.World.Tick(int.MaxValue, crowd, false);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
