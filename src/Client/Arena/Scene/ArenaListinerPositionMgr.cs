/*
 * Moves the audio listener between two ways of being placed. Beside the arena it hangs under its
 * first parent in a fixed pose; elsewhere it has no parent, and a job copies a camera's pose to it
 * every frame. SetListinerPosition chooses between them and ends the earlier job, so that two
 * never write the pose at once.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Puts the ears of the player where he is: beside the arena on his own side, or with the camera of another room.</summary>
public sealed class ArenaListinerPositionMgr : SubsystemMgrBase<ArenaListinerPositionMgr>
{
    public enum LISTINER_POSITION_TYPE { ARENA_SIDE_A, ARENA_SIDE_B, COCKPIT, HANGAR, ARENS_VIEW_SCROLL }

    const string ArenasCameraTag = "ArenasCamera";

    static readonly Vector3 SCENE_CENTER_POSITION = new(16, 0, 9);

    SceneObject? home;
    Vector3? homePosition;
    Quaternion homeRotation;
    Job? following;

    public void SetListinerPosition(LISTINER_POSITION_TYPE in_type)
    {
        if (!WzAudioManager.isInstantinated)
            return;
        var listener = WzAudioManager.get.ListinerTransform;
        // Read only once, while the listener still has its first parent. Follow works on a
        // detached listener and overwrites its pose, so a later reading would lose the way back.
        if (homePosition == null)
            (home, homePosition, homeRotation) = (listener.Parent, listener.LocalPosition, listener.LocalRotation);
        if (in_type is LISTINER_POSITION_TYPE.ARENA_SIDE_A or LISTINER_POSITION_TYPE.ARENA_SIDE_B)
        {
            StandByArena(listener, isMirrored: in_type == LISTINER_POSITION_TYPE.ARENA_SIDE_B);
            return;
        }
        // Nothing has been changed up to here: without a source the listener stays as it is, and a
        // job that already follows another camera goes on.
        if (Source(in_type, out var missing) is not { } source)
        {
            Device.Write(LogKind.Error, $"Попытка установить листинер {in_type} провалилась: {missing}");
            return;
        }
        JobHelper.kill_job(following);
        listener.SetParent(null, keepWorld: true);
        following = Job.make(Follow(listener, source));
    }

    void StandByArena(SceneObject listener, bool isMirrored)
    {
        JobHelper.kill_job(following);
        listener.SetParent(home, keepWorld: false);
        var at = homePosition!.Value;
        // Mirrors X and Z through the centre and keeps the height, since Y is negated twice: (16,
        // 5, -3) becomes (32 - 16, 0 + 5, 18 + 3) = (16, 5, 21).
        listener.LocalPosition = isMirrored ? 2 * SCENE_CENTER_POSITION - at with { Y = -at.Y } : at;
        listener.LocalRotation = isMirrored ? homeRotation * Turn.FromEuler(0, 180, 0) : homeRotation;
    }

    /// <summary>
    /// The reason is filled in even when a source is found, so it means something only beside a
    /// null result.
    /// </summary>
    static SceneObject? Source(LISTINER_POSITION_TYPE type, out string missing)
    {
        switch (type)
        {
            case LISTINER_POSITION_TYPE.COCKPIT:
                missing = !ArenaLobbyMgr.Initialized ? "не проинициализирован менеджер лобби"
                    : ArenaLobbyMgr.instance.Cockpit == null ? "нет контроллера лобби"
                    : "пустой трансформ";
                return ArenaLobbyMgr.Initialized ? ArenaLobbyMgr.instance.Cockpit?.CockpitCameraCtr?.CockpitCamera?.Object : null;
            case LISTINER_POSITION_TYPE.HANGAR:
                missing = !ArenaHangarMgr.Initialized ? "не проинициализирован менеджер ангара"
                    : ArenaHangarMgr.instance.HangarVC == null ? "нет контроллера ангара"
                    : "пустой трансформ";
                return ArenaHangarMgr.Initialized ? ArenaHangarMgr.instance.HangarVC?.HangarCameraVC?.Object.GetBelow<Camera>(inactiveToo: true)?.Object : null;
            case LISTINER_POSITION_TYPE.ARENS_VIEW_SCROLL:
                missing = "не найдена камера окна просмотра арен по тагу";
                return Scene.Tagged(ArenasCameraTag);
            default:
                throw new ArgumentOutOfRangeException(nameof(type));
        }
    }

    static IEnumerator<Wait?> Follow(SceneObject listener, SceneObject source)
    {
        // When either object is gone the job ends, and a surviving listener keeps its last pose
        // until the next SetListinerPosition.
        while (source.Alive() && listener.Alive())
        {
            listener.SetPose(source.Position, source.Rotation);
            yield return null;
        }
    }
}
