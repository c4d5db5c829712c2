namespace Vorrak;

/// <summary>Where two runs of one battle went apart, and the first actor that differs, as both have it.</summary>
public readonly record struct Difference(int Tick, string Undisturbed, string Disturbed);

/// <summary>
/// Fights a duel again as one player's machine does over a bad line: it runs ahead, falls behind, and goes back whenever a command
/// comes late. Every tick that the server has confirmed must be that of the undisturbed battle.
/// </summary>
sealed class Disturbance(Duels duels, DuelResult duel)
{
    /// <summary>Many times what even the worst line needs.</summary>
    const int MostSteps = 100_000;

    const int FurthestBehind = 60;

    public Difference? FindDifference()
    {
        if (FirstDifference(watched: -1, []) is not { } tick)
            return null;
        List<string> disturbed = [], undisturbed = [];
        FirstDifference(tick, disturbed);
        var battle = duels.Refight(duel);
        while (battle.AIInst.CurrentTick <= tick)
            battle.ExecuteTick(int.MaxValue);
        Describe(battle.AIInst, undisturbed);
        for (var i = 0; i < Math.Max(disturbed.Count, undisturbed.Count); i++)
            if (disturbed.ElementAtOrDefault(i) != undisturbed.ElementAtOrDefault(i))
                return new(tick, undisturbed.ElementAtOrDefault(i) ?? "nobody", disturbed.ElementAtOrDefault(i) ?? "nobody");
        return new(tick, "energy, stars or scripts", "energy, stars or scripts");
    }

    /// <param name="watched">The tick after which the actors are written down.</param>
    int? FirstDifference(int watched, List<string> actors)
    {
        var chance = Duels.ChanceFor(~duel.Seed);
        var line = new BadLine(duel.Commands, duel.Ticks, chance);
        var player = new LocalPlayer(chance.Next(2) == 0 ? duel.Start.blue_name : duel.Start.red_name, null);
        var battle = duels.NewBattle(offline: false, new() { Room = line, Player = player, Chance = chance });
        var (world, manager) = (battle.AIInst, battle.BattleManager);
        manager.onBattleChanged += battle.StartBattle;
        manager.InitBattleWithChanges(duel.Start);

        var hashes = new ulong[duel.Ticks];
        var compared = 0;
        battle.TickDone += () =>
        {
            hashes[world.CurrentTick - 1] = battle.Hash();
            if (world.CurrentTick - 1 == watched)
                Describe(world, actors);
        };
        battle.BackupManager.Restored += () => compared = Math.Min(compared, world.CurrentTick);

        for (int step = 0, lead = 0; step < MostSteps && compared < duel.Ticks; step++)
        {
            line.Step();
            if (chance.Next(50) == 0)
                lead = chance.Next(-FurthestBehind, RealtimeBattleManager.TICKS_AHEAD);
            var goal = Math.Min(line.Tick + lead, duel.Ticks);
            while (world.CurrentTick < goal && battle.ExecuteTick(manager.MaxTickAhead)) { }
            for (var confirmed = manager.ActionsManager.HaveAllCommands() ? battle.GetApprovedTick() : 0; compared < confirmed; compared++)
                if (hashes[compared] != duel.Hashes[compared])
                    return compared;
        }
        return compared < duel.Ticks ? compared : null;
    }

    static void Describe(AI world, List<string> actors)
    {
        actors.Clear();
        foreach (var actor in world.Actors)
        {
            var hash = new StateHash();
            actor.AddTo(ref hash);
            actors.Add($"{actor.ActorIndex} {actor} {actor.ActorData.NextState.LogicalState.Type()} at {actor.Position}, {actor.ActorData.HP} HP, "
                + $"state {hash.Value:x16}");
        }
    }
}
