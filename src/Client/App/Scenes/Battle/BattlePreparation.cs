using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gets ready what the towers and cards of a battle will need, so that nothing stutters when they come.</summary>
sealed class BattlePreparation(VorrakMapView view)
{
    readonly Dictionary<ActorSide, Job> jobs = [];

    /// <summary>Towers stand there in the first picture, so nothing can be left to load for them.</summary>
    public static void PrepareTowers()
    {
        var level = LibModel.Instance.GetFromOurWorldNoDry("user", "stats", "level");
        foreach (var tower in (ReadOnlySpan<int>)[AI.MAIN_TOWER_CODE, AI.SECONDARY_TOWER_CODE])
            foreach (var isEnemy in (ReadOnlySpan<bool>)[false, true])
            {
                var template = ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(SharedBattleTables.Actors.GetActorConfig(tower, level), isEnemy, useLevelSufix: true);
                ArenaObjectsPool.instance.return_object_to_pool(ArenaObjectsPool.instance.request_object(template, activate: false));
            }
    }

    public void PrepareOurDeck() => Prepare(ActorSide.b, [.. PresetManager.Instance.GetActiveDeckNew().Values]);

    /// <summary>What the opponent may play.</summary>
    public void PrepareBattle()
    {
        var options = view.GetBattleOptions();
        var opponent = view.GetOpponentSide() == ActorSide.b ? options.blue : options.red;
        Prepare(ActorSide.r, [.. opponent.GetDeck().Select(card => card.Code)]);
    }

    public void Stop()
    {
        foreach (var job in jobs.Values)
            JobHelper.kill_job(job);
    }

    void Prepare(ActorSide side, int[] cards) => jobs[side] = Job.make(Steps(side, cards));

    IEnumerator<Wait?> Steps(ActorSide side, int[] cards)
    {
        foreach (var code in cards)
        {
            if (SharedBattleTables.Cards.GetCardItem(code, 1) is not { } card || SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel()) is not { } actor)
                continue;
            var template = ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(actor, useEnemySuffix: side == ActorSide.r, useLevelSufix: false);
            if (ArenaObjectsPool.instance.PrewarmObjectInstances(template, Math.Max(1, card.SummonNumber)))
                yield return null;
            if (DeploySoundMgr.instance.GetDeploySoundName(code) is { } sound && !WzAudioManager.get.SoundLoaded(sound))
            {
                WzAudioManager.get.PrewarmSound(sound);
                yield return null;
            }
        }
    }
}
