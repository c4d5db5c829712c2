/*
 * Copies four amounts from LibModel and UserInfo into their counters, both when the panel is
 * enabled and whenever Refresh is called. Nothing here listens for changes, so the counters keep
 * the last copied values until the next refresh.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Four counters of what the player has. Any of them may be missing.</summary>
public sealed class UIResourcesInfoPanel : UIBase
{
    public SceneObject? GoldOreGroup;
    public UISmoothTextCounter? SmoothMineralsCounter, SmoothUraniumCounter, SmoothGoldOreCounter, SmoothGemsCounter;

    public void Refresh()
    {
        RefreshValue(SmoothMineralsCounter, LibModel.Instance.VorrakMinerals);
        RefreshValue(SmoothUraniumCounter, UserInfo.Instance.uranium);
        RefreshValue(SmoothGoldOreCounter, UserInfo.Instance.gold_ore);
        RefreshValue(SmoothGemsCounter, LibModel.Instance.VorrakRedmin);
    }

    /// <summary>
    /// A null counter skips the assignment.
    /// </summary>
    public static void RefreshValue(UISmoothTextCounter? counter, int value) => counter?.CounterValue = value;

    protected override void OnEnabled()
    {
        GoldOreGroup?.Active = Feature.GoldOreGUI;
        Refresh();
    }
}
