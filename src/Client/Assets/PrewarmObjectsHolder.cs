using Vantorel.Engine;

namespace Vantorel;

/// <summary>What is prepared when the program starts.</summary>
public sealed class PrewarmObjectsHolder
{
    public const string OnStart = "PrewarmOnStart";

    public int maxPrewarmObjectsPerFrame = 5;

    /// <summary>The objects of the pool.</summary>
    public List<PrewarmData> Data = [];

    /// <summary>The templates of the Bridge.</summary>
    public List<string> Bridge = [];

    /// <summary>
    /// The battle's templates of the interface, whose pictures and letters are painted. Whoever flies off at once has the last ones read on the way,
    /// so the largest come first.
    /// </summary>
    public List<string> Forms = [];

    /// <summary>The same of the screens and places to which the Bridge leads, the nearest first.</summary>
    public List<string> Screens = [];

    /// <summary>Each is drawn once on the model <see cref="Figure"/>, so that its shader is compiled.</summary>
    public List<Material> FigureMaterials = [];

    public string Figure = "";

    /// <summary>The same for those of particles and the interface.</summary>
    public List<Material> FlatMaterials = [];
}

/// <summary>One template, and how many objects of it lie ready; with 0 it is only loaded.</summary>
public sealed class PrewarmData
{
    public string code = "";
    public int instance_count;
}
