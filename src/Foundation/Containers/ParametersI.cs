namespace Vantorel;

/// <summary>Named whole numbers.</summary>
public class ParametersI : Dictionary<string, int>;
