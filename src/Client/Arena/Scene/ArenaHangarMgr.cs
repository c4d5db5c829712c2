using Vantorel.Engine;
using Vorrak.Hangar;
using Position = Vorrak.ArenaListinerPositionMgr.LISTINER_POSITION_TYPE;

namespace Vorrak;

/// <summary>Makes the hangar when the player enters it, and takes it down when he leaves.</summary>
public sealed class ArenaHangarMgr : SubsystemMgrBase<ArenaHangarMgr>
{
    const string HANGAR_PREFAB_NAME = "Hangar";

    public SceneObject? HangarObj { get; private set; }
    public HangarViewController? HangarVC { get; private set; }

    public bool HangarActive => HangarObj != null;

    /// <summary>Puts the Hangar in the place of the Bridge.</summary>
    public static void ShowHangar(IHangarVisitor visitor)
    {
        if (Initialized)
            instance.Open(visitor);
        Places.LeaveBridge();
        if (ArenaListinerPositionMgr.Initialized)
            ArenaListinerPositionMgr.instance.SetListinerPosition(Position.HANGAR);
    }

    /// <summary>The reverse, wherever the player is.</summary>
    public static void HideHangar()
    {
        if (Initialized)
            instance.Close();
        Places.UseGameCamera(true);
    }

    /// <summary>Makes the Hangar alone.</summary>
    public void Open(IHangarVisitor visitor)
    {
        if (HangarActive)
            return;
        HangarObj = ArenaObjectsPool.get.request_object(HANGAR_PREFAB_NAME);
        HangarVC = HangarObj?.Get<HangarViewController>();
        HangarVC?.OnInstantiate(visitor);
    }

    void Close()
    {
        if (!HangarActive)
            return;
        HangarVC?.OnRelease();
        ArenaObjectsPool.get.return_object_to_pool(HangarObj, force_delete: true);
        (HangarObj, HangarVC) = (null, null);
    }
}
