using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A machine's maker for practice. Only its own machines have it.</summary>
public sealed class PracticeMakersSignIn(Practice practice) : IMakersSignIn
{
    const string Network = "swa";

    bool isSignedIn;

    public bool IsAvailable => PlatformHelper.IPhonePlayer || PlatformHelper.currentPlatform() == Platforms.mac_appstore;

    public void SignIn(Action<string, string, string> signedIn, Action<string> failed) =>
        practice.Ask($"Sign in as {practice.Person}, the owner of this machine?", ending =>
        {
            isSignedIn |= ending == Ending.Succeed;
            if (ending == Ending.Succeed)
                signedIn(practice.Person, practice.Person, "");
            else
                failed($"The tester has said: {ending}");
        });

    public void Prove(Action<string?> take) => practice.Prove(Network, isSignedIn, take);
}
