using Vantorel.Engine;

namespace Vantorel;

/// <summary>A Lesson at one of Marigold's lines, in the arena where it opens. Until then somebody does what she says.</summary>
sealed class LessonShot : ShotScene
{
    const double FrameLength = 1 / 30.0;

    /// <summary>From 1 to 8.</summary>
    public int Lesson { get; set; } = 1;

    /// <summary>From 1 to 3.</summary>
    public int Line { get; set; } = 1;

    public override string Name => "lesson";
    public override double After => 1.2;

    public override void Build()
    {
        TrainingGround.Begin(seed: 1, settle: usual => usual with { Lesson = Lesson });
        var rules = RulesContext.Client;
        var lesson = rules.Config.GetLesson(Lesson) ?? throw new VerbException("There is no such Lesson.");
        rules.Model.Set("user", "stats", "current_arena", lesson.Get("min_arena", 0));
        rules.Model.Commit(clear: true, saveChangesToApply: false);
    }

    public override double Skip(double seconds)
    {
        for (var pupil = new Pupil(); Pupil.Spoken?.Message != $"lesson_{Lesson}_{Line}"; MainLoop.Frame(FrameLength))
            if (App.get.VorrakMapView is { BattleFinished: true })
                throw new VerbException($"The Lesson is over before line {Line}.");
            else
                pupil.Act();
        return seconds;
    }
}

/// <summary>The list of Lessons: one is paid, one has been won, and some lie in later arenas.</summary>
sealed class LessonsShot : ScreenShot
{
    public override string Name => "screen-lessons";

    protected override void Show()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        rules.Model.Set("user", "stats", "current_arena", 1);
        rules.Model.Set("lessons", "1", "state", LessonData.RESTART_STATE);
        rules.Model.Set("lessons", "2", "state", LessonData.CLAIM_STATE);
        rules.Model.Commit(clear: true, saveChangesToApply: false);
        new TVTool(null, arena: 0, replayIdent: "").SetupTool();
    }
}
