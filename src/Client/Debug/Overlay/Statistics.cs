namespace Vantorel;

/// <summary>Tells over all screens how well the game keeps up: one line, and on request its graphs and what the bot thinks.</summary>
public sealed class Statistics : UIBase
{
    public WzText info = null!;
    public WzText poolInfo = null!;
    public Graph fpsGraph = null!, memGraph = null!, minFpsGraph = null!, checkTickGraph = null!, renderGraph = null!;
    public AiDebug botView = null!;

    bool showGraph;

    public void SetInfo(string text) => info.text = text;

    public void SetPoolInfoText(string text) => poolInfo.text = text;

    public void SetFps(float v) => Add(fpsGraph, v);

    public void SetMEM(float megabytes) => Add(memGraph, megabytes);

    /// <summary>The slowest rate is told as the length of its frame.</summary>
    public void SetMinFps(float ms) => Add(minFpsGraph, ms);

    public void SetCheckTickMs(float ms) => Add(checkTickGraph, ms);

    public void SetRenderMs(float ms) => Add(renderGraph, ms);

    public void ShowBotOf(VorrakMapView? battle) => botView.Show(showGraph ? battle : null);

    /// <summary>Each graph comes with its next value above 0.</summary>
    public void ShowGraphs(bool show)
    {
        showGraph = poolInfo.Object.Active = show;
        if (show)
            return;
        foreach (var graph in (ReadOnlySpan<Graph>)[fpsGraph, memGraph, minFpsGraph, checkTickGraph, renderGraph])
            graph.Panel.Active = false;
        botView.Show(null);
    }

    /// <summary>Called by its button.</summary>
    public void SwitchGraphs() => ShowGraphs(!showGraph);

    void Add(Graph graph, float value)
    {
        if (value > 0 && showGraph)
            graph.Panel.Active = true;
        graph.AddPoint(value);
    }
}
