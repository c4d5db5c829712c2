namespace Vorrak;

/// <summary>The monitor in the middle of the desk: where the player is on his way through the arenas.</summary>
public sealed class UIFormCurrentArena : UIForm
{
    public readonly UIAction ArenaClickEvent = new(), DebugClickEvent = new();

    public WzText ArenaName = null!, ProgressCounter = null!;

    public void OnArenaClick() => InvokeUIAction(ArenaClickEvent);

    /// <summary>Testers come to their panel by the counter.</summary>
    public void OnDebugClick() => InvokeUIAction(Feature.IsItStage() ? DebugClickEvent : ArenaClickEvent);

    public void UpdateForm()
    {
        var arena = LibModel.Instance.OurCurrentArena;
        ArenaName.text = L10N.GetArenaName($"{arena}", Config(arena)?.Get("Name", ""));
        var last = arena;
        while (Config(last)?.Get("NextArena", 0) is { } next && next > last)
            last = next;
        // The first one's code is 0.
        ProgressCounter.text = L10N.Format(GlobalConstants.InfoAboutArenaStrings.ArenaOfAllFormat, [arena + 1, last + 1]);
    }

    static JsonMap? Config(int arena) => RulesContext.Client.Config.GetVorrakArena($"{arena}");
}
