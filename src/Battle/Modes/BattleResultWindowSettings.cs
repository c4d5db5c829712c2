using Lua;

namespace Vorrak;

/// <summary>What a game mode changes in the window that shows a battle's result. The texts are keys.</summary>
[LuaObject]
public sealed partial class BattleResultWindowSettings
{
    [LuaMember] public string VictoryTextL10N = "", LossTextL10N = "", DrawTextL10N = "", CenterTextL10N = "";
    [LuaMember] public bool DontShowRedStars, DontShowBlueStars, DontShowBlueName, DontShowRedName, DontShowResultText, DontShowVictoryText;
}
