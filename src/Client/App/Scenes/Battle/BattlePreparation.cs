using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gets ready what the towers and cards of a battle will need, so that nothing stutters when they come.</summary>
sealed class BattlePreparation(VorrakMapView view)
{
    readonly List<Job> jobs = [];

    /// <summary>Reads the towers of the player's own level, which stand there in the first picture.</summary>
    public static IEnumerator<Wait?> LoadTowers()
    {
        var level = LibModel.Instance.Ours.Level;
        yield return Wait.For(LoadTowers(level, ActorSide.r));
        yield return Wait.For(LoadTowers(level, ActorSide.b));
    }

    /// <summary>The towers of the levels that the player can meet. Who waits for this has those of his own.</summary>
    public static IEnumerator<Wait?> PrewarmTowers()
    {
        yield return Wait.For(LoadTowers());
        var level = LibModel.Instance.Ours.Level;
        foreach (var near in (ReadOnlySpan<int>)[level - 1, level, level + 1])
        {
            PrewarmByLevel(near, nameof(ActorSide.r));
            PrewarmByLevel(near, nameof(ActorSide.b));
        }
        var tournament = RulesContext.Client.Config.Constants.tournament_player_level;
        PrewarmByLevel(tournament, nameof(ActorSide.b));
        PrewarmByLevel(tournament, nameof(ActorSide.r));
        Assets.GetActorSoundsDependencies($"{level}").ForEach(Audio.PrewarmSound);
    }

    public static void PrewarmByLevel(int level, string side)
    {
        foreach (var pair in Assets.GetActorPrefabDependencies($"{level}", side) ?? [])
            Pool.PrewarmObjectInstances(pair.code, pair.count);
    }

    /// <summary>The eight cards, then body, left and right arm of the Captain.</summary>
    public static List<int> GetCardCodeListFromPlayerBattleData(in PlayerBattleData in_playerData)
    {
        ref readonly var data = ref in_playerData;
        return [data.c1, data.c2, data.c3, data.c4, data.c5, data.c6, data.c7, data.c8, data.t, data.la, data.ra];
    }

    /// <summary>The player's own cards look blue to him, whatever his side.</summary>
    public void PrewarmOurDeck() => PrewarmCardsBySide([.. PresetManager.Instance.GetActiveDeckNew().Values], ActorSide.b);

    /// <summary>The battle has begun, and it is known who plays what.</summary>
    public void PrewarmPrefabs()
    {
        if (view.Kind.Recorder != null)
            return;
        // Every pass of a benchmark begins with nothing ready.
        if (view.Kind.IsMeasured)
        {
            Assets.CleanupMemory(static () => App.get.BenchmarkTool?.StartBenchmark());
            return;
        }
        foreach (var sound in PrewarmDataHelper.instance.StandartBattleSoundNameListForPrewarm)
            Audio.PrewarmSound(sound);
        PrewarmCaptains();
        jobs.Add(Job.make(LoadConfigs()));
        var options = view.GetBattleOptions();
        // While the players are introduced, all other loading rests; but then their towers have to stand.
        jobs.Add(Job.make(LoadTowers(options.Of(view.GetOurSide()).player_lvl, ActorSide.b)));
        jobs.Add(Job.make(LoadTowers(options.Of(view.GetOpponentSide()).player_lvl, ActorSide.r)));
        if (view.ReplayCamera)
        {
            PrewarmCardsBySide(GetCardCodeListFromPlayerBattleData(options.blue), ActorSide.b);
            PrewarmCardsBySide(GetCardCodeListFromPlayerBattleData(options.red), ActorSide.r);
        }
        if (view.BattleProcessorInst.LessonCode is not 0 and var code)
        {
            if (RulesContext.Client.Config.GetLesson(code) is not { } lesson)
                return;
            PrewarmCardsBySideForAcademyLesson(lesson, ActorSide.b);
            PrewarmCardsBySideForAcademyLesson(lesson, ActorSide.r);
        }
        else
        {
            PrewarmCardsBySide(GetCardCodeListFromPlayerBattleData(options.Of(view.GetOpponentSide())), ActorSide.r);
        }
    }

    /// <summary>The cards that a lesson lists for a side. What is no number is passed over.</summary>
    public void PrewarmCardsBySideForAcademyLesson(JsonMap in_lessonConfig, ActorSide in_side)
    {
        var key = in_side switch
        {
            ActorSide.b => "prewarm_cards_blue",
            ActorSide.r => "prewarm_cards_red",
            _ => throw new ArgumentOutOfRangeException(nameof(in_side), in_side, null),
        };
        if (in_lessonConfig.GetValueOrDefault(key) is List<object?> cards)
            PrewarmCardsBySide([.. cards.Select(card => int.TryParse($"{card}", out var code) ? code : 0)], in_side);
    }

    /// <summary>Works through the cards over the next frames.</summary>
    public void PrewarmCardsBySide(List<int> cardsCodeList, ActorSide side) => jobs.Add(Job.make(Steps(cardsCodeList, side)));

    public void Stop() => jobs.ForEach(job => JobHelper.kill_job(job));

    static ArenaResourcesManager Assets => ArenaResourcesManager.get;
    static ArenaObjectsPool Pool => ArenaObjectsPool.get;
    static WzAudioManager Audio => WzAudioManager.get;

    // At once: whoever wants to show them asks in the same frame, and that alone would wait until the cards are there. The body takes the hands along.
    void PrewarmCaptains()
    {
        foreach (var captain in view.AIInst.MainTowers)
            foreach (var part in (ReadOnlySpan<Actor?>)[captain.AttackingActor(), captain.AbilityActor(), captain])
                if (part != null && captain.IsHero())
                    Pool.prewarm_object(ActorTemplate.Of(part.Properties, captain.IsEnemy, hasLevels: false).Code);
    }

    static IEnumerator<Wait?> LoadTowers(int level, ActorSide side)
    {
        foreach (var pair in Assets.GetActorPrefabDependencies($"{level}", $"{side}") ?? [])
        {
            // What is there already costs no frame.
            if (!Pool.PrefabLoaded(pair.code) && Pool.LoadNow(pair.code) && !Clock.HasTimeToSpare)
                yield return null;
        }
    }

    // A script works out each actor's properties, and each card's picture is a file: either takes long enough to be seen.
    IEnumerator<Wait?> LoadConfigs()
    {
        var battle = view.BattleProcessorInst;
        foreach (var side in (ActorSide[])[ActorSide.b, ActorSide.r])
            foreach (var card in battle.GetCardManagerBySide(side).DeckMgr.AvailableCards)
            {
                yield return null;
                SharedBattleTables.LoadConfigs(card.Code, card.Level);
                AtlasManager.get.FindSprite(StringUtils.TextForm(card.Code))?.Prepare();
            }
    }

    // Pool and audio manager spread what they are asked for over frames themselves.
    static IEnumerator<Wait?> Steps(List<int> cards, ActorSide side)
    {
        FpsCounter.get.PrewarmStarted();
        foreach (var card in cards.Where(card => card > ActorNeeds.HighestLevel))
        {
            yield return null;
            foreach (var pair in Assets.GetActorPrefabDependencies($"{card}", $"{side}") ?? [])
                Pool.PrewarmObjectInstances(pair.code, pair.count);
            foreach (var sound in Assets.GetActorSoundsDependencies($"{card}"))
                if (!Audio.SoundLoaded(sound))
                    Audio.PrewarmSound(sound);
        }
        if (FpsCounter.get.ObjectsToPrewarm == 0)
            FpsCounter.get.PrewarmEnded();
    }
}
