using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The portrait of a Captain as he is fitted out. It is taken from his model; a new one fades in.</summary>
public sealed class UIHeroIconWidget : Component
{
    public Image TargetIcon = null!;

    /// <summary>Its default clip lets the portrait appear.</summary>
    public ClipPlayer AnimationController = null!;
    public CanvasGroup AlphaGroup = null!;

    /// <summary>Stands there until the portrait comes.</summary>
    public SceneObject? Silhouette;
    public Vector4 CameraBackgroundColor;

    /// <summary>He wears red.</summary>
    public bool IsEnemy;

    int asked;

    /// <param name="heroCodes">The cards of his three parts.</param>
    /// <param name="validationObject">What the row shows: the picture is meant for it alone.</param>
    /// <param name="validationCallback">Decides about the finished picture: it calls back with true to have it shown.</param>
    public void Refresh(int[] heroCodes, object? validationObject = null, Action<TexturePoolData, Action<bool>>? validationCallback = null)
    {
        SwitchOnOffHeroIcon(on: false, instantly: true);
        // A row that shows somebody else by now takes no late picture.
        var question = ++asked;
        var size = TargetIcon.Rect.Size;
        OneShotScreenshotsPool.get.RequestScreenshot(new()
        {
            SenderObjectPriznak = validationObject,
            HeroCardCodes = heroCodes,
            IsEnemy = IsEnemy,
            Width = (int)size.X,
            Height = (int)size.Y,
            RenderCameraBackgroundColor = CameraBackgroundColor,
        }, (picture, wasThere) =>
        {
            if (question != asked || !this.Alive() || picture?.Sprite == null)
                return;
            if (validationCallback == null)
                SetSpriteToTargetIcon(picture, wasThere);
            else
                validationCallback(picture, accepted =>
                {
                    if (accepted && question == asked && this.Alive())
                        SetSpriteToTargetIcon(picture, wasThere);
                });
        });
    }

    /// <param name="instantly">Without the clip.</param>
    public void SwitchOnOffHeroIcon(bool on, bool instantly)
    {
        AnimationController.Stop();
        AnimationController.Object.Active = on;
        Silhouette?.Active = !on;
        AlphaGroup.Alpha = on && instantly ? 1 : 0;
        if (on && !instantly)
            AnimationController.Play();
    }

    void SetSpriteToTargetIcon(TexturePoolData picture, bool wasThere)
    {
        SwitchOnOffHeroIcon(on: true, instantly: wasThere);
        TargetIcon.Sprite = picture.Sprite;
    }
}
