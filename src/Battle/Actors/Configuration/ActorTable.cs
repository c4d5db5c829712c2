using System.Collections.Concurrent;

namespace Vorrak;

/// <summary>
/// The properties of all actors at all levels, asked from the configuration's scripts when they are first needed.
/// Any thread may ask, so that all battles under one configuration can share it.
/// </summary>
/// <param name="askCommand">Tells the properties of an actor at a level where scripts don't.</param>
public sealed class ActorTable(ScriptHost scripts, CardTable cards, Func<int, int, JsonMap?> askCommand)
{
    const string ACTOR_DATA_FUNC = "get_actor_data";
    const string GET_CLONE_LEVEL_BY_RARITY_FUNC_NAME = "get_clone_level_by_rarity";

    readonly ConcurrentDictionary<(int Code, int Level), ActorConfig> made = new();

    /// <summary>Shared by all who ask: take a copy to change anything. Null for an actor that the configuration lacks.</summary>
    public ActorConfig? GetActorConfig(int actorCode, int level)
    {
        if (made.TryGetValue((actorCode, level), out var config))
            return config;
        lock (scripts)
            return Make(actorCode, level) is { } fresh ? made.GetOrAdd((actorCode, level), fresh) : null;
    }

    /// <summary>The level at which a cloner copies a card of some rarity.</summary>
    public int GetClonedLevelByRarity(ActorConfig cloner, RarityType rarity)
    {
        lock (scripts)
            return scripts.CallForMap(GET_CLONE_LEVEL_BY_RARITY_FUNC_NAME, cloner.ActorLevel, (int)rarity).GetValueOrDefault("level") is int level ? level : 1;
    }

    ActorConfig? Make(int actorCode, int level)
    {
        var table = scripts.Has(ACTOR_DATA_FUNC) ? scripts.CallForMap(ACTOR_DATA_FUNC, actorCode, level) : askCommand(actorCode, level);
        if (table is not { Count: > 0 })
            return null;
        var config = new ActorConfig { ActorCode = actorCode, ActorLevel = level };
        ActorProperties.Fill(config, table);
        config.MirrorRelativeLevel = cards.GetMirrorRelativeLevel(level, config.Rarity);
        return config;
    }
}
