namespace Vantorel;

/// <summary>The objects that the pool prepares when the program starts.</summary>
public sealed class PrewarmObjectsHolder
{
    public int maxPrewarmObjectsPerFrame = 5;

    public List<PrewarmData> Data = [];
}

/// <summary>One template, and how many objects of it lie ready; with 0 it is only loaded.</summary>
public sealed class PrewarmData
{
    public string code = "";
    public int instance_count;
}
