/*
 * Opens one modal form whose widgets are set going for a picture. Show starts ExtrasTool, whose
 * constructor registers UIFormExtras with Begin as its callback. Begin then drives the widgets
 * through the form's public fields, which have to be assigned before it runs.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Widgets that no screen wears, each doing what it does.</summary>
sealed class ExtrasShot : ScreenShot
{
    public override string Name => "extras";

    protected override void Show() => new ExtrasTool().SetupTool();

    sealed class ExtrasTool : ToolBase
    {
        public ExtrasTool() : base(null) => HasForm<UIFormExtras>(form => form.Begin(), modal: true);

        public override bool CheckFormsInModel() => false;
    }
}

public sealed class UIFormExtras : UIForm
{
    public UIButtonsMenu Menu = null!;
    public UIRect Chosen = null!;
    public UIMaskableGraphicAnimator Stars = null!;
    public UINestedButtons Strip = null!;
    public UILineRenderer Line = null!;
    public ScrollView List = null!;
    public UrlImageUpdater Fetched = null!;

    public void Begin()
    {
        Stars.ShowObjects(0, 3);
        Strip.Slide(fadeOut: false);
        Line.UpdatePoints([new(-40, -30), new(-10, 20), new(10, -10), new(40, 35)]);
        // The dictionary is keyed by label, so its keys must match the menu texts exactly; "Visit"
        // and "One too many" have no entry.
        Menu.SetupButtons(Chosen, ["Visit", "Send a card", "Forget", "One too many"], List, offset: new(120, 0),
            customButtonsSetup: new Dictionary<string, UIButtonsMenu.ButtonSetupInfo> { ["Send a card"] = new("Gift"), ["Forget"] = new(Gray: true) });
        Menu.Show();
        // Without a UIScreenshoter above this form, the texture passed on is null.
        Fetched.UpdateImage(Object.GetAbove<UIScreenshoter>()?.BackImage.Texture);
    }
}
