using System.IO.Pipes;
using System.Text;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// How a link reaches a game that runs already: whoever starts a second one only hands it over. Nobody else on this machine can do so.
/// </summary>
sealed class LinkMail : IDisposable
{
    const PipeOptions OwnerOnly = PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly;

    const int LongestLink = 4096;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.3), LongestDelivery = TimeSpan.FromSeconds(2);

    readonly CancellationTokenSource ending = new();

    /// <param name="folder">The data folder of the game that listens.</param>
    public LinkMail(string folder) => _ = Task.Run(() => Listen(NameOf(folder)));

    /// <returns>False when no game runs with that data folder.</returns>
    public static bool HandOver(string folder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(folder), PipeDirection.Out, OwnerOnly);
            pipe.Connect(Patience);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        // Where the way to the system's folder for such things is too long, there can be no pipe.
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }

    public void Dispose() => ending.Cancel();

    static string NameOf(string folder) => "vantorel-" + CryptoUtils.Pseudonym(Path.GetFullPath(folder))[..16];

    async Task Listen(string name)
    {
        try
        {
            while (true)
            {
                await using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, OwnerOnly);
                await pipe.WaitForConnectionAsync(ending.Token);
                if (await Read(pipe) is { Length: > 0 } link)
                    Routines.Post(() =>
                    {
                        Window.Raise();
                        LinkSource.get.Open(link);
                    });
            }
        }
        catch (OperationCanceledException)
        {
            // The game ends.
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            wzLog.Warn(this, $"Links can only be opened at the start: {e.Message}");
        }
    }

    // Whoever connects and says nothing must not keep others waiting.
    async Task<string> Read(Stream pipe)
    {
        using var late = CancellationTokenSource.CreateLinkedTokenSource(ending.Token);
        late.CancelAfter(LongestDelivery);
        var link = new byte[LongestLink];
        try
        {
            return Encoding.UTF8.GetString(link, 0, await pipe.ReadAtLeastAsync(link, LongestLink, throwOnEndOfStream: false, late.Token));
        }
        catch (Exception e) when (e is IOException || e is OperationCanceledException && !ending.IsCancellationRequested)
        {
            return "";
        }
    }
}
