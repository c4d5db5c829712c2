namespace Vorrak;

/// <summary>The least that somebody needs who only watches a battle: a way back.</summary>
public abstract class OnlookerTool : ToolBase
{
    protected OnlookerTool(VorrakMapView view) : base(view) => HasForm<UIFormBackButton>(form => Subscribe(form.BackClickEvent, _ => view.ToBuilder()));

    public override bool CheckFormsInModel() => false;

    public override void Initialize() => wzLog.InfoOnce(GetType().Name, "Hands, clock and result are not shown to those who watch yet.");
}
