using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows how long the battle still lasts, and which event of the day it belongs to.</summary>
public sealed class UIFormAttackTimerVorrak : UIForm
{
    public readonly UIAction TimerClick = new();

    public SceneObject Root = null!;
    public UIAttackTimer timer = null!;
    public Image EventIcon = null!;

    /// <summary>Where the clock stands in a battle that is played now.</summary>
    public Vector2 battlePosition;

    public void ShowTime(float timeLeft, bool battleStarted, bool suddenDeath) => timer.ShowTime(timeLeft, battleStarted, suddenDeath);

    public void OnTimerClick() => InvokeUIAction(TimerClick);

    public void Activate(bool active, bool replayMode)
    {
        Root.Active = active;
        if (active && !replayMode)
            timer.Object.Get<UIRect>()!.AnchoredPosition = battlePosition;
    }

    public void SetupGameMode(in BattleOptions options) => ModeIcon.Show(EventIcon, options);
}
