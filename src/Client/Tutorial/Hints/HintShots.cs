using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marigold points at something on the Bridge of a new player.</summary>
sealed class BridgeHintsShot : BridgeShot
{
    public override string Name => "screen-hint";
    public override double After => 4;

    protected override void Fill(JsonMap world) { }

    protected override void Show(CockpitController bridge) => new Opener().SetupTool();

    sealed class Opener : ToolBase
    {
        public Opener() : base(null) => HasForm<UIFormTutorial>(static form => form.StartTutorial(BridgeHints.FreeCrate(() =>
            form.MarkersController.ShowMarker(Scene.First<UIFormFreeAndStarsPack>()!.FreePackIcon.Object, CursorMarkerDirection.South, new(0, 35)))),
            canvasName: UIFormManager.TOP_CANVAS);

        public override bool CheckFormsInModel() => false;
    }
}
