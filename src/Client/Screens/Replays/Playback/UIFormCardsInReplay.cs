/*
 * Shows both hands and both oil bars during a replay. Refresh looks up the card managers of the
 * two sides and deals the hands; OnFrame then redraws the bars from the same managers, and does
 * nothing until Refresh has supplied a view.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What both sides of a replay hold, and their oil. Ours is called blue and the opponent's red, whatever they fight under.</summary>
public sealed class UIFormCardsInReplay : UIForm
{
    public UICardsDeckInReplayWidget redDeck = null!, blueDeck = null!;
    public DeployEnergyProgressVorrak redEnergy = null!, blueEnergy = null!;

    VorrakMapView? view;
    CardDeployManager? redManager, blueManager;

    public void Refresh(VorrakMapView battle)
    {
        // The managers are looked up once and kept. Later calls only deal the hands again, which
        // also lowers a card that had been raised.
        if (redManager == null || blueManager == null)
        {
            view = battle;
            redManager = battle.GetCardManagerBySide(battle.GetOpponentSide());
            blueManager = battle.GetCardManagerBySide(battle.GetOurSide());
            redEnergy.Locked = blueEnergy.Locked = false;
        }
        redDeck.Refresh(redManager, battle);
        blueDeck.Refresh(blueManager, battle);
    }

    protected override void OnFrame()
    {
        if (view.OrNull() is not { } battle)
            return;
        Show(redEnergy, redManager, battle);
        Show(blueEnergy, blueManager, battle);
    }

    static void Show(DeployEnergyProgressVorrak bar, CardDeployManager? manager, VorrakMapView battle)
    {
        // A side without a manager, or whose manager has no EnergyMgr, leaves its bar as it was.
        if (manager is not { EnergyMgr: var energy })
            return;
        var tick = battle.AIInst.CurrentTick;
        bar.SetProgress(energy.Energy, energy.Energy, energy.MaxEnergy, tick, energy.LastEnergyTick, battle.GetTickProgress(), energy.EnergyTicks(tick));
    }
}
