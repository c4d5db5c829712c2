using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Draws badges into pictures, for where a badge is only looked at and many stand side by side. Each badge is drawn once.</summary>
public static class BadgeWidgetHelper
{
    const int Pixels = 240;

    /// <summary>In the layout of a square picture. Some shields reach beyond their badge.</summary>
    const float Size = Canvas.ReferenceHeight * 100 / 120;

    static readonly Dictionary<string, RenderTexture> Pictures = [];

    /// <summary>A new element with the badge in the colours of that league; the caller places it. Null without a badge.</summary>
    public static RawImage? GetRTTUIBageWidgetWithPlate(SyncData.Badge? badge, int leagueLevel)
    {
        if (badge == null)
            return null;
        // A badge is changed in place, so its own object says nothing.
        var key = $"{Json.Write(badge)} {leagueLevel}";
        if (!Pictures.TryGetValue(key, out var picture))
        {
            if (Paint(badge, leagueLevel) is not { } painted)
                return null;
            Pictures[key] = picture = painted;
        }
        var image = new SceneObject("Badge").Add<RawImage>();
        (image.Texture, image.PointerTarget) = (picture, false);
        image.Rect.SizeDelta = new Vector2(Pixels / 2f);
        return image;
    }

    /// <summary>Forgets all pictures, as the graphics card may have done.</summary>
    public static void ClearRTTTextures()
    {
        foreach (var picture in Pictures.Values)
            picture.Dispose();
        Pictures.Clear();
    }

    /// <summary>A grey that is as bright.</summary>
    public static Vector4 GetGreyscaleColorFromAnother(Vector4 in_referenceColor)
    {
        var luminance = 0.3f * in_referenceColor.X + 0.59f * in_referenceColor.Y + 0.11f * in_referenceColor.Z;
        return new(luminance, luminance, luminance, in_referenceColor.W);
    }

    static RenderTexture? Paint(SyncData.Badge badge, int leagueLevel)
    {
        var stage = ArenaObjectsPool.get.request_object("BadgeRTTCamera");
        if (stage?.GetBelow<Camera>() is not { } camera || stage.GetBelow<Canvas>() is not { } canvas
            || stage.GetBelow<UIBadgeWidget>(inactiveToo: true) is not { } widget)
        {
            stage?.Destroy();
            return null;
        }
        if (Pictures.Count == 0 && LostDeviceCheckerMgr.Initialized)
            LostDeviceCheckerMgr.instance.RestoreAfterLostDevice.Subscribe(ClearRTTTextures);
        var picture = new RenderTexture(Pixels, Pixels, depthBits: 16, samples: 2);
        (camera.Target, canvas.Camera) = (picture, camera);
        widget.InitWithBadge(badge, LeagueHelper.GetShieldLeagueColors(leagueLevel));
        widget.rectTransform.SizeDelta = new(Size);
        camera.Render();
        camera.Target = null;
        stage.Destroy();
        return picture;
    }
}
