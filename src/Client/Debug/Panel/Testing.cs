namespace Vantorel;

/// <summary>What many entries of the testers' panel do: give a command to the server, or open a screen.</summary>
static class Testing
{
    public static RulesContext Rules => RulesContext.Client;

    /// <summary>Runs a command, and brings it to the server at once. The tester reads why the rules refuse it.</summary>
    public static bool Do(ActionBase command)
    {
        if (!command.ExecuteAction(showMessage: false))
        {
            App.get.ShowMessage($"{command.ActionName}: {command.Result}", MessageDetailsType.Critical);
            return false;
        }
        MapView.SendActions(true);
        Network.Requests.SendAllRequestsImmediately(sendEmpty: false);
        return true;
    }

    /// <summary>Puts a screen in front of whatever is shown.</summary>
    public static void Open(Func<MapView, ToolBase> make)
    {
        if (App.get.GetCurrentMapView() is not { ActiveTool: { } front } view)
        {
            App.get.ShowMessage("There is no scene yet", MessageDetailsType.Critical);
            return;
        }
        front.OpenInstead(make(view));
    }

    /// <summary>The records of a part of the configuration, in its order.</summary>
    public static IEnumerable<JsonMap> Records(string part) => Rules.Config.Value<JsonMap>(part)?.Values.OfType<JsonMap>() ?? [];
}
