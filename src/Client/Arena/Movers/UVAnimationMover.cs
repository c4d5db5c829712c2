using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the pictures of its renderer's material run.</summary>
public sealed class UVAnimationMover : Component
{
    Renderer? shown;

    public AnimationChanelDesc[] AnimationChanelDescArray = [];

    /// <summary>It runs also while the game stands still, and while nobody sees it.</summary>
    public bool UseUnscaleTimeSource;

    /// <summary>It rests while a form shows a still picture of the scene.</summary>
    public bool DontAnimateWhenScreenshot;

    public sealed class AnimationChanelDesc
    {
        public string TextureSlotName = "_MainTex";

        /// <summary>Pictures a second.</summary>
        public float xSpeed, ySpeed;

        // Tiling and offset, and their property; -1 when the material has none.
        internal Vector4 Place;
        internal int Id = -1;
    }

    protected override void OnCreated()
    {
        shown = Object.Get<Renderer>();
        if (shown?.Shared is not { } material)
        {
            Device.Write(LogKind.Error, $"Object name: {Object.Name} don't have {(shown == null ? "renderer" : "material")}");
            shown = null;
            return;
        }
        foreach (var channel in AnimationChanelDescArray)
        {
            var name = channel.TextureSlotName + "_ST";
            if (Shaders.Id(name) is var id && material.Has(id))
                (channel.Id, channel.Place) = (id, material.Get(id));
            else
                Device.Write(LogKind.Error, $"Object name: {Object.Name} material doesn't have {name} property");
        }
    }

    protected override void OnFrame()
    {
        if (shown == null || !shown.IsVisible && !UseUnscaleTimeSource || DontAnimateWhenScreenshot && UIScreenshoter.ScreenshotCounter > 0)
            return;
        var seconds = UseUnscaleTimeSource ? Clock.UnscaledDelta : Clock.Delta;
        foreach (var channel in AnimationChanelDescArray)
        {
            channel.Place.Z = (channel.Place.Z + channel.xSpeed * seconds) % 1;
            channel.Place.W = (channel.Place.W + channel.ySpeed * seconds) % 1;
            shown.SetValue(channel.Id, channel.Place);
        }
    }
}
