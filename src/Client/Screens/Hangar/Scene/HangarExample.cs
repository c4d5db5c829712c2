using static Vorrak.HeroicCardsHelper;

namespace Vorrak.Hangar;

/// <summary>A visitor without a screen, for pictures and tests. It keeps in mind what has been done to the Captain.</summary>
sealed class HangarExample : IHangarVisitor
{
    public (int Torso, int Left, int Right) Cards { get; set; } = (155001, 155002, 155003);

    /// <summary>"off" and "on" for a part, "changed" for another Captain.</summary>
    public List<string> Told { get; } = [];

    public (int Torso, int Left, int Right) RequestHeroPartsCardCodesEvent() => Cards;

    public void ShowChangePartGuiEvent() => Told.Add("off");

    public void ShowPartDescriptionGuiEvent() => Told.Add("on");

    public void AnimationCompletedOnPresetChangedEvent() => Told.Add("changed");

    // The rest is for whoever shows a deck beside him.

    public void OnNewStateEvent(HANGAR_VIEW_FOCUS_STATE_ENUM previous, HANGAR_VIEW_FOCUS_STATE_ENUM next) { }

    public void HideGuiEvent() { }

    public void OnPresetChangedEvent() { }

    public void OnStartBackRotationAfterDragEvent() { }

    public News MarksMove { get; } = new();

    public void OnHeroSelectPointsUpdatePositions(SelectPointWorldPositionPairData[] points) => MarksMove.Tell();
}
