namespace Vorrak;

/// <summary>Shows crates as they stand in the shop.</summary>
static class ShopCrates
{
    /// <summary>Without a model for it the view is empty, which the answer tells.</summary>
    public static bool Show(UIRenderer3D view, int packCode)
    {
        // The next crate stands as the player has seen the last one.
        var turn = view.ObjectToRender?.GetAbove<RotateObjectForUI>()?.Object.LocalRotation;
        var crate = ArenaObjectsPool.get.request_object(Packs.Instance.GetHarvesterCode(packCode));
        crate?.GetBelow<HarvesterModelRendererController>(inactiveToo: true)?.Setup(ArenaShopData.IsHeroPack(packCode), forShop: true);
        crate?.Get<UIRenderer3DConfig>()?.rotate = true;
        view.SetObjectToRender(crate);
        if (turn is { } seen)
            crate?.GetAbove<RotateObjectForUI>()?.Object.LocalRotation = seen;
        return crate != null;
    }
}
