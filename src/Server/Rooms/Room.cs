namespace Vantorel;

/// <summary>A place on the server whose members hear each other.</summary>
/// <param name="id">No other room has it.</param>
class Room(int id, string name, string group)
{
    readonly List<Session> members = [];

    public int Id { get; } = id;

    public string Name { get; } = name;

    public IReadOnlyList<Session> Members => members;

    protected virtual JsonMap Variables => [];

    /// <summary>Who is always there, without a connection.</summary>
    protected virtual IEnumerable<string> Residents => [];

    /// <summary>In a crowd nobody hears who comes and goes.</summary>
    protected virtual bool IsCrowd => false;

    /// <summary>Others know members by their names, never by what opens their accounts.</summary>
    public void Enter(Session session)
    {
        if (members.Contains(session))
            return;
        if (!IsCrowd)
            Tell(LinkMessage.UserEntered(Id, session.Account!.Name));
        members.Add(session);
        session.Rooms.Add(this);
        session.Send(LinkMessage.RoomJoined(new(Id, Name, group)
        {
            Variables = Variables,
            Users = IsCrowd ? [] : [.. Residents, .. members.Select(member => member.Account!.Name)],
        }));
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
        if (!IsCrowd)
            Tell(news);
    }

    public void Tell(LinkMessage message, Session? except = null)
    {
        foreach (var member in members)
            if (member != except)
                member.Send(message);
    }
}
