namespace Vantorel;

/// <summary>
/// Commands about squads. Others decide whether they can be done, and nothing of that can be tried out here; so what the player is told of a success
/// waits for the server.
/// </summary>
static class SquadCommands
{
    /// <param name="done">Runs when the server has done it. What it refuses, it says itself.</param>
    public static void ExecuteSquadAction(this ToolBase tool, ActionBase action, Action done)
    {
        if (tool.ExecuteAction(action, showMessage: true))
            Network.Requests.Follow(action).Then(refusal =>
            {
                if (refusal == "")
                    done();
            });
    }
}
