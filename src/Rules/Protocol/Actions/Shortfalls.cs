namespace Vantorel;

/// <summary>Counts how often the player lacked the premium currency; the statistics guess from it who is about to buy some.</summary>
public sealed class Shortfalls
{
    int lastChange;

    public int NotEnoughSpiceErrorsCount { get; private set; }

    /// <summary>The command that was counted last.</summary>
    public string FirstActionNotEnoughSpice { get; private set; } = "";

    /// <summary>Counts a failed dry run, but those of one moment only once.</summary>
    public void Count(ActionBase action)
    {
        if (action.At == lastChange)
            return;
        lastChange = action.At;
        NotEnoughSpiceErrorsCount++;
        FirstActionNotEnoughSpice = action.ActionName;
    }

    public void ResetNotEnoughSpiceCounter() => (NotEnoughSpiceErrorsCount, FirstActionNotEnoughSpice) = (0, "");
}
