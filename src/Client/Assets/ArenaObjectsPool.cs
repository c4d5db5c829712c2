using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Hands out the scene objects that battle and lobby need over and over, and takes them back instead of letting them be destroyed.
/// They are asked for, and kept, by the code of their template.
/// </summary>
public sealed class ArenaObjectsPool : ClassSingleton<ArenaObjectsPool>
{
    /// <summary>Ends the code of a template that stands for the red side.</summary>
    public const string ENEMY_PREFAB_SUFIX = "_r";

    public const int ENEMY_PREFAB_SUFIX_LENGHT = 2;

    readonly Dictionary<string, SceneObject> templates = [];
    readonly Dictionary<string, Stack<SceneObject>> free = [];
    readonly Dictionary<string, string> enemyCodes = [];
    readonly PoolFiller filler;
    Job? prewarm;

    public ArenaObjectsPool() => filler = new PoolFiller(this);

    /// <summary>An object at that place; null when no template has the code. The caller gives it a parent.</summary>
    public SceneObject? request_object(string code, Vector3 position, Quaternion rotation, bool activate)
    {
        var taken = Take(code) ?? (LoadNow(code) ? Take(code) : null);
        return taken == null ? null : SetUp(taken, position, rotation, activate);
    }

    /// <summary>The same at the origin.</summary>
    public SceneObject? request_object(string code, bool activate = true) => request_object(code, Vector3.Zero, Quaternion.Identity, activate);

    /// <summary>Calls back at once when an object is at hand, else when its template has been loaded; with null when there is none.</summary>
    public void request_object_async(string code, Vector3 position, Quaternion rotation, Action<SceneObject?> callback, bool activate = true)
    {
        if (Take(code) is { } ready)
            callback(SetUp(ready, position, rotation, activate));
        else
            load_async(code, template => callback(template != null && Take(code) is { } taken ? SetUp(taken, position, rotation, activate) : null));
    }

    /// <summary>The same at the origin.</summary>
    public void request_object_async(string code, Action<SceneObject?> callback, bool activate = true) =>
        request_object_async(code, Vector3.Zero, Quaternion.Identity, callback, activate);

    /// <summary>An object if one is at hand. Otherwise null, and its template is loaded for a later request.</summary>
    public SceneObject? request_object_async(string code, Vector3 position, Quaternion rotation, bool activate)
    {
        if (Take(code) is { } ready)
            return SetUp(ready, position, rotation, activate);
        load_async(code);
        return null;
    }

    /// <summary>
    /// Keeps the object for the next request, or destroys it when it comes from no template of the pool. Nobody may give back what the pool
    /// already has.
    /// </summary>
    public void return_object_to_pool(SceneObject? returned, bool force_delete = false)
    {
        if (!returned.Alive() || MainLoop.Quitting)
            return;
        if (force_delete || returned.TemplateCode is not { } code || !templates.ContainsKey(code))
        {
            returned.Destroy();
            return;
        }
        PrewarmDataHelper.instance.RegisterReturnToPool(code);
        returned.SetParent(null, keepWorld: false);
        returned.Active = false;
        Keep(code, returned);
    }

    /// <summary>Whether this very object lies in the pool.</summary>
    public bool Contains(SceneObject? asked) => asked?.TemplateCode is { } code && free.TryGetValue(code, out var stack) && stack.Contains(asked);

    public bool ContainsFreeObject(string code) => FreeObjects(code) > 0;

    public bool PrefabLoaded(string code) => templates.ContainsKey(code);

    public int GetPoolSize() => free.Values.Sum(stack => stack.Count);

    /// <summary>Sees to it that so many objects lie ready soon. True when they already do.</summary>
    public bool PrewarmObjectInstances(string code, int count)
    {
        if (FreeObjects(code) >= count)
            return true;
        Counter.ObjectsToPrewarm += 1;
        if (templates.TryGetValue(code, out var loaded))
            Order(loaded);
        else
            Load(code, Order, isPreparation: true);
        return false;

        void Order(SceneObject? template)
        {
            var missing = count - FreeObjects(code) - filler.Ordered(code);
            if (template != null && missing > 0)
                filler.Order(code, missing);
            else
                Counter.ObjectsToPrewarm -= 1;
        }
    }

    /// <summary>Loads the template alone.</summary>
    public void prewarm_object(string code) => Load(code, null, isPreparation: true);

    public void load_async(string code, Action<SceneObject?>? callback = null) => Load(code, callback, isPreparation: false);

    /// <summary>Loads the template in this very frame; false when there is none.</summary>
    public bool LoadNow(string code)
    {
        if (ArenaResourcesManager.get.Load<SceneObject>(code) is not { } template)
            return false;
        templates[code] = template;
        return true;
    }

    /// <summary>Prepares what the asset "PrewarmOnStart" lists, a few of its lines each frame.</summary>
    public void PrewarmObjects()
    {
        if (ArenaResourcesManager.get.Load<PrewarmObjectsHolder>(PrewarmObjectsHolder.OnStart) is not { } list)
            return;
        JobHelper.kill_job(prewarm);
        prewarm = Job.make(Prewarm(list));
    }

