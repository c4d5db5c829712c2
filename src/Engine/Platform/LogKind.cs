namespace Vantorel.Engine;

/// <summary>How serious a message of the engine is.</summary>
public enum LogKind { Log, Warning, Error, Exception }
