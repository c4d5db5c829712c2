namespace Vantorel;

/// <summary>A game console for practice. Its user may do what the tester says.</summary>
public sealed class PracticeConsole : IConsole
{
    public string? Privileges { get; set; }

    /// <summary>Whom its user may not write to.</summary>
    public HashSet<string> Refused { get; } = [];

    static XboxLiveManager Manager => XboxLiveManager.get;

    public bool SignIn()
    {
        wzTimer.SkipFrame(() => Manager.OnXboxLiveSignInEventHandler("Practice Tag", "1", Privileges ?? ""));
        return true;
    }

    public void AskMayWrite(string[] ids) =>
        wzTimer.SkipFrame(() => Manager.OnCheckedPermissionsCommunicateUsingTextEventHandler(ids, [.. ids.Select(id => !Refused.Contains(id))]));
}
