using System.Text;

namespace Vorrak;

/// <summary>
/// Keeps what happened in one battle, line by line, as it was finally simulated. All machines write the same lines,
/// so two logs of one battle can be compared.
/// </summary>
public sealed class ArenaBattleLogger
{
    const int PagesOfABattle = 64;

    readonly LogTape tape = new();
    LogTape.Place saved;
    int? battleEndedTick;
    Task<string>? text;

    /// <summary>The whole text; null until the battle is over. Who asks before <see cref="IsWritten"/> waits for it.</summary>
    public string? BattleLog => text?.GetAwaiter().GetResult();

    /// <summary>Nothing can be added any more.</summary>
    public bool IsClosed => text != null;

    public bool IsWritten => text is { IsCompleted: true };

    /// <summary>Takes the memory for a battle of usual length before it begins.</summary>
    internal void SetAside() => tape.SetAside(PagesOfABattle);

    /// <summary>Appends a line and gives it its number.</summary>
    public void Add(ActorLogItem line)
    {
        if (!IsClosed)
            tape.Add(line);
    }

    public void AddEnergyLog(int tick, ActorSide side, int energy) => Add(new() { Tick = tick, Side = side, EnergyLog = true, Energy = energy });

    /// <summary>Where an actor is, what it left and what it does now.</summary>
    public void AddActorLog(Actor actor, int tick)
    {
        ref var data = ref actor.ActorData;
        Add(new()
        {
            Tick = tick,
            Side = actor.Side,
            ActorCode = actor.Properties.ActorCode,
            ActorLevel = actor.Properties.ActorLevel,
            ActorName = actor.Properties.Name,
            ActorId = actor.ActorIndex,
            FromState = Enum.GetName(data.NextState.LogicalStatePrevious.Type()),
            ToState = Enum.GetName(data.NextState.LogicalState.Type()),
            X = actor.x(),
            Y = actor.y(),
            HP = data.HP,
            NextHP = data.NextHP,
            TargetID = data.TargetData.Actor?.ActorIndex ?? -1,
            Buffs = actor.BuffsManager.ToString(),
            M = data.NextState._debugLastM,
            PathPoint = data.PathPoint,
        });
    }

    /// <summary>A card whose actors are about to appear.</summary>
    public void AddDeployLog(int tick, ActorSide side, ActorConfig actor, string name, Int2 position) =>
        Add(new()
        {
            Tick = tick,
            Side = side,
            ActorCode = actor.ActorCode,
            ActorLevel = actor.ActorLevel,
            ActorName = name,
            ActorId = -1,
            FromState = "BEFORE_DEPLOY",
            X = position.x,
            Y = position.y,
            TargetID = -1,
        });

    /// <summary>A command that was refused.</summary>
    public void AddRefusedCardLog(int tick, ActorSide side, int cardCode, int level, Int2 position, string message) =>
        Add(new()
        {
            Tick = tick,
            Side = side,
            ActorCode = cardCode,
            ActorLevel = level,
            ActorId = -1,
            X = position.x,
            Y = position.y,
            TargetID = -1,
            Message = message
        });

    internal void Checkpoint() => saved = tape.End;

    /// <summary>Drops what was written since the checkpoint; those ticks will write it again.</summary>
    internal void Rollback()
    {
        if (IsClosed)
            return;
        tape.End = saved;
        battleEndedTick = null;
    }

    public void AddBattleEndedTick(int tick) => battleEndedTick = tick;

    /// <summary>Closes the log, and has another thread make its text: of a long battle that takes longer than a frame.</summary>
    /// <param name="ruleVersion">The rules by which the battle was simulated.</param>
    public void Flush(int ruleVersion)
    {
        if (IsClosed)
        {
            wzLog.Warn(this, "Flush called second time");
            return;
        }
        if (battleEndedTick == null)
            wzLog.Warn(this, "Flush called, AddBattleEndedTick not");
        var end = battleEndedTick ?? 0;
        text = Task.Run(() => Write(end, ruleVersion));
    }

    string Write(int endTick, int ruleVersion)
    {
        var text = new StringBuilder();
        foreach (var line in tape.Read())
            line.AppendTo(text);
        text.Append($"\nBattle Ended Tick {endTick}\nBattle AI Version {ruleVersion}\nAI Version {BattleContext.NewestRules}");
        return text.ToString();
    }
}
