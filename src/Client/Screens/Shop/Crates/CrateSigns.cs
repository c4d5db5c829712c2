using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells what a crate wants before anybody reads: it shines when it can be opened, and has a bar that fills while it is on its way.</summary>
public sealed class CrateSigns : Component
{
    /// <summary>What shines.</summary>
    public SceneObject[] Ready = [];

    public SceneObject Bar = null!;
    public Image Fill = null!;

    int readyAt, lasts;

    public void ShowReady() => Show(isReady: true);

    public void ShowWaiting() => Show(isReady: false);

    /// <param name="at">In seconds of the server's clock.</param>
    /// <param name="seconds">How long the whole way takes.</param>
    public void ShowOnItsWay(int at, int seconds)
    {
        Show(isReady: false);
        (readyAt, lasts, Bar.Active) = (at, seconds, seconds > 0);
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (Bar.Active)
            Fill.FillAmount = 1 - (readyAt - RulesContext.Client.ServerTimeSec) / (float)lasts;
    }

    void Show(bool isReady)
    {
        Bar.Active = false;
        foreach (var light in Ready)
            light.Active = isReady;
    }
}
