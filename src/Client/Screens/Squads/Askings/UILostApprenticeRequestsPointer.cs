namespace Vorrak;

/// <summary>In a list of members: those who wait at the door.</summary>
public sealed class UILostApprenticeRequestsPointer : LostRequests
{
    protected override bool IsRequest(IScrollItemData item) => item is MemberRow { Member.type: (int)SquadMemberRole.apprentice };

    protected override (int First, int Last)? FindSeen() => FindSeen(whole: true);
}
