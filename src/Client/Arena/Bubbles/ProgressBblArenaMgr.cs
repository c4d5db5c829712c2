using System.Numerics;

namespace Vorrak;

/// <summary>Health bars and rising numbers over the arena. They are kept, but not drawn yet.</summary>
public sealed class ProgressBblArenaMgr : SubsystemMgrBase<ProgressBblArenaMgr>
{
    public enum PROGRESS_TYPE_ENUM { MAP_LITE, MAP_MID, MAP_HEAVY, TOWER_MAIN, TOWER_SIDE }

    readonly List<ProgressBarBubble> bars = [];

    public ProgressBarBubble CreateAndRegistryProgressBarBubble(Vector3 in_startPos, PROGRESS_TYPE_ENUM in_type, bool in_isEnemy, float in_heightOffset, float startValue)
    {
        var bar = new ProgressBarBubble { WorldPos = in_startPos, Type = in_type, IsEnemy = in_isEnemy, HeightOffset = in_heightOffset, CurrentValue = startValue };
        bars.Add(bar);
        return bar;
    }

    public void UnregistryProgressBarBubble(ProgressBarBubble bubble) => bars.Remove(bubble);

    public void CreateAndRegistryRecieveEnergyBubble(Vector3 in_startPos) => wzLog.InfoOnce(nameof(ProgressBblArenaMgr), "There is no sign for energy won yet.");

    public sealed class ProgressBarBubble
    {
        public Vector3 WorldPos;
        public float HeightOffset, CurrentValue;
        public bool ProgressIsShown, AgroIconIsShown, NeedStartBlink, IsEnemy;
        public PROGRESS_TYPE_ENUM Type;
        public int Lvl, HP;
    }
}
