namespace Vantorel;

/// <summary>The map of what actors need. An actor is entered when he is first asked for; what the content's own map says is merged into that.</summary>
sealed class ActorDependencies(ActorsDependenciesMap? written)
{
    readonly ActorsDependenciesMap map = new() { map_to_merge = written };

    public ActorsDependenciesMap With(string code, string side)
    {
        if (map.ActorRegistered(code, side))
            return map;
        if (int.TryParse(code, out var number) && Enum.TryParse<ActorSide>(side, out var whose)
            && new ActorNeeds(number, whose) is var needs && needs.Prefabs.Count + needs.Sounds.Count > 0)
        {
            map.PrefabsDependencieses.Add(new() { code = code, side = side, prefabs = needs.Prefabs });
            map.SoundsDependencieses.Add(new() { code = code, sounds = needs.Sounds });
        }
        map.AfterLoad();
        return map;
    }

    /// <summary>Sounds are the same on both sides, so either will do.</summary>
    public ActorsDependenciesMap With(string code) => With(code, map.ActorRegistered(code, nameof(ActorSide.r)) ? nameof(ActorSide.r) : nameof(ActorSide.b));
}
