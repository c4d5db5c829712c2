namespace Vantorel;

/// <summary>
/// One attempt to reach the server and the link that comes of it. Everything that arrives on other threads waits until the owner steps it.
/// </summary>
sealed class LinkClient : IDisposable
{
    readonly CancellationTokenSource cancellation = new();
    readonly Task<ILink> connecting;
    string closingReason = "";
    ILink? link;

    public LinkClient(ILinkRoute route, string host, int port)
    {
        Note($"connects to {host}:{port}");
        connecting = route.Connect(host, port, cancellation.Token);
    }

    public bool IsConnected { get; private set; }

    /// <summary>Somebody else answers at the server's address.</summary>
    public bool IsUntrusted => connecting.Exception?.InnerException is UntrustedServerException;

    /// <summary>Bytes that the link has brought so far.</summary>
    public long ReceivedBytes => link?.ReceivedBytes ?? 0;

    /// <summary>The rooms that the player is in.</summary>
    public List<LinkRoom> Rooms { get; } = [];

    /// <summary>The attempt is over; with an error when it failed.</summary>
    public News<Exception?> Connected { get; } = new();

    public News<LinkMessage> Received { get; } = new();

    /// <summary>The link is gone; tells the server's reason if it gave one.</summary>
    public News<string> Lost { get; } = new();

    /// <summary>Does nothing once the link is gone.</summary>
    public void Send(LinkMessage message)
    {
        Note("sends", message);
        link?.Send(message);
    }

    /// <summary>Hands over what has come since the last time. Any handler may dispose this.</summary>
    public void Step()
    {
        if (link == null)
            Connect();
        while (link != null && link.Incoming.TryRead(out var message))
        {
            Note("receives", message);
            try
            {
                Take(message);
            }
            catch (Exception e)
            {
                // Neither a damaged message nor a listener that fails keeps the others from being heard.
                wzLog.Error(this, $"The server's {message.Kind} {message.Name} cannot be taken: {e}");
            }
        }
        if (link is not { Incoming.Completion.IsCompleted: true })
            return;
        var reason = closingReason != "" ? closingReason : link.Incoming.Completion.Exception?.InnerException?.Message ?? "closed";
        Note("is lost: " + reason);
        Dispose();
        Lost.Tell(reason);
    }

    public void Dispose()
    {
        cancellation.Cancel();
        // An attempt that succeeds although nobody wants it any more must not stay open.
        if (link == null)
            connecting.ContinueWith(static attempt => attempt.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        link?.Close();
        link = null;
        IsConnected = false;
    }

    // What messages hold may open an account, and a log is shown to others.
    void Note(string what, LinkMessage message)
    {
        if (DeviceFeatures.SFDebug && message.Name is not (LinkCommands.TCP_PING or LinkCommands.UDP_PING))
            Note($"{what} {message.Kind} {message.Name}");
    }

    void Note(string what)
    {
        if (DeviceFeatures.SFDebug)
            wzLog.Internal(this, "[SFS DEBUG] " + what);
    }

    void Connect()
    {
        if (!connecting.IsCompleted || cancellation.IsCancellationRequested || IsConnected)
            return;
        if (connecting.IsCompletedSuccessfully)
        {
            link = connecting.Result;
            IsConnected = true;
            Connected.Tell(null);
            return;
        }
        cancellation.Cancel();
        Connected.Tell(connecting.Exception?.InnerException ?? new OperationCanceledException());
    }

    void Take(LinkMessage message)
    {
        var values = message.Values;
        switch (message.Kind)
        {
            case LinkKind.RoomJoined:
                var joined = LinkRoom.From(values);
                Rooms.RemoveAll(room => room.Id == joined.Id);
                Rooms.Add(joined);
                break;
            case LinkKind.UserEntered:
                Rooms.Find(room => room.Id == values.Get("room", -1))?.Users.Add(values.Get("user", ""));
                break;
            case LinkKind.UserLeft:
                Rooms.Find(room => room.Id == values.Get("room", -1))?.Users.Remove(values.Get("user", ""));
                break;
            case LinkKind.Closing:
                closingReason = values.Get("reason", "");
                break;
        }
        Received.Tell(message);
    }
}
