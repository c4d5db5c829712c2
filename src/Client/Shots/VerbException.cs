namespace Vantorel;

/// <summary>The command line asks for something that does not exist. The message is one line for whoever typed it.</summary>
public sealed class VerbException(string message) : Exception(message);
