using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>How long the graphics card itself works on what a frame's cameras see. The answer comes some frames later, so that nobody waits.</summary>
static class GpuClock
{
    // The game is never that many frames ahead of the card.
    const int Queries = 8;

    static readonly Queue<uint> Free = [], Asked = [];
    static uint running;

    public static void Start(GL gl)
    {
        Free.Clear();
        Asked.Clear();
        // Not all drivers have such a clock.
        gl.GetQuery(QueryTarget.TimeElapsed, QueryParameterName.QueryCounterBits, out int bits);
        for (var i = 0; i < Queries && bits > 0; i++)
            Free.Enqueue(gl.GenQuery());
    }

    public static void Begin()
    {
        if (Gpu.Ready && !Gpu.IsProcessor && Free.TryDequeue(out running))
            Gpu.Gl.BeginQuery(QueryTarget.TimeElapsed, running);
    }

    /// <summary>Before the picture is copied to the window, which may have to wait for the display.</summary>
    public static void End()
    {
        if (running == 0)
            return;
        Gpu.Gl.EndQuery(QueryTarget.TimeElapsed);
        Asked.Enqueue(running);
        running = 0;
    }

    /// <summary>The seconds of the next frame that the card is done with; null while there is none, and 0 where the clock stands still.</summary>
    public static double? Read()
    {
        if (!Asked.TryPeek(out var query))
            return null;
        Gpu.Gl.GetQueryObject(query, QueryObjectParameterName.ResultAvailable, out int isDone);
        if (isDone == 0)
            return null;
        Gpu.Gl.GetQueryObject(query, QueryObjectParameterName.Result, out ulong nanoseconds);
        Free.Enqueue(Asked.Dequeue());
        return nanoseconds / 1e9;
    }
}
