namespace Vantorel;

/// <summary>Somebody's hold on the whole interface: nothing can be clicked while the player is on his way elsewhere.</summary>
public sealed class InterfaceHold : Hold<InterfaceHold>
{
    /// <summary>The player waits on a screen for what he has pressed there. When that goes, the hold ends, too.</summary>
    /// <param name="screen">Null where none has come yet.</param>
    public static InterfaceHold On(ToolBase? screen)
    {
        var hold = new InterfaceHold();
        if (screen == null)
            hold.Begin();
        else
            screen.Subscribe(hold.Begin, hold.Dispose);
        return hold;
    }
}
