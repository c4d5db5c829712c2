using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>In a window narrower than 2:3 its camera fills only a band across the middle, so that it always sees as much from side to side.</summary>
public sealed class RenderCameraViewPortController : Component
{
    const float NarrowestAspect = Canvas.ReferenceWidth / Canvas.ReferenceHeight;

    readonly Subscriptions news = new();

    protected override void OnCreated()
    {
        news.Add(UICamera.get.OnScreenDimensionChangeCallback, Fit);
        Fit();
    }

    protected override void OnDestroyed() => news.Dispose();

    void Fit()
    {
        var height = Math.Min(1, (float)Window.Width / Window.Height / NarrowestAspect);
        Object.Get<Camera>()!.Viewport = new Vector4(0, (1 - height) / 2, 1, height);
    }
}
