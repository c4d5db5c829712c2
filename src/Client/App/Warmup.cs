using Vantorel.Engine;
using Vorrak.Hangar;

namespace Vantorel;

/// <summary>
/// Does once, while the player looks around in the lobby or sees his first film, what every battle would otherwise do in the frame that first needs it.
/// </summary>
public static class Warmup
{
    const float MostSecondsForShaders = 0.2f;

    /// <summary>Reads what the Bridge and the battles will show, as long as there is nothing else to do than to wait.</summary>
    public static IEnumerator<Wait?> WhileWaiting(Func<bool> waits)
    {
        foreach (var code in Listed.Bridge.Concat(Listed.Forms))
        {
            if (!Clock.HasTimeToSpare)
                yield return null;
            if (!waits())
                yield break;
            ArenaObjectsPool.get.LoadNow(code);
        }
    }

    /// <summary>
    /// What takes longer than a frame. A driver that has never seen our shaders needs much longer for them: whoever waits for this is not kept waiting
    /// then, and the rest is done on the way into the battle.
    /// </summary>
    public static IEnumerator<Wait?> LongSteps()
    {
        Rehearsal.Prepare();
        yield return null;
        // Both read their tables when they are first asked.
        SharedBattleTables.Actors.GetActorConfig(AI.MAIN_TOWER_CODE, 1);
        GameObjectMaterialSwitchMgr.instance.GetShaderVariantByEffectType(default, Listed.FigureMaterials[0].Shader);
        yield return null;
        // So does the list of what towers need.
        ArenaResourcesManager.get.GetActorPrefabDependencies($"{LibModel.Instance.Ours.Level}", nameof(ActorSide.b));
        yield return null;
        foreach (var code in Listed.Forms)
        {
            ArenaObjectsPool.get.LoadNow(code);
            if (!Clock.HasTimeToSpare)
                yield return null;
        }
        var until = Clock.RealNow + MostSecondsForShaders;
        var drawing = Job.make(DrawMaterials());
        yield return Wait.While(() => JobHelper.is_running(drawing) && Clock.RealNow < until);
    }

    /// <summary>The rest, in the time that the next frames can spare.</summary>
    public static void Begin()
    {
        // Not earlier: while the program starts, two threads that compile hold each other up.
        // A battle of which nobody hears comes first: it runs through all that is generic.
        var config = RulesContext.Client.Config;
        Precompiler.Start(() =>
        {
            wzLog.KeepQuiet();
            new Duels(config).Fight(seed: 1);
            HangarScenario.Rehearse();
        }, typeof(AI), typeof(VorrakMapView), typeof(MainLoop), typeof(wzLog), typeof(RulesContext));
        ArenaObjectsPool.get.PrewarmObjects();
        Job.make(GetReady());
    }

    static PrewarmObjectsHolder Listed => ArenaResourcesManager.get.Load<PrewarmObjectsHolder>(PrewarmObjectsHolder.OnStart)!;

    static IEnumerator<Wait?> DrawMaterials()
    {
        var body = Model.Load(Listed.Figure).Mesh(ModelSide.Blue, 1);
        yield return null;
        Rehearsal.DrawShadows(body);
        if (!Clock.HasTimeToSpare)
            yield return null;
        foreach (var material in Listed.FigureMaterials.Concat(Listed.FlatMaterials))
        {
            if (Listed.FigureMaterials.Contains(material))
                Rehearsal.Draw(material, body);
            else
                Rehearsal.Draw(material);
            if (!Clock.HasTimeToSpare)
                yield return null;
        }
    }

    static IEnumerator<Wait?> GetReady()
    {
        // They stand in the first picture of a battle, and on the way there every frame draws both scenes.
        yield return Wait.For(BattlePreparation.LoadTowers());
        yield return Wait.For(PaintForms());
    }

    static IEnumerator<Wait?> PaintForms()
    {
        foreach (var code in Listed.Forms.Concat(Listed.Screens))
        {
            yield return null;
            // A battle needs no screen of the Bridge, but every frame. The player may have set out meanwhile.
            var isScreen = Listed.Screens.Contains(code);
            yield return Wait.While(() => isScreen && !App.get.IsOnBridge);
            yield return Wait.For(Resources.Prepare(code, isAwaited: false));
            yield return Wait.While(() => isScreen && !App.get.IsOnBridge);
            var template = Resources.Load<SceneObject>(code)!;
            yield return null;
            // A place, such as the Hangar
            if (template.Get<UIRect>() == null)
                continue;
            var canvas = UIFormManager.Instance.GetActiveCanvas();
            var form = template.Copy(canvas.Object);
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
