namespace Vantorel;

/// <summary>For tests and testers: always has a film, which lasts a second and ends as it was told to. It pays nothing.</summary>
public sealed class PracticeFilms : IVideoNetwork
{
    const float Seconds = 1;

    public enum Ending { Finished, Skipped, Failed }

    public Ending Next { get; set; }

    /// <summary>Asks a tester how the film ends.</summary>
    public Action<Action<Ending>>? Asks { get; set; }

    public bool IsSupported => true;

    public Action? Finished { get; set; }
    public Action? Skipped { get; set; }
    public Action? Failed { get; set; }

    public bool IsReady(string? zone) => true;

    public void Show(string? zone)
    {
        if (Asks == null)
            wzTimer.Wait(Seconds, () => End(Next));
        else
            Asks(End);
    }

    public void Pause(bool isPaused) { }

    void End(Ending ending) => (ending switch
    {
        Ending.Finished => Finished,
        Ending.Skipped => Skipped,
        _ => Failed,
    })?.Invoke();
}
