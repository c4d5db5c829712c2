using Vantorel.Engine;

namespace Vantorel;

/// <summary>Something of the interface over a battle, opened as the game opens it.</summary>
public abstract class FormShot : ShotScene
{
    const int Battle = 7;
    const int Level = 9;
    const double Moment = 75;
    const float Arrival = 0.5f;

    // The form has flown in.
    public override double After => 2.5;

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        BattleStage.Open(Battle, Level, arena: 0, red: false).Skip(Moment);
        // By then everybody on the field has arrived.
        Routines.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Game(Arrival);
            Show();
        }
    }

    protected abstract void Show();
}
