using Vantorel;

namespace Vorrak;

/// <summary>What is told about one of the Captain's parts.</summary>
class PartSample : FormSample<UIFormHeroHangarDisplay>
{
    protected virtual UIFormHeroHangarDisplay.FormState State => UIFormHeroHangarDisplay.FormState.CardDescription;

    protected override void Fill(UIFormHeroHangarDisplay form)
    {
        List<CardItem> parts = [.. new[] { 155002, 155006, 155007 }.Select(PresetManager.Instance.GetCardItem)];
        parts[2].State = CardItemWidgetState.Unavailable;
        parts[0].Selected = true;
        form.SelectedCardData = parts[0];
        form.RefreshScroll(parts);
        form.State = State;
    }
}
