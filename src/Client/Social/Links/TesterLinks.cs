namespace Vantorel;

/// <summary>
/// Links that play as somebody else, on another server or with testers' switches. Whoever has the server's key can write one, so only a run that
/// was started for testers heeds them, and asks first. Nothing of it outlives the run.
/// </summary>
static class TesterLinks
{
    const int ShownOfIdentifier = 4;

    public static bool Concern(DataUrlParams data) =>
        Vantorel.LaunchOptions.get.IsTester && (OtherPlayer(data) != null || OtherServer(data) != null || data.flags is { Any: true });

    /// <param name="answered">Hears whether the game has to start anew.</param>
    public static void Ask(ToolBase screen, DataUrlParams data, Action<bool> answered) =>
        screen.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "A link for testers", Describe(data)), yes: _ =>
        {
            ProcessFlags(data.flags);
            answered(UpdateServerAndUser(data));
        }, no: _ => answered(false));

    /// <returns>Whether the game has to start anew.</returns>
    static bool UpdateServerAndUser(DataUrlParams data)
    {
        var (player, server) = (OtherPlayer(data), OtherServer(data));
        if (player != null)
            UserInfo.Instance.admin_id = player;
        if (server != null)
            App.customServerUrlFromURLSCHEME = server;
        return player != null || server != null;
    }

    static void ProcessFlags(DataUrlParamsFlags? flags)
    {
        if (flags == null)
            return;
        wzLog.Info(nameof(TesterLinks), $"{flags}");
        var options = Vantorel.LaunchOptions.get;
        options.RealPaymentsOnStage |= flags.stage_pay;
        options.UnitsBenchmark |= flags.unitsBenchmark;
        options.Benchmark |= flags.benchmark;
        wzLog.Provider.ShowMemoryUsage |= flags.mem_in_logs;
        if (flags.all_logs_to_console)
            ClientLog.ShowOnTerminal();
        DebugInfo.get.AskInit |= flags.dip;
        if (flags.benchmark)
            App.get.StartBenchmark();
    }

    static string? OtherPlayer(DataUrlParams data) =>
        !string.IsNullOrEmpty(data.admin_uid) && data.admin_uid != UserInfo.Instance.uniqueIdentifier ? data.admin_uid : null;

    static string? OtherServer(DataUrlParams data) =>
        Uri.UnescapeDataString(data.server ?? "") is { Length: > 0 } server && server != App.customServerUrlFromURLSCHEME ? server : null;

    // An identifier is a password, also on a screen.
    static string Describe(DataUrlParams data) => string.Join('\n', new[]
    {
        OtherPlayer(data) is { } player ? $"Play as {player[..Math.Min(player.Length, ShownOfIdentifier)]}…" : null,
        OtherServer(data) is { } server ? $"Play on {server}" : null,
        data.flags is { Any: true } flags ? $"{flags}" : null,
    }.OfType<string>());
}
