using Vantorel.Engine;

namespace Vorrak;

/// <summary>Ends a battle on the screen: its forms go, the battle is reported, and the result is shown.</summary>
sealed class BattleClosing(MainVorrakTool tool, BattleProgress progress)
{
    const float MusicFade = 1;

    /// <summary>The last light is seen going out before the result covers it.</summary>
    const float LastLook = 1.5f;

    Job? job;

    VorrakMapView Battle => tool.Battle;
    BattleProcessor Processor => Battle.BattleProcessorInst;

    public bool HasBegun { get; private set; }

    public void Begin()
    {
        HasBegun = true;
        tool.RemoveChildTool();
        tool.HideDeployBorder();
        CloseForms();
        job = Job.make(Steps());
    }

    /// <summary>All but stars, emoticons and feats, which still have something to show.</summary>
    public void CloseForms()
    {
        tool.CloseFormProxy<UIFormDeployVorrak>();
        tool.CloseFormProxy<UIFormAttackTimerVorrak>();
        tool.CloseFormProxy<UIFormAttackButtonsVorrak>();
        tool.CloseFormProxy<UIFormPlayerInBattle>();
        tool.CloseFormProxy<UIFormVorrakBattleStart>();
    }

    public void Stop() => JobHelper.kill_job(job);

    public void Leave()
    {
        if (!VorrakMapView.OfflineMode && !Battle.ReplayMode)
        {
            wzLog.InfoOnce(nameof(MainVorrakTool), "There is no search for opponents yet that could be left.");
            return;
        }
        Battle.ToBuilder();
        tool.Destroy();
    }

    IEnumerator<Wait?> Steps()
    {
        yield return null;
        var rewards = new List<ArenaShopData>();
        if (Processor.GetBattleAction() is VorrakBattleAction report)
            Report(report, rewards);
        else
            Processor.FlushBattleLog();
        yield return Wait.Real(LastLook);

        progress.CloseStarsWhenOver();
        WzAudioManager.get.StopPlaylist(AudioConstants.battle, true, MusicFade);
        if (Processor.GameSettings.DontShowResults)
        {
            tool.Destroy();
            App.get.ToBuilder();
            yield break;
        }
        var isOffline = VorrakMapView.OfflineMode;
        if (!isOffline)
            tool.GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupFormForBattleResultMode());
        var result = new VorrakBattleResultTool(Battle, MainVorrakTool.NextBattle, isOffline && !Battle.TutorialBattle, rewards, (Processor.GetBattleAction() as VorrakBattleAction)?.At ?? 0,
            isOffline ? null : PlaceEmoticons, Processor.GameSettings.BattleResultSettings);
        result.SetupTool();
        tool.AddChildTool(result);
    }

    void PlaceEmoticons(System.Numerics.Vector3 ours, System.Numerics.Vector3 theirs) =>
        tool.GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupEmoticonsHolder(theirs, ours));

    /// <summary>Tells the server how it went. The player's own world knows the rewards at once.</summary>
    void Report(VorrakBattleAction report, List<ArenaShopData> rewards)
    {
        Processor.AddBattleParametersToActionFromBattleProcessor(report);
        report.Execute(false, true, true, true);
        VorrakGetBattleRewardsAction? possible = null;
        if (!Processor.IsFriendlyBattle())
        {
            possible = new VorrakGetBattleRewardsAction(RulesContext.Client);
            possible.Execute(false, true, true, true);
        }
        MapView.SendActions(false);
        if (possible != null)
            BattleRewards.FillRewardsList(WithMissed(report, possible), rewards);
    }

    /// <summary>Also lists the crate and the resource that the battle could have brought, but did not.</summary>
    static List<VorrakBattleAction.BattleReward> WithMissed(VorrakBattleAction report, VorrakGetBattleRewardsAction possible)
    {
        List<VorrakBattleAction.BattleReward> all = [.. report.Rewards];
        if (!all.Exists(reward => reward.PackCode > 0) && possible.Rewards.Find(reward => reward.PackCode > 0) is { PackCode: > 0 } pack)
            all.Insert(0, pack with { Unavailable = true });
        if (possible.Rewards.Find(reward => reward.Resource != null) is { Resource: { } missed } resource && !all.Exists(reward => reward.Resource?.Type == missed.Type))
            all.Add(resource with { Unavailable = true });
        return all;
    }
}
