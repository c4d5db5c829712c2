namespace Vantorel;

/// <summary>A script failed. The message holds the script's name and line.</summary>
public sealed class ScriptException(string message, Exception? inner = null) : Exception(message, inner);
