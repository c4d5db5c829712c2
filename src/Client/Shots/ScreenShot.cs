using Vantorel.Engine;

namespace Vantorel;

/// <summary>Something of the interface as the game opens it, over an evening sky. A screen's picture is named "screen-...".</summary>
public abstract class ScreenShot : ShotScene
{
    public override double After => 2.5;

    public sealed override void Build()
    {
        KitSheet.Place("ShotSky");
        // Tried live, there is no scene that would hear of the back key.
        App.get.AndroidBackButtonPressed.Subscribe(() => MapView.CloseWhatIsInFront());
        Show();
    }

    protected abstract void Show();
}

/// <summary>Fills a form for its picture. It stands beside the form, and "shot UIFormX" then shows that with data in it.</summary>
public abstract class FormSample<TForm> : ScreenShot where TForm : UIForm
{
    public sealed override string Name => typeof(TForm).Name;

    protected sealed override void Show() => new Opener(Fill).SetupTool();

    protected abstract void Fill(TForm form);

    sealed class Opener : ToolBase
    {
        public Opener(Action<TForm> fill) : base(null) => HasForm(fill);

        public override bool CheckFormsInModel() => false;
    }
}
