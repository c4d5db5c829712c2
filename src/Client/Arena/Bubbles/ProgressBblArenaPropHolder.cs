using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How bars and numbers over the arena look. Lengths are pixels of a picture 960 pixels high; higher ones show them larger.</summary>
public sealed class ProgressBblArenaPropHolder
{
    public const string Path = "Other/ProgressBblArenaPropHolder";

    // Up to these heights in pixels everything is one and a half times, and then twice as large.
    const int X1_TO_X2_EDGE_RESOLUTION = 1200, X2_TO_X3_EDGE_RESOLUTION = 1680;

    // In parts of the whole a second.
    public float BlinkSpeed, FedeoutSpeed;

    public BarLook LiteUnit = new(), MidUnit = new(), HeavyUnit = new(), SideTower = new(), MainTower = new();
    public SideLook Blue = new(), Red = new();

    /// <summary>Over those whom a previewed card would draw onto itself.</summary>
    public Sprite AgroIcon = null!;

    /// <summary>The digits from 0 to 9, plain ones for levels, outlined ones for everything else.</summary>
    public Sprite[] LevelDigits = [], Digits = [];
    public Sprite Minus = null!, Plus = null!, Slash = null!, EnergyIcon = null!;

    // Sizes of outlined digits: hit points and energy.
    public float HPSize, EnergySize;

    // Of numbers that rise, by their age in seconds: how opaque they are, and how many metres they have risen.
    public Curve EnergyOpacityCurve = null!, EnergyPositionCurve = null!;
    public float EnergyLifetime;

    public sealed class BarLook
    {
        public Vector2 Size;

        /// <summary>The side of the plate with the level, and the height of its digits; 0 for none.</summary>
        public float Plate, Level;
        public bool ShowsHP;
    }

    public sealed class SideLook
    {
        public Sprite Background = null!, Progress = null!, Inertion = null!, Blink = null!, LvlPlate = null!;
    }

    /// <summary>Pixels for one unit of length in a picture of some height.</summary>
    public static float DensityFor(float height) => height < X1_TO_X2_EDGE_RESOLUTION ? 1 : height < X2_TO_X3_EDGE_RESOLUTION ? 1.5f : 2;

    public BarLook Of(ProgressBblArenaMgr.PROGRESS_TYPE_ENUM type) => type switch
    {
        ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_LITE => LiteUnit,
        ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_MID => MidUnit,
        ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_HEAVY => HeavyUnit,
        ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_SIDE => SideTower,
        _ => MainTower,
    };
}
