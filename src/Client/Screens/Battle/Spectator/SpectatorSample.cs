/*
 * Fills the spectator form from a replay example through the same calls a live battle makes,
 * except that red is put in the opponent's place by hand.
 */
namespace Vantorel;

/// <summary>A watched battle, in which both sides have shown some of their cards</summary>
sealed class SpectatorSample : FormSample<UIFormSpectator>
{
    protected override void Fill(UIFormSpectator form)
    {
        var options = ReplayExamples.Make(seed: 1).battle_options;
        form.Player1.UpdateWidget(options.red, our: false);
        form.Player2.UpdateWidget(options.blue, our: false);
        form.SetupGameMode(options);
        // DeployCard turns over the next free place, so five cards of red and at most three of
        // blue lie open.
        foreach (var card in options.red.GetDeck().Take(5))
            form.DeployCard(card.Code, enemy: true);
        foreach (var card in options.blue.GetDeck().Take(3))
            form.DeployCard(card.Code, enemy: false);
        form.UpdateTimer(96, battleStarted: true, realOvertimeWas: false);
        form.UpdateEnergy(7);
    }
}
