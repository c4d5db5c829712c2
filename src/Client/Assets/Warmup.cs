using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Does once, while the program starts, what every battle would otherwise do in the frame that first needs it.</summary>
public static class Warmup
{
    /// <summary>The very first thing: other threads read the templates and compile the game's code while the window opens.</summary>
    public static void UseOtherCores()
    {
        Resources.ReadAhead();
        Precompiler.Start(typeof(MainLoop), typeof(App), typeof(AI), typeof(wzLog));
        Precompiler.Start(typeof(Lua.LuaState), typeof(RulesContext));
    }

    /// <summary>What takes longer than a frame. It belongs where the picture stands still.</summary>
    public static IEnumerator<Wait?> LongSteps()
    {
        _ = SharedBattleTables.Actors.GetActorConfig(AI.MAIN_TOWER_CODE, 1);
        yield return null;
        foreach (var _ in DrawMaterials().Concat<object>(LoadForms()))
            if (!Clock.HasTimeToSpare)
                yield return null;
    }

    /// <summary>The rest, in the time that the next frames can spare.</summary>
    public static void Begin()
    {
        ArenaObjectsPool.instance.PrewarmObjects();
        Job.make(PaintForms());
    }

    static PrewarmObjectsHolder Listed => ArenaResourcesManager.get.Load<PrewarmObjectsHolder>(PrewarmObjectsHolder.OnStart)!;

    static IEnumerable<Material> DrawMaterials()
    {
        var body = Model.Load(Listed.Figure).Mesh(ModelSide.Blue, 1);
        foreach (var material in Listed.FigureMaterials)
        {
            Rehearsal.Draw(material, body);
            yield return material;
        }
        foreach (var material in Listed.FlatMaterials)
        {
            Rehearsal.Draw(material);
            yield return material;
        }
    }

    static IEnumerable<string> LoadForms()
    {
        foreach (var code in Listed.Forms)
        {
            ArenaObjectsPool.instance.LoadNow(code);
            yield return code;
        }
    }

    static IEnumerator<Wait?> PaintForms()
    {
        foreach (var code in Listed.Forms)
        {
            yield return null;
            var canvas = UIFormManager.Instance.GetActiveCanvas();
            var form = Resources.Load<SceneObject>(code)!.Copy(canvas.Object);
            Rehearsal.Draw(form);
            var graphics = new List<Graphic>();
            form.GetAllBelow(graphics, inactiveToo: true);
            foreach (var graphic in graphics)
            {
                if (!Clock.HasTimeToSpare && graphic != graphics[0])
                    yield return null;
                if (graphic is Image or TextLabel && graphic.Alive())
                    Rehearsal.Paint(graphic, canvas);
            }
            form.Destroy();
        }
    }
}
