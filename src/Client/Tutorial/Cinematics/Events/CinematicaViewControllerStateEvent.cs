namespace Vantorel;

/// <summary>Asks somebody for a gesture.</summary>
public sealed class CinematicaViewControllerStateEvent : CinematicaEventBase
{
    public AnimatorViewController controller = null!;

    /// <summary>The place of the gesture in the list of special ones.</summary>
    public int state;

    public override void DoEvent() => controller.SetSpecialState(state, in_instantly: false);

    public override string ToString() => "View controller state";
}
