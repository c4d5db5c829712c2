namespace Vantorel;

/// <summary>What the player has reached in a partner game.</summary>
public sealed class IntegrationStatusData
{
    public string name = "";
    public string status = "";
    public DeepIntegrationGoal? goal_1, goal_2, goal_3;
}

/// <summary>Something to do in a partner game that gives a reward here.</summary>
[Given]
public sealed class DeepIntegrationGoal
{
    public string name = "";
    public int status;
    public int reward;
    public string goal = "";
}
