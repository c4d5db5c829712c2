using Vantorel.Engine;

namespace Vorrak;

/// <summary>The sound of somebody's wheels or motor. It comes and goes softly with what he does.</summary>
[Beside(typeof(ArenaViewControllerBase))]
public sealed class LoopMoveSound : Component, IViewPart
{
    const float LOOP_MOVE_SOUND_FADE_TIME = 0.5f;

    readonly LoopSound loop = new(LOOP_MOVE_SOUND_FADE_TIME);

    public string LoopMoveSoundName = "";

    /// <summary>In which states it is heard.</summary>
    public StateType[] HeardIn = [];

    public void Begin(ArenaViewControllerBase view)
    {
        if (view.Record == null)
            return;
        loop.Begin(LoopMoveSoundName, view.MoveTransform);
        OnStateChange(view.Record.LastState);
    }

    public void OnStateChange(StateType state) => loop.Play(Array.IndexOf(HeardIn, state) >= 0);
    public void Release() => loop.End();

    protected override void OnFrame() => loop.Update();
}
