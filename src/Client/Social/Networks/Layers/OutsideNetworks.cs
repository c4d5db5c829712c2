namespace Vantorel;

/// <summary>What the game reaches of the world's networks. Players have none of them; testers who practise have all.</summary>
public sealed class OutsideNetworks : ClassSingleton<OutsideNetworks>
{
    readonly AbsentNetworks absent = new();

    public OutsideNetworks() => (Friends, Games, Posts, MakersSignIn, Console, Pages) = (absent, absent, absent, absent, absent, absent);

    public IFriendsNetwork Friends { get; set; }
    public IGamesService Games { get; set; }
    public IShortPosts Posts { get; set; }
    public IMakersSignIn MakersSignIn { get; set; }
    public IConsole Console { get; set; }
    public IStorePages Pages { get; set; }

    /// <summary>All of them, where a tester practises.</summary>
    public Practice? Practice { get; private set; }

    public void Practise(Practice practice)
    {
        Practice = practice;
        (Friends, Games, Posts) = (practice.Friends, practice.Games, practice.Posts);
        (MakersSignIn, Console, Pages) = (practice.MakersSignIn, practice.Console, practice.Pages);
        wzKestrixAds.Client = practice.Films;
        wzSupport.instance.PlugIn = practice.Phone;
        (wzActivity.instance.Notifications, wzActivity.instance.RemotePushes) = (practice.Reminders, practice.Pushes);
    }
}
