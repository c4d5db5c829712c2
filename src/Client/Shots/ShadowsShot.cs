using Vantorel.Engine;

namespace Vantorel;

/// <summary>One moment of a battle with all steps of shadows side by side, from none to the finest.</summary>
sealed class ShadowsShot : ShotScene
{
    const int Battle = 7, Level = 9;
    const double Moment = 58;

    /// <summary>Until everybody on the field has arrived.</summary>
    const float Arrival = 2;

    /// <summary>How much of the field is seen.</summary>
    const float Zoom = 0.42f;

    // A net on a pole, a light and a Captain
    static readonly Int2 place = new(22500, 11500);

    public override string Name => "shadows";
    public override double After => Arrival + 0.5;
    public override (int Count, double Every) Strip => (Enum.GetValues<SHADOW_QUALITY_ENUM>().Length, 1);

    public override void Build()
    {
        Services.StartWithContent();
        BattleStage.Open(Battle, Level, arena: 7, red: false).Skip(Moment);
        BattleStage.LookAt(place, Zoom);
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        yield return Wait.Real(Arrival);
        Clock.Scale = 0;
        foreach (var step in Enum.GetValues<SHADOW_QUALITY_ENUM>())
        {
            GraphicSettingsMgr.SetShadowQuality(step);
            yield return Wait.Real(1);
        }
    }
}
