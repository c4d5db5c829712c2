/*
 * Serves HTTP on a free loopback port, so that a test decides what a download gets. The
 * constructor starts listening and leaves Serve running in the background, which answers one
 * request after another with the test's function. Serve and Asked share the list of paths under a
 * lock, and Dispose ends the loop by closing the listener.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantorel.Tests;

/// <summary>A web server on this machine, for one test. An answer of null is an error.</summary>
sealed class LoopbackWeb : IDisposable
{
    readonly HttpListener listener = new();
    readonly List<string> asked = [];

    /// <param name="answer">Gets the path and the body of a request.</param>
    public LoopbackWeb(Func<string, string, byte[]?> answer)
    {
        // HttpListener cannot pick a port itself, so a probe on port 0 gets a free one from the
        // system and lets go of it before the listener claims it.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Url = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        }
        listener.Prefixes.Add(Url + "/");
        listener.Start();
        _ = Serve(answer);
    }

    public string Url { get; }

    /// <summary>The paths of all requests so far.</summary>
    public string[] Asked
    {
        get
        {
            lock (asked)
                return [.. asked];
        }
    }

    public void Dispose() => listener.Close();

    async Task Serve(Func<string, string, byte[]?> answer)
    {
        try
        {
            while (true)
            {
                var context = await listener.GetContextAsync();
                var path = context.Request.Url!.AbsolutePath;
                // Noted before the answer is made, so whoever has an answer finds its request in
                // Asked.
                lock (asked)
                    asked.Add(path);
                using var body = new StreamReader(context.Request.InputStream, Encoding.UTF8);
                if (answer(path, await body.ReadToEndAsync()) is { } file)
                    await context.Response.OutputStream.WriteAsync(file);
                else
                    context.Response.StatusCode = 404;
                context.Response.Close();
            }
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
        {
        }
    }
}
