using Vantorel.Engine;

namespace Vantorel;

/// <summary>The film that a new player sees first, from its beginning to the last dark picture.</summary>
sealed class IntroShot : ShotScene
{
    public override string Name => "intro";

    public override double After => 9.8;

    public override void Build()
    {
        Services.StartWithContent();
        Resources.Load<SceneObject>("Intro")!.Copy().Active = true;
    }
}
