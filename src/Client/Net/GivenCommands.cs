namespace Vantorel;

/// <summary>Tells whoever has given a command what the server has made of it.</summary>
sealed class GivenCommands
{
    const string NotRun = "not run";

    readonly List<(ActionBase Command, Reply<string> Reply)> waiting = [];

    public Reply<string> Follow(ActionBase command)
    {
        var reply = new Reply<string>();
        waiting.Add((command, reply));
        return reply;
    }

    /// <summary>A batch has had its answer.</summary>
    /// <param name="errors">Null when nobody can know what became of it.</param>
    public void Settle(SyncData.SystemRequest batch, IReadOnlyList<SyncData.SystemResponse.Errors>? errors)
    {
        foreach (var one in waiting.ToArray())
        {
            var (command, reply) = one;
            // The world may have changed between the dry run and the real one.
            if (command.RequestAfterProcessing is { actions: null or [] })
                reply.Give(NotRun);
            else if (command.RequestAfterProcessing?.actions is not [var sent] || batch.actions?.Exists(action => AreSame(action, sent)) != true)
                continue;
            else if (errors == null)
                reply.CallOff();
            else
                reply.Give(errors.FirstOrDefault(error => error.command == NumberOf(sent))?.code ?? "");
            waiting.Remove(one);
        }
    }

    /// <summary>None of them will be answered.</summary>
    public void CallOff()
    {
        var left = waiting.ToArray();
        waiting.Clear();
        foreach (var (_, reply) in left)
            reply.CallOff();
    }

    static bool AreSame(JsonMap one, JsonMap other) =>
        NumberOf(one) == NumberOf(other) && one.Get(LibProcessor.CommandLoading, 0) == other.Get(LibProcessor.CommandLoading, 0);

    static int NumberOf(JsonMap command) => command.Get(LibProcessor.CommandNumber, 0);
}
