using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays a battle with the mouse, the longest that there is if need be: then no light goes out until the overtime is nearly over.</summary>
sealed class StandInPlayer : Component
{
    const int HandSize = 4;
    const int OilToPlay = 6;
    const int DragFrames = 12;
    const int LastSeconds = 10;

    VorrakMapView battle = null!;
    UIFormDeployVorrak hand = null!;
    Vector2 from, to;
    int dragged, played;
    bool prolongs;

    /// <summary>The battle runs, and all cards have flown into the hand.</summary>
    public static bool HasCards => App.get.VorrakMapView is { BattleStarted: true } && Scene.First<UIFormDeployVorrak>() is { AllCardsIsVisible: true };

    /// <summary>Takes over, once there is a hand.</summary>
    /// <param name="prolongs">Only where no server watches.</param>
    public static void SitDown(bool prolongs = true)
    {
        var player = new SceneObject(nameof(StandInPlayer)).Add<StandInPlayer>();
        (player.battle, player.hand) = (App.get.VorrakMapView!, Scene.First<UIFormDeployVorrak>()!);
        player.prolongs = prolongs;
    }

    protected override void OnFrame()
    {
        if (battle.BattleFinished)
        {
            Object.Destroy();
            return;
        }
        if (prolongs)
            TendLights(battle.AIInst);
        if (dragged > 0)
            Drag();
        else if (battle.GetCardManagerBySide(battle.GetOurSide()).EnergyMgr.EffectiveEnergy >= OilToPlay)
            TakeCard();
    }

    void TendLights(AI world)
    {
        var isEnding = world.OvertimeWas && battle.TimeLeft() <= LastSeconds;
        foreach (var light in world.MainTowers)
            light.ActorData.HP = light.ActorData.NextHP = light.Properties.Hitpoints;
        foreach (var light in world.SecondaryTowers)
            if (!light.ActorData.Dead)
                light.ActorData.HP = light.ActorData.NextHP = isEnding ? Math.Min(1, light.ActorData.HP) : light.Properties.Hitpoints;
    }

    // Every card of the hand, and both lanes, by turns.
    void TakeCard()
    {
        from = hand.Cards[++played % HandSize].rectTransform.MiddleOnScreen();
        to = new Vector2(Window.Width / 2f + Window.Height * (played % 3 == 0 ? .13f : -.13f), Window.Height * .45f);
        Input.Feed(InputEvent.Press(from));
        dragged = DragFrames;
    }

    void Drag() => Input.Feed(--dragged == 0 ? InputEvent.Release(to) : InputEvent.Move(Vector2.Lerp(to, from, (dragged - 1f) / DragFrames)));
}
