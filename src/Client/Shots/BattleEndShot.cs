namespace Vantorel;

/// <summary>One of the forms before and after a battle, with made-up players; take several moments.</summary>
abstract class BattleEndShot<T>(string name) : FormShot where T : UIForm
{
    public override string Name => name;

    protected override void Show() => new Tool(Fill).SetupTool();

    protected abstract void Fill(T form);

    protected static SyncData.Badge Badge(int sign, int shield, int disc)
    {
        var badge = new SyncData.Badge { IconIndex = sign, BorderIndex = shield, BackIndex = disc };
        badge.UpdateColorByIndex(RulesContext.Client.Config.Constants, 0);
        return badge;
    }

    sealed class Tool : ToolBase
    {
        public Tool(Action<T> fill) : base(null) => HasForm(fill);
    }
}
