using Lua;

namespace Vorrak;

/// <summary>What the scripts of game modes can do with the screen: main_tool is the battle's, time_scale_changer_static the pace of the game.</summary>
static class ScriptedScreen
{
    /// <returns>main_tool.</returns>
    public static LuaTable Give(ScriptHost scripts, VorrakMapView view)
    {
        var screen = new LuaTable();
        Define("ShowAttractorTestButton", tool => tool.ShowAttractorTestButton());
        Define("SwitchOffHeroControlsInDeploy", tool => tool.SwitchOffHeroControlsInDeploy());
        Define("ShowBackButton", tool => tool.ShowBackButton());
        Define("HideBackButton", tool => tool.HideBackButton());
        Define("LockTouches", _ => MainVorrakTool.LockTouches());
        Define("UnlockTouches", _ => MainVorrakTool.UnlockTouches());

        var pace = new LuaTable();
        scripts.Define("ChangeTimeScale", call =>
        {
            TimeScaleChanger.ChangeTimeScale(call.GetArgument<float>(0), call.GetArgument<float>(1), (TimeScaleChanger.EasingType)call.GetArgument<int>(2), call.GetArgument<float>(3));
            return call.Return();
        }, pace);
        scripts["time_scale_changer_static"] = pace;
        return screen;

        void Define(string name, Action<MainVorrakTool> action) => scripts.Define(name, call =>
        {
            if (view.ActiveTool is MainVorrakTool tool)
                action(tool);
            return call.Return();
        }, screen);
    }
}
