using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps the rows that no list needs now, for the next list with rows of that class.</summary>
public sealed class SharedScrollItemsPool : ClassSingleton<SharedScrollItemsPool>
{
    readonly Dictionary<Type, ScrollItemsPool> pools = [];

    public SharedScrollItemsPool() => ArenaResourcesManager.get.CleanupBegun.Subscribe(Clear);

    /// <summary>The pool of the row's class.</summary>
    public ScrollItemsPool GetPool(UIScrollItem row)
    {
        if (!pools.TryGetValue(row.GetType(), out var pool))
            pools[row.GetType()] = pool = new ScrollItemsPool(row);
        return pool;
    }

    /// <summary>The same, with so many rows at hand if it is new; null when the class has no template.</summary>
    [Given]
    public ScrollItemsPool? GetPool<T>(int countOfPrewarmWidgets) where T : UIScrollItem =>
        pools.ContainsKey(typeof(T)) || PrewarmWidget<T>(countOfPrewarmWidgets) ? pools[typeof(T)] : null;

    /// <summary>Makes rows for later; false when the class has no template.</summary>
    public bool PrewarmWidget<T>(int count) where T : UIScrollItem
    {
        if (Resources.Load<T>(typeof(T).Name) is not { } template)
            return false;
        GetPool(template).AddToPool(count);
        return true;
    }

    /// <summary>Destroys what lies here. Lists that exist keep their pool.</summary>
    public void Clear()
    {
        foreach (var pool in pools.Values)
            pool.DestroyItems();
        pools.Clear();
    }

    /// <summary>Rows of one class. They wait without a parent but active, so that nothing in them begins or ends when they come and go.</summary>
    public sealed class ScrollItemsPool(UIScrollItem item)
    {
        readonly Queue<UIScrollItem> free = new();

        public int Count => free.Count;

        public UIScrollItem DequeueItem()
        {
            while (free.TryDequeue(out var ready))
                if (ready.Alive())
                {
                    ready.fromPool = true;
                    return ready;
                }
            return CreateItem();
        }

        public UIScrollItem CreateItem()
        {
            var code = item.GetType().Name;
            return ArenaObjectsPool.get.request_object(code)?.Get<UIScrollItem>()
                ?? throw new InvalidOperationException($"no template \"{code}\" has a row of that class");
        }

        public void AddToPool(int count)
        {
            for (var i = 0; i < count; i++)
                EnqueueItem(CreateItem());
        }

        public void EnqueueItem(UIScrollItem row)
        {
            row.Rest();
            row.Object.SetParent(null, keepWorld: false);
            free.Enqueue(row);
        }

        public void DestroyItems()
        {
            foreach (var row in free)
                if (row.Alive())
                    row.Object.Destroy();
            free.Clear();
        }
    }
}
