namespace Vantorel;

/// <summary>The account that a machine's maker gives its owner; data and commands call it "swa".</summary>
public interface IMakersSignIn : ISignInNetwork
{
    Reply<MakersAnswer> SignIn();
}

/// <param name="Id">The user's name there; empty when he is not in.</param>
/// <param name="Name">What he is called.</param>
/// <param name="Info">More about him.</param>
/// <param name="Error">Why he is not in.</param>
public readonly record struct MakersAnswer(string Id, string Name, string Info, string Error);
