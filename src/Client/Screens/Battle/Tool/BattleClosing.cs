using System.Numerics;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormVorrakBattleResultConstants;

namespace Vorrak;

/// <summary>Ends a battle on the screen: its forms go, the battle is reported, and the result is shown.</summary>
sealed class BattleClosing(MainVorrakTool tool, BattleProgress progress, FlyBy flyBy)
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
        Garbage.BringRoom();
        tool.BackTriggerClickedEventHandler();
        tool.RemoveChildTool();
        tool.HideDeployBorder();
        CloseForms();
        job = Job.make(Steps());
    }

    /// <summary>All but stars, emoticons and feats, which still have something to show.</summary>
    public void CloseForms()
    {
        // Nothing that the introduction had planned comes any more.
        tool.GetForm<UIFormVorrakBattleStart>()?.AnimationController.Stop();
        tool.CloseFormProxy<UIFormDeployVorrak>();
        tool.CloseFormProxy<UIFormAttackTimerVorrak>();
        tool.CloseFormProxy<UIFormAttackButtonsVorrak>();
        tool.CloseFormProxy<UIFormPlayerInBattle>();
        tool.CloseFormProxy<UIFormVorrakBattleStart>();
        tool.CloseFormProxy<UIFormTutorial>();
    }

    public void Stop() => JobHelper.kill_job(job);

    public void Leave()
    {
        if (!Battle.IsOnline)
        {
            App.get.BreakBenchmark();
            Battle.ToBuilder();
            tool.Destroy();
            return;
        }
        App.get.StopScanning();
        // The server's answer leads back to the lobby.
        tool.GetForm<UIFormVorrakBattleStart>()?.ReturnButton.SetGrayScale(true);
        if (Battle.BattleManager.Spectator)
            App.get.SpectatorLeave("spectator_leave", 1, 0);
        else
            App.get.LeaveScan("cancel", 1, App.get.ScanningTime());
    }

    IEnumerator<Wait?> Steps()
    {
        // The last star sets out later in this frame.
        yield return null;
        progress.CloseStarsWhenOver();
        Processor.FlushBattleLog();
        var report = Processor.GetBattleAction() as VorrakBattleAction;
        List<ArenaShopData> rewards = [];
        if (report != null)
        {
            // Whoever quits in this very moment takes the report along, whatever the frame.
            yield return Wait.While(() => !Processor.HasBattleLog && !App.get.isQuit);
            rewards = BattleReporting.Send(Processor, report);
        }
        if (BenchmarkText.Take() is { Length: > 0 } figures)
            Processor.GameSettings.BattleResultSettings.CenterTextL10N = figures;
        yield return null;

        flyBy.ShowEnd();
        yield return Wait.Real(LastLook);

        TutorialTool.FinishTutorial();
        WzAudioManager.get.StopPlaylist(AudioConstants.battle, true, MusicFade);
        ReplayHelper.instance.dirty = true;
        if (Processor.GameSettings.DontShowResults)
            GoOnWithoutResult();
        else
            ShowResult(rewards, report?.Parameters.Get("at", 0) ?? 0);
    }

    void GoOnWithoutResult()
    {
        tool.Destroy();
        // A benchmark begins its next pass when the view has gone.
        if (BenchmarkTool.HasMorePasses)
            App.get.DisableVorrak();
        else
            App.get.ToBuilder();
    }

    void ShowResult(List<ArenaShopData> rewards, int reportedAt)
    {
        var isOffline = Battle.Kind.IsOffline;
        if (Processor.LessonCode is > 0 and var lesson)
        {
            var isWon = Battle.AIInst.GetStarsBySide(Battle.GetOurSide()) > Battle.AIInst.GetStarsBySide(Battle.GetOpponentSide());
            Processor.GameSettings.BattleResultSettings.CenterTextL10N = AcademyHelper.WordsAfter(lesson, isWon) ?? "";
        }
        else if (string.IsNullOrEmpty(Processor.GameSettings.BattleResultSettings.CenterTextL10N))
            Processor.GameSettings.BattleResultSettings.CenterTextL10N =
                Battle.EndedUnseen ? Words.EndedUnseen : WhyLost(Battle.AIInst, Battle.GetOurSide());
        if (!isOffline)
            tool.GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupFormForBattleResultMode());
        tool.Open(new VorrakBattleResultTool(Battle, isOffline && !Battle.TutorialBattle, rewards, reportedAt,
            OnResultStands, Processor.GameSettings.BattleResultSettings));
    }

    /// <summary>What has cost the player the evening; empty when it was not lost.</summary>
    static string WhyLost(AI world, ActorSide side)
    {
        if (world.GetStarsBySide(side) >= world.GetStarsBySide(side.Opponent()))
            return "";
        var lights = world.SecondaryTowers.FindAll(Stands);
        return !world.MainTowers.Exists(Stands) ? Words.CaptainFell
            : lights.Count == 0 ? Words.BothLightsOut
            : lights.Count > 1 ? ""
            : lights[0].Left ? Words.RightLightOut : Words.LeftLightOut;

        // Those that have fallen are gone.
        bool Stands(Actor tower) => tower.Side == side && !tower.ActorData.Dead;
    }

    /// <summary>Both players stand on the result.</summary>
    /// <param name="ours">Where our emoticons appear from now on.</param>
    void OnResultStands(Vector3 ours, Vector3 theirs)
    {
        flyBy.GoOnBehindResult();
        if (!Battle.Kind.IsOffline)
            tool.GetUIForm<UIFormEmoticons>(emoticons => emoticons.SetupEmoticonsHolder(theirs, ours));
    }
}
