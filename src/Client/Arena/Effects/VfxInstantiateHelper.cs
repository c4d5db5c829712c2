/*
 * Places pooled effects in the world and takes them back when their owner's view ends. Each
 * creation path works out a world pose from the parent, asks the pool for an activated object, and
 * then lets AfterInstantiate set lifetime, scale and parent. Effects linked to a parent are also
 * noted in their user's list, which ClearAllLinkedVfx later walks and empties.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets effects begin as templates describe them, and end with the views that own them.</summary>
public static class VfxInstantiateHelper
{
    public static void CreateVFX(VfxInstfntiateProperties in_properties)
    {
        if (in_properties.InstAsync)
            CreateVFX(in_properties, out _);
        else
            CreateVFX(in_properties, null);
    }

    /// <summary>At once.</summary>
    public static void CreateVFX(VfxInstfntiateProperties in_properties, out SceneObject? out_vfx)
    {
        GetWorldPosAndRotation(in_properties, out var position, out var rotation);
        out_vfx = ArenaObjectsPool.get.request_object(in_properties.Name ?? "", position, rotation, activate: true);
        if (out_vfx != null)
            AfterInstantiate(out_vfx, in_properties);
    }

    /// <summary>As soon as its template is loaded. If its parent has ended by then, the effect doesn't begin at all.</summary>
    public static void CreateVFX(VfxInstfntiateProperties in_properties, Action<SceneObject>? in_onObjectCreatedCallback)
    {
        // The pose is taken at the request: if the parent moves during loading, the effect still
        // begins at the old place. The other properties are read only once it has loaded, so
        // changes made meanwhile count.
        GetWorldPosAndRotation(in_properties, out var position, out var rotation);
        Pooled<SceneObject>? parent = in_properties.ParentTransform is { } above ? new(above) : null;
        Pooled<SceneObject>? user = in_properties.VfxUser is { } owner ? new(owner) : null;
        ArenaObjectsPool.get.request_object_async(in_properties.Name ?? "", position, rotation, vfx =>
        {
            if (vfx == null)
                return;
            // No parent or user at all passes this test; one that was given and has ended doesn't.
            // An inactive parent also cancels the effect, an inactive user doesn't.
            if (parent is { Value: null } or { Value.ActiveInTree: false } || user is { Value: null })
            {
                // It is already activated, so it has to go back; the callback is not told.
                ArenaObjectsPool.get.return_object_to_pool(vfx);
                return;
            }
            AfterInstantiate(vfx, in_properties);
            in_onObjectCreatedCallback?.Invoke(vfx);
        }, activate: true);
    }

    public static void GetWorldPosAndRotation(VfxInstfntiateProperties in_properties, out Vector3 position, out Quaternion rotation)
    {
        var parent = in_properties.ParentTransform;
        position = parent?.Position ?? Vector3.Zero;
        rotation = parent != null && in_properties.UseParentOrientation ? parent.Rotation : Quaternion.Identity;
    }

    public static void AfterInstantiate(SceneObject vfx, VfxInstfntiateProperties in_properties)
    {
        if (in_properties.UseAutoDisable)
            ArenaAutoDisableObject.LinkAndSetup(vfx, LifetimeHolder.GetLifetime(vfx, in_properties.OverrideLifetime), in_properties.ForceDelete);
        if (in_properties.ParentTransform is not { } parent || !in_properties.LinkToParent && !in_properties.UseParentScale)
            return;
        vfx.SetParent(parent, keepWorld: true);
        // Under a parent of scale 2, an effect of world scale 1 gets local scale 0.5; setting it
        // to 1 makes it 2 in the world, which it keeps if it is detached below.
        if (in_properties.UseParentScale)
            vfx.LocalScale = Vector3.One;
        if (!in_properties.LinkToParent)
            vfx.SetParent(null, keepWorld: true);
        else if (in_properties.VfxUser?.Get<IVfxInstantiateUser>() is { } user)
            user.LinkedVfxWptrList.Add(new(vfx));
    }

    /// <summary>Takes back what the owner's effects are still at, and leaves those alone that serve somebody else by now.</summary>
    public static void ClearAllLinkedVfx(IVfxInstantiateUser in_user)
    {
        foreach (var link in in_user.LinkedVfxWptrList)
        {
            if (link.Value is not { } vfx)
                continue;
            // A running timer ends its effect itself. Without one, the pool is asked first, so
            // that nothing is returned twice.
            if (vfx.Get<ArenaAutoDisableObject>() is { IsTimerActive: true } timer)
                timer.ClearSelf();
            else if (!ArenaObjectsPool.get.Contains(vfx))
                ArenaObjectsPool.get.return_object_to_pool(vfx);
        }
        in_user.LinkedVfxWptrList.Clear();
    }
}
