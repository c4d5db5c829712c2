namespace Vantorel;

/// <summary>For tests and testers: always has a film, which lasts a second and ends as it was told to. It pays nothing.</summary>
/// <param name="ask">Asks a tester how the film ends.</param>
public sealed class PracticeFilms(Action<Action<PracticeFilms.Ending>>? ask = null) : IVideoNetwork
{
    const float Seconds = 1;

    public enum Ending { Finished, Skipped, Failed }

    public Ending Next { get; set; }

    public bool IsSupported => true;

    public News Finished { get; } = new();
    public News Skipped { get; } = new();
    public News Failed { get; } = new();

    public bool IsReady(string? zone) => true;

    public void Show(string? zone)
    {
        if (ask == null)
            wzTimer.Wait(Seconds, () => End(Next));
        else
            ask(End);
    }

    public void Pause(bool isPaused) { }

    void End(Ending ending) => (ending switch
    {
        Ending.Finished => Finished,
        Ending.Skipped => Skipped,
        _ => Failed,
    }).Tell();
}
