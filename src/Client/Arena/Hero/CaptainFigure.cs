using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A Captain off duty, on his bridge or on a podium: three parts that one animator beside this moves as one body.</summary>
public sealed class CaptainFigure : Component
{
    const string Figure = "Captain";

    static readonly string[] shoulders = ["shoulder.l", "shoulder.r"];

    ModelRenderer[] worn = [];
    int[] wornCards = [];

    /// <summary>The models of his body, his weapon hand and his lamp hand, until he is told what to wear.</summary>
    public List<string> Models = ["vane", "pinwheel", "lanterndome"];

    public Material Shared = null!;
    public ModelSide Side;
    public ModelDensity Density = ModelDensity.Normal;

    /// <summary>The name of his colours in content/palettes.</summary>
    public string Palette
    {
        get;
        set
        {
            field = value;
            foreach (var part in worn)
                part.Palette = value;
        }
    } = "standard";

    /// <summary>Where the joints of all his parts are.</summary>
    public IEnumerable<Vector3> Joints => worn.SelectMany(static part => part.Bones).Select(static bone => bone.Position);

    /// <param name="cards">His body, his weapon hand and his lamp hand. Where one is missing or unknown he keeps what he has.</param>
    public void Wear(IReadOnlyList<int> cards)
    {
        if (cards.SequenceEqual(wornCards))
            return;
        wornCards = [.. cards];
        var models = Models.ToArray();
        for (var i = 0; i < Math.Min(models.Length, cards.Count); i++)
            if (OneShotScreenshotsPool.GetHeroCardPrefabName(cards[i]) is { } template
                && ArenaResourcesManager.get.Load<SceneObject>(template)?.GetBelow<ModelRenderer>(inactiveToo: true) is { } pattern)
                models[i] = pattern.Model;
        if (models.SequenceEqual(Models))
            return;
        Models = [.. models];
        if (worn.Length > 0)
            Dress();
    }

    protected override void OnCreated() => Dress();

    void Dress()
    {
        if (worn.Length > 0)
            worn[0].Object.Destroy();
        var body = Part(Models[0], Object);
        worn = [body, .. shoulders.Select((shoulder, i) => Part(Models[i + 1], body.Bones.First(bone => bone.Name == shoulder)))];
        // The hands stand in the space of the body's model, which is larger than its text already.
        foreach (var hand in worn.Skip(1))
        {
            hand.Object.LocalScale = Vector3.One / hand.Object.Parent!.WorldScale * Object.WorldScale;
            _ = hand.Bones; // the arms grow now, so that the animator finds them
        }
        // It looks for the parts that it moves when it gets its clips.
        if (Object.Get<Animator>() is { } animator)
            animator.Clips = ClipSet.Find(Models[0]);
    }

    ModelRenderer Part(string model, SceneObject on)
    {
        var part = new SceneObject(Figure, on) { Layer = Object.Layer }.Add<ModelRenderer>();
        (part.Model, part.Side, part.Density, part.Palette, part.Shared) = (model, Side, Density, Palette, Shared);
        return part;
    }
}
