namespace Vantorel;

/// <summary>A JSON object that holds the parameters of a command.</summary>
public class Parameters : JsonMap;
