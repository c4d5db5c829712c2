using Vantorel.Engine;

namespace Vantorel;

/// <summary>A battle that goes through all steps of shadows, one a second: take "--after 2.5 --strip 4 --every 1".</summary>
sealed class ShadowsShot : ShotScene
{
    const int Battle = 5, Level = 9;
    const double Moment = 71;

    /// <summary>Until everybody on the field has arrived.</summary>
    const float Arrival = 2;

    public override string Name => "shadows";

    public override void Build()
    {
        Services.StartWithContent();
        BattleStage.Open(Battle, Level, arena: 7, red: false).Skip(Moment);
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        yield return Wait.Real(Arrival);
        foreach (var step in Enum.GetValues<SHADOW_QUALITY_ENUM>())
        {
            GraphicSettingsMgr.SetShadowQuality(step);
            yield return Wait.Real(1);
        }
    }
}
