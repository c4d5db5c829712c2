namespace Vantorel;

/// <summary>A network in which the player can be somebody.</summary>
public interface ISignInNetwork
{
    /// <summary>Whether this edition has it. Where it has not, nothing of it is shown, and every call fails once.</summary>
    bool IsAvailable { get; }

    /// <summary>Fetches the word by which the game's server knows that the player is who he says; nothing when nobody vouches for him.</summary>
    void Prove(Action<string?> take);
}
