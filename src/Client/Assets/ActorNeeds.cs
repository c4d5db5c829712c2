using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Works out from the rules and the templates what a card or the towers of a level bring onto the field: bodies, those whom they call,
/// their bullets and buffs, the effects that their templates name, and the sounds that bear their names. So no list can be out of date.
/// </summary>
sealed class ActorNeeds
{
    /// <summary>Codes up to here are player levels; those of cards are higher.</summary>
    public const int HighestLevel = 100;

    // How many objects are there at once, for each who brings them, and at the most
    const int Bullets = 2, Called = 3, Effects = 2, Most = 16;

    readonly bool isEnemy;
    readonly HashSet<int> seen = [];

    /// <param name="side">Blue for the player's own, whatever his side in the battle.</param>
    public ActorNeeds(int code, ActorSide side)
    {
        isEnemy = side != ActorSide.b;
        if (code is > 0 and <= HighestLevel)
        {
            AddActor(AI.MAIN_TOWER_CODE, code, 1);
            AddActor(AI.SECONDARY_TOWER_CODE, code, 2);
        }
        else if (SharedBattleTables.Cards.GetCardItem(code, 1) is { } card)
        {
            AddActor(card.ActorCode, card.GetSpawnCharacterLevel(), card.SummonNumber, isHeld: true);
            AddActor(card.ActorCode2, card.GetSpawnCharacterLevel(), card.SummonNumber2, isHeld: true);
            AddSoundsOf(card.Name);
        }
    }

    public List<PrefabCountPair> Prefabs { get; } = [];
    public List<string> Sounds { get; } = [];

    /// <param name="isHeld">The player sees its ghost while he holds the card.</param>
    void AddActor(int code, int level, int count, bool isHeld = false)
    {
        if (code <= 0 || !seen.Add(code) || SharedBattleTables.Actors.GetActorConfig(code, level) is not { } actor)
            return;
        count = Math.Clamp(count, 1, Most);
        var template = ActorTemplate.Of(actor, isEnemy, AI.IsMainOrSecondaryTower(code)).Code;
        AddTemplate(template, count);
        if (isHeld && !isEnemy)
            AddTemplate(actor.prefab_base + GlobalConstants.GHOST_SUFIX, count);
        AddSoundsOf(actor.Name);
        AddActor(actor.BulletCode, level, count * Bullets);
        AddActor(actor.SpawnActorCode, level, Math.Max(actor.SpawnCharacterCount, actor.SpawnNumber) * Called);
        AddActor(actor.DeathSpawnActorCode, level, count * actor.DeathSpawnCount);
        AddActor(actor.SpawnObject, level, count);
        AddTemplate($"{actor.BuffCode}", Called);
        AddTemplate($"{actor.DamageBuffCode}", Called);
    }

    void AddTemplate(string code, int count)
    {
        Add(code, count);
        var words = Resources.NamedBy(code);
        // Clips play effects, too.
        foreach (var word in words.Concat(words.SelectMany(ArgumentsOfClips)))
        {
            Add(isEnemy ? ArenaObjectsPool.EnemyCode(word) : word, Effects);
            if (SoundBook.Find(word) != null)
                AddSound(word);
        }
    }

    static IEnumerable<string> ArgumentsOfClips(string model) =>
        ClipSet.Find(model)?.Clips.Values.SelectMany(clip => clip.Events).Select(passed => passed.Argument).OfType<string>() ?? [];

    void Add(string template, int count)
    {
        if (Resources.IsTemplate(template) && !Prefabs.Exists(pair => pair.code == template))
            Prefabs.Add(new() { code = template, count = count });
    }

    void AddSoundsOf(string owner)
    {
        var start = ArenaDeploySoundHolder.FormatName(owner) + "_";
        foreach (var sound in SoundBook.Entries)
            // Only the player's own crew are heard to call.
            if (sound.Name.StartsWith(start, StringComparison.Ordinal)
                && !(isEnemy && sound.Name.EndsWith(ArenaDeploySoundHolder.VOICE_SUFIX, StringComparison.Ordinal)))
                AddSound(sound.Name);
    }

    void AddSound(string name)
    {
        if (!Sounds.Contains(name))
            Sounds.Add(name);
    }
}
