using Vantorel.Engine;

namespace Vorrak;

/// <summary>Makes the battle of a view, with all that it takes from the program around it and from the testers' switches.</summary>
static class BattleMaker
{
    public static BattleProcessor Make(VorrakMapView view)
    {
        var context = new BattleContext(SharedBattleTables)
        {
            TutorialCompleted = !view.TutorialBattle,
            BattleLogs = DebugTool.BattleLogsEnabled,
            CheatMode = DebugTool.CheatMode,
            DisablePhysics = DebugTool.DisablePhysics,
            TournamentMode = DebugTool.TournamentMode,
            PlayForRed = DebugTool.PlayForRed,
            MirrorDeploy = DebugTool.MirrorDeploy,
            ShowFormBattleResultOnBattleStart = DebugTool.ShowFormBattleResultOnBattleStart,
            BotTest = DebugTool.BotTest,
        };
        var (isOnline, isAgainstBot) = (view.IsOnline, !view.IsOnline && !view.ReplayMode);
        var start = Clock.Now;
        return new BattleProcessor(context, isOnline ? Network.Connection.Battles.CurrentBattleRoomId : 0, !isOnline, view.ReplayMode, new()
        {
            Room = isOnline ? Network.Connection : null,
            Time = () => (float)(Clock.Now - start),
            Player = new(UserInfo.Instance.userName, LibModel.Instance.Squad.OurSquadBasicInfo?.name),
            Mode = (isAgainstBot ? TakeLesson() : new()) with { BenchmarkEnabled = BenchmarkTool.BenchmarkEnabled },
            BotPredefinedAi = isAgainstBot ? TakeBotsJudgement() : null,
            MainTool = ScriptedScreen.Give(context.Scripts, view),
            Chance = OfflineBattle.Chance,
            BattleAction = new VorrakBattleAction(RulesContext.Client),
            BuildVersion = BuildSettings.VERSION_NUMBER,
            Platform = PlatformHelper.currentPlatform(),
        });
    }

    static ModeChoice TakeLesson()
    {
        var lesson = Math.Max(0, AcademyHelper.SelectedLesson);
        AcademyHelper.SelectedLesson = 0;
        return new() { LessonCode = lesson, LessonFunction = AcademyHelper.GetLessonLuaFunctionName(lesson) ?? "" };
    }

    static Dictionary<int, CardAiData>? TakeBotsJudgement()
    {
        var chosen = DebugTool.BotPredefinedAi;
        DebugTool.BotPredefinedAi = null;
        if (chosen != null || !DebugTool.AlwaysUseGenericAi)
            return chosen;
        wzLog.Warn("CardAi / LoadDeckAiFromResources", "DebugTool.AlwaysUseGenericAi is set - force generic ai load");
        return CardAiTables.General;
    }
}
