/*
 * Puts the cards of the selected or active preset on the monitor and shows or hides them, at once
 * or one by one in random order. UpdateForm only changes which cards there are, unless it is told
 * to hide them; ShowOrHideAllHarvesterPacks controls their appearance and keeps the running
 * routine in arrival.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The monitor on the left: the cards of the deck, which flicker in when the player looks there.</summary>
public sealed class UIFormCardsMonitor : UIForm
{
    const float DELAY_BETWEEN_CARD = 0.075f;

    public readonly UIAction DeckClickEvent = new();

    Routine? arrival;

    public UICardsMonitorWidget[] Cards = [];

    public void OnDeckClick() => InvokeUIAction(DeckClickEvent);

    public void UpdateForm(bool forceHide)
    {
        var presets = PresetManager.Instance;
        // Pairs places and codes by position and stops at the shorter of the two.
        foreach (var (card, code) in Cards.Zip(presets.GetTechsForPresetNew(presets.GetSelectedOrActivePreset()).Values))
            card.Show(code);
        if (forceHide)
            ShowOrHideAllHarvesterPacks(isShow: false, instantly: true);
    }

    public void ShowOrHideAllHarvesterPacks(bool isShow, bool instantly)
    {
        // Stopped first in every case, or a routine still running would go on showing cards after
        // a hide.
        arrival?.Stop();
        if (isShow && !instantly)
            arrival = Routines.Start(ShowOneByOne(), this);
        else
            foreach (var card in Cards)
                card.ShowOrHide(isShow, instantly);
    }

    IEnumerator<Wait?> ShowOneByOne()
    {
        // A copy, so that Cards keeps its order. Each card drawn leaves it, so none comes twice;
        // eight cards would take about 8 × 0.075 = 0.6 seconds.
        var left = Cards.ToList();
        while (left.Count > 0)
        {
            yield return Wait.Game(DELAY_BETWEEN_CARD);
            var next = Chance.Range(0, left.Count);
            left[next].ShowOrHide(isShow: true, instantly: false);
            left.RemoveAt(next);
        }
    }
}