    [Given]
    public void StopPrewarm()
    {
        JobHelper.kill_job(prewarm);
        ArenaResourcesManager.get.StopAllDownloads();
    }

    /// <summary>Destroys everything that lies ready, and forgets the templates. Objects in use are destroyed when they come back.</summary>
    public void Clear()
    {
        foreach (var stack in free.Values)
            foreach (var one in stack)
                one.Destroy();
        free.Clear();
        Counter.PoolSize = 0;
        templates.Clear();
        enemyCodes.Clear();
    }

    /// <summary>The same for a single template. Whoever asks for it again loads it anew.</summary>
    public void Forget(string code)
    {
        templates.Remove(code);
        if (!free.Remove(code, out var stack))
            return;
        Counter.PoolSize -= stack.Count;
        foreach (var one in stack)
            one.Destroy();
    }

    /// <summary>Has an object lie ready for the next request; null when one already does, or there is no template.</summary>
    public SceneObject? LayReady(string code)
    {
        if (ContainsFreeObject(code) || !LoadNow(code))
            return null;
        var made = templates[code].Copy();
        Keep(code, made);
        return made;
    }

    public static bool AssetRegistered(string code) => ArenaResourcesManager.get.AssetRegistered(code);

    /// <summary>The code of the template that shows an actor; empty without an actor.</summary>
    /// <param name="useEnemySuffix">The red side's own template, if there is one.</param>
    public static string GetCodeAndPrefabTypeByActorConfig(ActorConfig? actorConfig, bool useEnemySuffix, bool useLevelSuffix)
    {
        if (actorConfig == null)
            return "";
        var code = useLevelSuffix ? $"{actorConfig.prefab_base}{actorConfig.ActorLevel}" : actorConfig.prefab_base;
        return useEnemySuffix ? EnemyCode(code) : code;
    }

    /// <summary>The code of what the other side has in its place: the same unless it has something of its own.</summary>
    public static string EnemyCode(string code)
    {
        if (!instance.enemyCodes.TryGetValue(code, out var others))
            instance.enemyCodes[code] = others = AssetRegistered(code + ENEMY_PREFAB_SUFIX) ? code + ENEMY_PREFAB_SUFIX : code;
        return others;
    }

    /// <summary>Makes another object for the pool; false when its template is gone.</summary>
    internal bool Fill(string code)
    {
        if (!templates.TryGetValue(code, out var template))
            return false;
        var made = template.Copy();
        if (FreeObjects(code) == 0)
            Rehearsal.Draw(made);
        made.Prepare();
        return_object_to_pool(made);
        return true;
    }

    internal bool HasTemplates => templates.Count > 0;

    static PoolCounters Counter => PoolCounters.get;

    void Load(string code, Action<SceneObject?>? callback, bool isPreparation) => ArenaResourcesManager.get.LoadAsync<SceneObject>(code, template =>
    {
        if (template != null)
            templates[code] = template;
        callback?.Invoke(template);
    }, isPreparation);

    void Keep(string code, SceneObject one)
    {
        if (!free.TryGetValue(code, out var stack))
            free[code] = stack = [];
        stack.Push(one);
        Counter.PoolSize += 1;
    }

    int FreeObjects(string code) => free.TryGetValue(code, out var stack) ? stack.Count : 0;

    SceneObject? Take(string code)
    {
        PrewarmDataHelper.instance.AddPoolRequest(code);
        var counter = ArenaResourcesManager.get.DoNotShowInPoolStats(code) ? null : Counter;
        if (free.TryGetValue(code, out var stack) && stack.TryPop(out var ready))
        {
            Counter.PoolSize -= 1;
            counter?.Hit += 1;
            return ready;
        }
        if (templates.TryGetValue(code, out var template))
        {
            counter?.Miss += 1;
            return template.Copy();
        }
        if (counter != null && !ArenaResourcesManager.get.Loading(code))
        {
            counter.Miss++;
            counter.PrefabMiss++;
        }
        return null;
    }

    static SceneObject SetUp(SceneObject taken, Vector3 position, Quaternion rotation, bool activate)
    {
        taken.Uses++;
        // What belongs on a canvas has its place there. All else is as large as it was made, whatever its last user has done with it.
        if (taken.Get<UIRect>() == null)
        {
            taken.SetPose(position, rotation);
            taken.LocalScale = Vector3.One;
        }
        taken.Active = activate;
        return taken;
    }

    IEnumerator<Wait?> Prewarm(PrewarmObjectsHolder list)
    {
        for (var i = 0; i < list.Data.Count; i++)
        {
            var (code, count) = (list.Data[i].code, list.Data[i].instance_count);
            if (count < 1)
                prewarm_object(code);
            else
                PrewarmObjectInstances(code, count);
            if (i % list.maxPrewarmObjectsPerFrame == 0)
                yield return null;
        }
    }
}
