using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A whole Captain outside of battles: his body with both hands on it, which come from the pool and go back there.</summary>
public sealed class ArenaHeroPreviewHelper : IDisposable
{
    readonly SceneObject? torso, leftArm, rightArm;
    readonly bool forceDelete;
    bool isReleased;

    /// <summary>Puts three parts together that are there already.</summary>
    /// <param name="forceDelete">They don't go back to the pool afterwards.</param>
    public ArenaHeroPreviewHelper(SceneObject? torso, SceneObject? leftArm, SceneObject? rightArm, bool forceDelete)
    {
        (this.torso, this.leftArm, this.rightArm, this.forceDelete) = (torso, leftArm, rightArm, forceDelete);
        if (torso == null || leftArm == null || rightArm == null)
        {
            wzLog.Error(this, "Не все части созданы, уничтожаем созданные");
            Release();
            return;
        }
        InitSingleHeroPart(torso);
        InitSingleHeroPart(leftArm);
        InitSingleHeroPart(rightArm);
        LinkObjectToTransform(torso, null, Vector3.Zero, Quaternion.Identity);
        if (torso.Get<ArenaHeroViewControllerBase>() is not { } body)
        {
            wzLog.Error(this, "У торса нет контроллера");
            return;
        }
        LinkObjectToTransform(leftArm, body.LeftHandLink, Vector3.Zero, Turn.FromEuler(body.LeftHandLinkRotation));
        LinkObjectToTransform(rightArm, body.RightHandLink, Vector3.Zero, Turn.FromEuler(body.RightHandLinkRotation));
    }

    ~ArenaHeroPreviewHelper()
    {
        if (!isReleased)
            wzLog.Error(nameof(ArenaHeroPreviewHelper), " Объект удалился GC, но перед этим мы не вызвали чистку вручную");
    }

    public SceneObject? RootGameObject => isReleased ? null : torso;

    /// <summary>
    /// Loads the parts one after the other. The answer comes a frame after the last one, with nothing of him drawn yet; it is null when a name is
    /// missing or nobody knows it.
    /// </summary>
    public static void Load(string? torsoName, string? leftArmName, string? rightArmName, Action<ArenaHeroPreviewHelper?>? completedCallback, bool forceDelete)
    {
        if (completedCallback == null)
        {
            wzLog.Warn(nameof(ArenaHeroPreviewHelper), "CompliteCallback пустой!!! ");
            return;
        }
        if (string.IsNullOrEmpty(torsoName) || string.IsNullOrEmpty(leftArmName) || string.IsNullOrEmpty(rightArmName))
        {
            completedCallback(null);
            return;
        }
        var (names, parts) = (new[] { torsoName, leftArmName, rightArmName }, new List<SceneObject>());
        LoadNext();

        void LoadNext() => ArenaObjectsPool.get.request_object_async(names[parts.Count], part =>
        {
            if (!CheckLoadedObject(part, _ => Fail()))
                return;
            parts.Add(part!);
            if (parts.Count < names.Length)
            {
                LoadNext();
                return;
            }
            var hero = new ArenaHeroPreviewHelper(parts[0], parts[1], parts[2], forceDelete);
            // Once they have begun, there is more of them to draw.
            SwitchObjectRenderersRenderList(parts[0], on: false);
            wzTimer.SkipFrame(() => completedCallback(hero));
        });

        void Fail()
        {
            foreach (var part in parts)
            {
                SwitchObjectRenderersRenderList(part, on: true);
                ArenaObjectsPool.get.return_object_to_pool(part, forceDelete);
            }
            completedCallback(null);
        }
    }

    /// <summary>Hangs an object at a place of another one, or of the scene.</summary>
    public static void LinkObjectToTransform(SceneObject? linked, SceneObject? anchor, Vector3 localOffset, Quaternion localRotation)
    {
        if (linked == null)
            return;
        linked.SetParent(anchor, keepWorld: false);
        (linked.LocalPosition, linked.LocalRotation, linked.LocalScale) = (localOffset, localRotation, Vector3.One);
    }

    public static void InitSingleHeroPart(SceneObject part) => part.Get<IArenaHeroPartViewController>()?.OnInstantiate();

    /// <summary>False for an object that did not come, which the callback hears.</summary>
    public static bool CheckLoadedObject(SceneObject? loaded, Action<ArenaHeroPreviewHelper?> completedCallback)
    {
        if (loaded == null)
        {
            completedCallback(null);
            return false;
        }
        SwitchObjectRenderersRenderList(loaded, on: false);
        return true;
    }

    public static void SwitchObjectRenderersRenderList(SceneObject shown, bool on)
    {
        var renderers = new List<Renderer>();
        shown.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            renderer.Enabled = on;
    }

    /// <summary>Gives the parts back, once.</summary>
    public void Release()
    {
        if (isReleased)
            return;
        isReleased = true;
        foreach (var part in (SceneObject?[])[rightArm, leftArm, torso])
        {
            if (part.Alive())
                SwitchObjectRenderersRenderList(part, on: true);
            ArenaObjectsPool.get.return_object_to_pool(part, forceDelete);
        }
    }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }
}
