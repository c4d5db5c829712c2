namespace Vorrak.Hangar;

/// <summary>Who has opened the hangar: it says which Captain stands there, and hears what comes about.</summary>
public interface IHangarVisitor
{
    /// <summary>The Captain is to be built: the cards of his body, his left and his right hand.</summary>
    (int Torso, int Left, int Right) RequestHeroPartsCardCodesEvent();

    /// <summary>The camera leaves the first view for the second. Who hears it can still ask for the old one.</summary>
    void OnNewStateEvent(HANGAR_VIEW_FOCUS_STATE_ENUM previous, HANGAR_VIEW_FOCUS_STATE_ENUM next);

    // What there is room for now: nothing, what the part is, or others to choose from
    void HideGuiEvent();
    void ShowPartDescriptionGuiEvent();
    void ShowChangePartGuiEvent();

    /// <summary>Another deck's Captain has been built, and comes up.</summary>
    void OnPresetChangedEvent();

    /// <summary>He stands there.</summary>
    void AnimationCompletedOnPresetChangedEvent();

    void OnStartBackRotationAfterDragEvent();

    /// <summary>The places in the world at which his three parts are marked.</summary>
    void OnHeroSelectPointsUpdatePositions(HeroicCardsHelper.SelectPointWorldPositionPairData[] points);
}
