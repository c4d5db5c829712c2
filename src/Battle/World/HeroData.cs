using Lua;

namespace Vorrak;

/// <summary>The parts that one side's hero is built from.</summary>
[LuaObject]
public sealed partial class HeroData
{
    [LuaMember] public int TorsoCode { get; set; }
    [LuaMember] public int TorsoLevel { get; set; }
    [LuaMember] public int LeftArmCode { get; set; }
    [LuaMember] public int LeftArmLevel { get; set; }
    [LuaMember] public int RightArmCode { get; set; }
    [LuaMember] public int RightArmLevel { get; set; }

    /// <summary>A hero without one of its parts is no hero.</summary>
    [LuaMember] public bool Empty => TorsoCode == 0 || LeftArmCode == 0 || RightArmCode == 0;
}
