/*
 * Stands in for the sign-in of a machine's maker by asking the tester, and keeps the outcome in
 * memory for Prove, so it does not outlive this object.
 */
using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A machine's maker for practice. Only its own machines have it.</summary>
public sealed class PracticeMakersSignIn(Practice practice) : IMakersSignIn
{
    const string Network = "swa";

    bool isSignedIn;

    public bool IsAvailable => PlatformHelper.IPhonePlayer || PlatformHelper.currentPlatform() == Platforms.mac_appstore;

    public Reply<MakersAnswer> SignIn() => practice.Ask($"Sign in as {practice.Person}, the owner of this machine?").As(ending =>
    {
        // Once true it stays true: refusing a later dialog does not undo an earlier sign-in,
        // though that reply carries an error.
        isSignedIn |= ending == Ending.Succeed;
        return ending == Ending.Succeed ? new MakersAnswer(practice.Person, practice.Person, "", "") : new("", "", "", Practice.ErrorOf(ending));
    });

    public void Prove(Action<string?> take) => practice.Prove(Network, isSignedIn, take);
}
