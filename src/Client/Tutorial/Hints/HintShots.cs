/*
 * Stages hints for pictures, without the choosing that TutorialBuilderTool does. The shots of the
 * Bridge give a message key and a target to HintShot, which wraps them in a PicturedHint; the two
 * Hangar shots build theirs in Steps, with the helpers and offsets of HangarHints, so that the
 * words stand where the live hints have them. In each case the start action draws its markers
 * through the form that shows the words.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marigold points at something on the Bridge of a new player.</summary>
abstract class HintShot(string moment, string message) : BridgeShot
{
    /// <summary>
    /// The moment brings its own hyphen: "-parcel" gives "screen-hint-parcel", and an empty one
    /// gives plain "screen-hint".
    /// </summary>
    public override string Name => "screen-hint" + moment;
    public override double After => 4;

    protected override void Fill(JsonMap world) { }

    /// <summary>
    /// Target is read inside the action, so the form that holds it is looked up when the dialog
    /// starts and not when the hint is made.
    /// </summary>
    protected override void Show(CockpitController bridge) => new PicturedHint(form => BridgeHints.Narrated(0, "", message,
        () => form.MarkersController.ShowMarker(Target, CursorMarkerDirection.South, new(0, 35)))).SetupTool();

    protected abstract SceneObject Target { get; }
}

/// <summary>A hint that nobody has chosen, and that stays.</summary>
sealed class PicturedHint : ToolBase
{
    /// <summary>
    /// Takes a function instead of a finished Setup because the start action needs the form's
    /// markers, and the form is only at hand in this callback.
    /// </summary>
    public PicturedHint(Func<UIFormTutorial, TutorialTool.Setup> write) : base(null) =>
        HasForm<UIFormTutorial>(form => form.StartTutorial(Hint.Step(write(form))), canvasName: UIFormManager.TOP_CANVAS);

    public override bool CheckFormsInModel() => false;
}

/// <summary>She tells of the Captain's parts, over the deck.</summary>
sealed class PartHintShot : HangarDeckShot
{
    const float Look = 1.5f;

    public override string Name => "screen-hint-part";
    public override double After => 4;

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        yield return Wait.Real(Look);
        new PicturedHint(form => HangarHints.OfParts(0, "", "tutorial_msg_18", () =>
        {
            foreach (var part in CardWidgets.Below(screen.Deck!.Object).OfType<UIHeroSlotWidget>())
                form.MarkersController.ShowMarker(part.Object, CursorMarkerDirection.North, HangarHints.BelowMark);
        })).SetupTool();
    }
}

/// <summary>And over the sheet of one of them, of the others for the same place.</summary>
sealed class ChangeHintShot : HangarPartShot
{
    public override string Name => "screen-hint-change";
    public override double After => 5;

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        // The base steps must run to their end first, since the action below takes the sheet's
        // form for granted.
        yield return Wait.For(base.Steps(screen));
        new PicturedHint(form => HangarHints.OfSheet(0, "", "tutorial_msg_19", () => form.MarkersController.ShowMarker(
            screen.GetForm<UIFormHeroHangarDisplay>()!.ChangeButton.Object, CursorMarkerDirection.South, HangarHints.OverButton))).SetupTool();
    }
}

sealed class FreeCrateHintShot() : HintShot("", "tutorial_msg_11")
{
    protected override SceneObject Target => Scene.First<UIFormFreeAndStarsPack>()!.FreePackIcon.Object;
}

/// <summary>What the first victory has brought hangs on a winch.</summary>
sealed class ParcelHintShot() : HintShot("-parcel", "tutorial_msg_10")
{
    protected override SceneObject Target => Scene.First<UIFormFrontMonitor>()!.FirstHarvester.Object;

    /// <summary>
    /// Adds one pack under "1st" to the world; the other shots made from HintShot keep the empty
    /// Fill.
    /// </summary>
    protected override void Fill(JsonMap world) => world["vx_packs"] = new JsonMap { ["1st"] = new JsonMap { ["pack_code"] = 11 } };
}

sealed class BattleHintShot() : HintShot("-battle", "tutorial_msg_14")
{
    protected override SceneObject Target => Scene.First<UIFormCentralMonitors>()!.BattleButton.Object;
}
