using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marigold points at something on the Bridge of a new player.</summary>
abstract class HintShot(string moment, string message) : BridgeShot
{
    public override string Name => "screen-hint" + moment;
    public override double After => 4;

    protected override void Fill(JsonMap world) { }

    protected override void Show(CockpitController bridge) => new Opener(this).SetupTool();

    protected abstract SceneObject Target { get; }

    sealed class Opener : ToolBase
    {
        public Opener(HintShot hint) : base(null) => HasForm<UIFormTutorial>(form => form.StartTutorial(Hint.Step(BridgeHints.Narrated(0, "", hint.Message,
            () => form.MarkersController.ShowMarker(hint.Target, CursorMarkerDirection.South, new(0, 35))))), canvasName: UIFormManager.TOP_CANVAS);

        public override bool CheckFormsInModel() => false;
    }

    string Message => message;
}

sealed class FreeCrateHintShot() : HintShot("", "tutorial_msg_11")
{
    protected override SceneObject Target => Scene.First<UIFormFreeAndStarsPack>()!.FreePackIcon.Object;
}

/// <summary>What the first victory has brought hangs on a winch.</summary>
sealed class ParcelHintShot() : HintShot("-parcel", "tutorial_msg_10")
{
    protected override SceneObject Target => Scene.First<UIFormFrontMonitor>()!.FirstHarvester.Object;

    protected override void Fill(JsonMap world) => world["vx_packs"] = new JsonMap { ["1st"] = new JsonMap { ["pack_code"] = 11 } };
}

sealed class BattleHintShot() : HintShot("-battle", "tutorial_msg_14")
{
    protected override SceneObject Target => Scene.First<UIFormCentralMonitors>()!.BattleButton.Object;
}
