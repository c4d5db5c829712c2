namespace Vantorel;

/// <summary>A place on the server whose members hear each other.</summary>
/// <param name="id">No other room has it.</param>
class Room(int id, string name, string group)
{
    readonly List<Session> members = [];

    public int Id { get; } = id;

    public IReadOnlyList<Session> Members => members;

    protected virtual JsonMap Variables => [];

    /// <summary>Others know members by their names, never by what opens their accounts.</summary>
    public void Enter(Session session)
    {
        if (members.Contains(session))
            return;
        Tell(LinkMessage.UserEntered(Id, session.Account!.Name));
        members.Add(session);
        session.Rooms.Add(this);
        session.Send(LinkMessage.RoomJoined(new(Id, name, group) { Variables = Variables, Users = [.. members.Select(member => member.Account!.Name)] }));
    }

    /// <param name="forGood">The member wants out, or is put out; otherwise only the connection is gone.</param>
    public virtual void Leave(Session session, bool forGood)
    {
        if (!members.Remove(session))
            return;
        session.Rooms.Remove(this);
        var news = LinkMessage.UserLeft(Id, session.Account!.Name);
        if (forGood)
            session.Send(news);
        Tell(news);
    }

    public void Tell(LinkMessage message, Session? except = null)
    {
        foreach (var member in members)
            if (member != except)
                member.Send(message);
    }
}
