namespace Vantorel;

/// <summary>Whom the player has invited to the squad since the last login, so that nobody is asked twice.</summary>
public static class InviteToSquadHelper
{
    static readonly HashSet<string> _invitedNames = [];

    [Given] public static void SendInvitation(string name) => _invitedNames.Add(name);

    [Given] public static bool IsInvited(string name) => _invitedNames.Contains(name);

    public static void Clear() => _invitedNames.Clear();
}
