/*
 * Shows the offer of a battle in an arena: Offer writes the texts, a click on battle only raises
 * BattleEvent for whoever listens, and a click on exit quits the program directly.
 */
using Words = Vantorel.GlobalConstants.StarterStrings;

namespace Vantorel;

/// <summary>What <see cref="Starter"/> shows in the place of the lobby.</summary>
public sealed class UIFormStarter : UIForm
{
    public readonly UIAction BattleEvent = new();

    /// <summary>
    /// All four must be set before Offer runs, which writes to them without a null check.
    /// </summary>
    public WzText Title = null!;
    public WzText Invitation = null!;
    public UISelectableItem Battle = null!;
    public UISelectableItem Exit = null!;

    public void Offer(int arena)
    {
        Title.text = L10N.GetArenaName($"{arena}", null);
        (Invitation.text, Battle.Text, Exit.Text) = (Words.Invitation, GlobalConstants.FormUniversalConstants.FightButtonText, Words.Exit);
    }

    // Called by the buttons

    public void BattleClicked() => InvokeUIAction(BattleEvent);

    public void ExitClicked() => App.get.QuitNow();
}
