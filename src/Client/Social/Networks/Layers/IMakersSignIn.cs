namespace Vantorel;

/// <summary>The account that a machine's maker gives its owner; data and commands call it "swa".</summary>
public interface IMakersSignIn : ISignInNetwork
{
    /// <param name="signedIn">Gets the user's name there, what he is called, and more about him.</param>
    void SignIn(Action<string, string, string> signedIn, Action<string> failed);
}
