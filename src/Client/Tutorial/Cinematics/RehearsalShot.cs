using Vantorel.Engine;

namespace Vantorel;

/// <summary>What can happen in films, and has not happened in any yet. Made for strips.</summary>
sealed class RehearsalShot : ShotScene
{
    public override string Name => "film-rehearsal";

    public override double After => 2.2;

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        Resources.Load<SceneObject>("FilmRehearsal")!.Copy().Active = true;
    }
}
