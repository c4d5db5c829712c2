using System.Numerics;
using Vantorel.Engine;
using static Vorrak.HeroicCardsHelper;

namespace Vorrak.Hangar;

/// <summary>
/// The hold of the player's ship, where his Captain stands on a turntable between two clockwork arms and is dressed. It tells screens what has
/// come about by events of its class, since there is only one hangar at a time.
/// </summary>
public sealed class HangarViewController : Component
{
    public HangarCameraViewController? HangarCameraVC;

    /// <summary>The Captain is to be built: whoever knows answers with the cards of his body, his left and his right hand.</summary>
    public static event Action<Action<int, int, int>>? RequestHeroPartsCardCodesEvent;

    /// <summary>The camera leaves the first view for the second.</summary>
    public static event Action<HANGAR_VIEW_FOCUS_STATE_ENUM, HANGAR_VIEW_FOCUS_STATE_ENUM>? OnNewStateEvent;

    public static event Action? HideGuiEvent;
    public static event Action? ShowPartDescriptionGuiEvent;
    public static event Action? ShowChangePartGuiEvent;

    /// <summary>Another deck's Captain has been built, and comes up.</summary>
    public static event Action? OnPresetChangedEvent;

    /// <summary>He stands there.</summary>
    public static event Action? AnimationCompletedOnPresetChangedEvent;

    public static event Action? OnStartBackRotationAfterDragEvent;

    /// <summary>The places in the world at which his three parts are marked.</summary>
    public static event Action<SelectPointWorldPositionPairData[]>? OnHeroSelectPointsUpdatePositions;

    public static HANGAR_VIEW_FOCUS_STATE_ENUM GetHangarViewStateBySlotName(string? slot) => GetSlotTypeByString(slot ?? "") switch
    {
        Slots.torso => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_TORSO,
        Slots.l_arm => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_L_HAND,
        Slots.r_arm => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_R_HAND,
        _ => HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT,
    };

    public static HANGAR_ASSEMBLE_GROUP_TYPE_ENUM GetHangarGroupTypeBySlotName(string? slot) => GetSlotTypeByString(slot ?? "") switch
    {
        Slots.l_arm => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND,
        Slots.r_arm => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND,
        _ => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO,
    };

    // Its life

    public void OnInstantiate() => wzLog.InfoOnce(nameof(HangarViewController), "The hangar has nothing in it yet.");
    public void OnRelease() { }

    // Looking at him

    public void SetViewState(HANGAR_VIEW_FOCUS_STATE_ENUM state, bool instantly, bool forced) => NotYet.Say("The hangar's camera does not move");
    public void SetViewState(string? slot, bool instantly, bool forced) => SetViewState(GetHangarViewStateBySlotName(slot), instantly, forced);

    /// <summary>Left hand, right hand, body.</summary>
    public SelectPointWorldPositionPairData[] GetWorldPositionsForHeroSelectPartPoints() => [];

    public void OnBeginDragHandler(Vector2 startDragScreenPosition) { }
    public void OnDragHandler(Vector2 dragScreenDelta) { }
    public void OnEndDragHandler(Vector2 endDragScreenPosition) { }

    // Dressing him

    public void StartScenario(HANGAR_ANIMATION_SCENARIO_ENUM type) => NotYet.Say("The Captain's parts do not come off");

    /// <summary>Takes off the part that the camera looks at; with the whole Captain in view, changes all of him.</summary>
    public void StartScenarioByActualView_Debug() => NotYet.Say("The Captain's parts do not come off");

    /// <summary>Puts the part back that was taken off.</summary>
    public void CompliteScenario() { }

    /// <summary>Puts another part, or the old one, on for good.</summary>
    public void ChangePart(string? slot, int cardCode) => NotYet.Say("The Captain's parts do not change");

    /// <summary>Shows what another part would look like.</summary>
    public void ChangeGhostPart(int cardCode) => NotYet.Say("The Captain's parts have no previews");

    /// <summary>The part has been raised.</summary>
    public void MakePartUpgradeFX(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_partType) => NotYet.Say("No light plays on a raised part");

    internal static void Announce() =>
        _ = (RequestHeroPartsCardCodesEvent, OnNewStateEvent, HideGuiEvent, ShowPartDescriptionGuiEvent, ShowChangePartGuiEvent, OnPresetChangedEvent,
            AnimationCompletedOnPresetChangedEvent, OnStartBackRotationAfterDragEvent, OnHeroSelectPointsUpdatePositions);
}
