using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Dresses a model for pictures with nothing behind it, until it is disposed. In the scene bodies leave the mark of their ink line where such a
/// picture has its opacity, and light on the air leaves nothing there at all.
/// </summary>
public sealed class PrepareForRTTWithAlphaHelper : IDisposable
{
    public enum CHANGE_SCENARIO_TYPE { NONE = 0, ADD_BLEND_WITH_NO_ALHA_TEXTURE = 1 }

    // At full strength the marks vary from body to body; just below, all are whole.
    const float EvenLine = 0.999f;

    static readonly int Line = Shaders.Id("_Line");

    readonly List<(Renderer Renderer, PropertyBlock Before)> evened = [];
    readonly List<(Renderer Renderer, Material Source, Material Own)> dressed = [];

    public PrepareForRTTWithAlphaHelper(SceneObject model)
    {
        var renderers = new List<Renderer>();
        model.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            if (renderer.Shared?.Has(Line) == true)
            {
                var before = new PropertyBlock();
                renderer.GetBlock(before);
                evened.Add((renderer, before));
                renderer.SetValue(Line, new Vector4(EvenLine));
            }
        var needs = new List<PrepareForRTTWithAlphaNeed>();
        model.GetAllBelow(needs, inactiveToo: true);
        needs.ForEach(PrepareForScenario);
    }

    public void PrepareForScenario(PrepareForRTTWithAlphaNeed part)
    {
        switch (part.ChangeScenario)
        {
            case CHANGE_SCENARIO_TYPE.NONE:
                break;
            case CHANGE_SCENARIO_TYPE.ADD_BLEND_WITH_NO_ALHA_TEXTURE:
                if (part.Object.Get<Renderer>() is { Shared: { } source } renderer)
                {
                    var own = new Material(source) { Name = source.Name + "(_forRttWithAlpha)", Shader = Shaders.Find("Sprite") };
                    dressed.Add((renderer, source, own));
                    renderer.Shared = own;
                }
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(part), part.ChangeScenario, part.Object.Path);
        }
    }

    /// <summary>The model is again as it was.</summary>
    public void Dispose()
    {
        foreach (var (renderer, before) in evened)
            if (renderer.Alive())
                renderer.SetBlock(before);
        foreach (var (renderer, source, own) in dressed)
        {
            if (renderer.Alive())
                renderer.Shared = source;
            own.Dispose();
        }
        evened.Clear();
        dressed.Clear();
    }
}
