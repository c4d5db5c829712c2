namespace Vorrak;

/// <summary>The properties of all actors, asked from the configuration's scripts once for each code and level.</summary>
public sealed class ActorConfigs(ScriptHost scripts, CardTable cards)
{
    const string ACTOR_DATA_FUNC = "get_actor_data";

    readonly Dictionary<(int Code, int Level), ActorConfig> made = [];

    /// <summary>Shared by all who ask: take a copy to change anything. Null for an actor that the configuration lacks.</summary>
    public ActorConfig? GetActorConfig(int actorCode, int level)
    {
        if (made.TryGetValue((actorCode, level), out var config))
            return config;
        var table = scripts.CallForMap(ACTOR_DATA_FUNC, actorCode, level);
        if (table.Count == 0)
            return null;
        config = new ActorConfig { ActorCode = actorCode, ActorLevel = level };
        ActorProperties.Fill(config, table);
        config.MirrorRelativeLevel = cards.GetMirrorRelativeLevel(level, config.Rarity);
        return made[(actorCode, level)] = config;
    }
}
