using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps a view for each actor of the battle. Here are only the questions that views ask it.</summary>
public sealed class MainRenderer : Component
{
    readonly Dictionary<Actor, ActorViewData> records = [];

    public ActorViewData? GetActorViewDataByActor(Actor actor) => records.GetValueOrDefault(actor);
    public ArenaViewControllerBase? GetArenaViewControllerBaseByActor(Actor actor) => GetActorViewDataByActor(actor)?.ViewController;
}
