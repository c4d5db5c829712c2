namespace Vantorel;

/// <summary>The scene object on which all jobs run. The application makes it before anything else.</summary>
public sealed class JobManager : MonoSingleton<JobManager>;
