namespace Vantorel;

/// <summary>The service of a game console. What it has to tell, it tells <see cref="XboxLiveManager"/> by its handlers.</summary>
public interface IConsole
{
    /// <summary>The numbers of all that its user may do; null where no console limits anybody.</summary>
    string? Privileges { get; }

    /// <returns>Whether a sign-in has begun.</returns>
    bool SignIn();

    /// <summary>Asks with whom of them the user may exchange words.</summary>
    void AskMayWrite(string[] ids);
}
