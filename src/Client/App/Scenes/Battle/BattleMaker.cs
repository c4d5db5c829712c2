/*
 * Translates a view's BattleKind into the two things a BattleProcessor is built from: a
 * BattleContext with the rule switches, and a set of services such as room, clock, chance and
 * scripted screen.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Makes the battle of a view, with all that it takes from the program around it and from the testers' switches.</summary>
static class BattleMaker
{
    public static BattleProcessor Make(VorrakMapView view)
    {
        var kind = view.Kind;
        // The switches stay at their defaults unless BattleKind.Complete has filled them in, and
        // it does so just for bot battles outside tutorial and lessons. The context comes first
        // because the scripted screen below needs its Scripts.
        var context = new BattleContext(SharedBattleTables)
        {
            TutorialCompleted = !kind.IsTutorial,
            BattleLogs = DebugTool.BattleLogsEnabled,
            CheatMode = kind.Cheats,
            DisablePhysics = kind.HasNoPhysics,
            TournamentMode = kind.HasTournamentLevels,
            PlayForRed = kind.PlaysForRed,
            MirrorDeploy = kind.MirrorsDeploy,
            ShowFormBattleResultOnBattleStart = kind.ShowsResultAtOnce,
            BotTest = kind.BotTest,
            PrewarmSide = kind.Recorder?.Side,
        };
        // Captured by the Time delegate, so battle time counts from this call; subtracting before
        // the cast keeps the float small and precise.
        var start = Clock.Now;
        // A replay, like a bot battle, gets room 0 and no connection; the fourth argument tells
        // the two apart.
        return new BattleProcessor(context, kind.IsOnline ? Network.Connection.Battles.CurrentBattleRoomId : 0, !kind.IsOnline, kind.Replay != null, new()
        {
            Room = kind.IsOnline ? Network.Connection : null,
            Time = () => (float)(Clock.Now - start),
            Player = new(UserInfo.Instance.userName, LibModel.Instance.Squad.OurSquadBasicInfo?.name),
            Mode = new()
            {
                LessonCode = kind.Lesson,
                LessonFunction = AcademyHelper.GetLessonLuaFunctionName(kind.Lesson) ?? "",
                OfflineMode = kind.Mode,
                BenchmarkEnabled = kind.IsMeasured,
            },
            BotPredefinedAi = kind.BotJudgement,
            MainTool = ScriptedScreen.Give(context.Scripts, view),
            Chance = kind.Chance,
            BattleAction = new VorrakBattleAction(RulesContext.Client),
            BuildVersion = BuildSettings.VERSION_NUMBER,
            Platform = PlatformHelper.currentPlatform(),
        });
    }
}
