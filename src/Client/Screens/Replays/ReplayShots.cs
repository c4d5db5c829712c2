using Vorrak;

namespace Vantorel;

/// <summary>A replay in full swing, with both hands</summary>
sealed class ReplayShot() : TrainingShot("replay")
{
    public override void Build()
    {
        base.Build();
        ReplayHelper.instance.ActualReplay = ReplayExamples.Make(Seed, Red);
    }
}

/// <summary>The player's last evenings</summary>
sealed class BattleLogShot : ScreenShot
{
    public override string Name => "screen-battle-log";

    protected override void Show()
    {
        RulesContext.Client.User.userName = "Marlow";
        ReplayHelper.instance.Replays = ReplayExamples.Log(9);
        new BattleLogTool(null, battleLogDataScrollingIndex: -1).SetupTool();
    }
}

/// <summary>The newest evenings of one arena</summary>
sealed class ReplayChannelShot : ScreenShot
{
    const int Arena = 3;

    public override string Name => "screen-replays";

    protected override void Show()
    {
        var screen = new TVTool(null, Arena, replayIdent: "");
        screen.SetupTool();
        // There is no server that would answer.
        wzTimer.Wait(0.5f, () => screen.GetInvariantContentObject<UITVContentWidget>(static (channel, _) =>
            channel!.RefreshScroll([.. ReplayExamples.Log(9).Select(Shown)], -1)));
    }

    static SyncData.TVReplay Shown(SyncData.Replay replay, int i) => new()
    {
        replay = replay,
        additional_data = new() { top_blue_place = i * 3, top_red_place = 7 - i },
        view_count = 40 - i * 4,
        sharing_count = i % 3,
    };
}

/// <summary>Lessons that are still to be won, to be paid and to be fought again</summary>
sealed class LessonsShot : ScreenShot
{
    public override string Name => "screen-lessons";

    protected override void Show() => new Opener().SetupTool();

    sealed class Opener : ToolBase
    {
        public Opener() : base(null) => HasWindow<UILessonsContentWidget>(new UWData { ShowNeonBorder = true }, static (list, window) =>
        {
            window.SetFormTitle(GlobalConstants.FormTVConstants.AcademyText);
            list.Refresh(
            [
                new() { Banner = true },
                new() { Separator = true, SeparatorText = L10N.Format(GlobalConstants.FormTVConstants.AvailableLessons, [1, 3]) },
                .. Enumerable.Range(0, 5).Select(Make),
            ]);
        });

        static LessonData Make(int i) => new()
        {
            LessonCode = i + 1,
            RewardValue = 10 + i * 5,
            State = i % 3,
            Available = i < 3,
            ActorCodes = [.. new[] { 150010, 150009, 150003, 150012 }.Take(2 + i % 3)],
        };
    }
}
