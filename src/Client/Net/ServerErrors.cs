namespace Vantorel;

/// <summary>
/// Tells the player what the server did not do. Most refusals inform, and everything else goes on. When client and server disagree about the
/// world, the game starts anew; what that would close at once is told after it.
/// </summary>
sealed class ServerErrors(RulesContext rules, INetworkHost host)
{
    /// <summary>The game gives these commands by itself after each loading of the world, so nobody misses a lost one.</summary>
    static readonly string[] Chores =
    [
        "set_days_in_row_counter", "vx_generate_shop_techs", "vx_generate_shop_packs", "generate_special_offer_test", "start_quest", "finish_quest",
    ];

    readonly List<PopupParameters> untold = [];

    /// <summary>Errors of the server never start the game anew.</summary>
    public bool DoNotSendRestartApp { get; set; }

    /// <summary>Nothing is shown about errors and a missing connection.</summary>
    public bool DoNotShowInfoForm { get; set; }

    /// <summary>Client and server disagree about the world.</summary>
    public static bool AreSerious(SyncData.SystemResponse.Errors[]? errors) => errors != null && !Array.TrueForAll(errors, static error => error.notify_only);

    /// <param name="isSameSession">Otherwise somebody has loaded the world elsewhere.</param>
    public void Take(SyncData answer, SyncData.SystemRequest batch, bool isSameSession)
    {
        var errors = answer.system!.errors ?? [];
        foreach (var error in errors)
            wzLog.Warn(this, "Error, code: " + error.code);
        if (batch.need_world == 1)
        {
            // Commands of an earlier run, or of a player who has gone on elsewhere since, are lost.
            if (AreSerious(errors) && HasChangedSomething(batch))
                TellLater(errors);
            // The popups of an answer are seen once its world is there.
            answer.system.popups = untold.Count == 0 ? answer.system.popups : [.. answer.system.popups ?? [], .. untold];
            untold.Clear();
            return;
        }
        if (errors.Length > 0)
            Tell(errors, batch, hasWorld: answer.world != null);
        if (!AreSerious(errors) && !isSameSession && answer.world == null && rules.Application.AppState == AppState.VorrakBuilder)
            // Whatever the player does from here on would be refused.
            host.RestartApp(clearSavedActions: false);
    }

    public void Tell(SyncData.SystemResponse.Errors[] errors, SyncData.SystemRequest batch, bool hasWorld)
    {
        if (AreSerious(errors) && !hasWorld && !DoNotSendRestartApp)
        {
            if (MessageOf(errors) == null || HasChangedSomething(batch))
                TellLater(errors);
            host.RestartApp(clearSavedActions: false);
            return;
        }
        if (DoNotShowInfoForm)
            return;
        foreach (var error in errors)
            if (error is { show_message: true, message_code: { } key })
                host.ShowCriticalMessage(key);
        if (AreSerious(errors))
            host.ShowServerErrors([]);
        else if (!Array.TrueForAll(errors, static error => error.ignore))
            host.ShowServerErrors(errors);
    }

    void TellLater(SyncData.SystemResponse.Errors[] errors)
    {
        if (untold.Count == 0 && !DoNotShowInfoForm)
            untold.Add(MessageOf(errors) is not { } message ? new() { popup_type = GlobalConstants.PopupTypeHouston } : new()
            {
                popup_type = GlobalConstants.PopupTypeInfo,
                title = GlobalConstants.DialogStrings.Warning,
                description = message,
                buttons = [new() { text = GlobalConstants.DialogStrings.Ok }],
            });
    }

    static string? MessageOf(SyncData.SystemResponse.Errors[] errors) =>
        Array.Find(errors, static error => error is { show_message: true, message_code: not null })?.message_code;

    static bool HasChangedSomething(SyncData.SystemRequest batch) =>
        batch.actions?.Exists(static action => action.GetValueOrDefault("changes") is string { Length: > 0 } && !Chores.Contains(action["cmd"])) ?? false;
}
