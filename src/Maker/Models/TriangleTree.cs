/*
 * Answers how far a ray goes before it meets one of a fixed set of triangles, using a binary tree
 * of boxes aligned to the axes. The constructor cuts the triangles into halves until the groups
 * are small, then stores them in the order of the leaves. Both public queries run the same walk
 * from node 0, which skips boxes that the ray misses or that lie beyond the nearest hit so far.
 * Queries write to no field, so several threads may share a finished tree.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>Finds out quickly what a ray meets among many triangles.</summary>
sealed class TriangleTree
{
    const int LeafSize = 4;

    readonly Node[] nodes;
    readonly Side[] sides;
    int nodeCount = 1;

    /// <summary>A box around some triangles, or around two further boxes that stand one after the other.</summary>
    struct Node
    {
        public Vector3 Min, Max;
        /// <summary>
        /// With a Count above 0, First is the leaf's first index in sides. With a Count of 0, First
        /// is the node number of the first child, and the second is at First + 1.
        /// </summary>
        public int First, Count;
    }

    readonly record struct Side(Vector3 Corner, Vector3 Edge1, Vector3 Edge2);

    public TriangleTree(IReadOnlyList<ModelTriangle> triangles)
    {
        var order = Enumerable.Range(0, triangles.Count).ToArray();
        var centers = triangles.Select(t => t.Center).ToArray();
        // A group is cut from 5 triangles up, into at least 2 and 3, so the nodes stay below twice
        // the triangles. Ten triangles make 7 nodes: 10, 5 and 5, and 2 and 3 twice.
        nodes = new Node[Math.Max(1, triangles.Count * 2)];
        Split(0, 0, order.Length);
        // Must come after Split, which sorts order in place: from then on each leaf's triangles
        // lie side by side.
        sides =
        [
            .. from i in order
               let corner = triangles[i].A.Position
               select new Side(corner, triangles[i].B.Position - corner, triangles[i].C.Position - corner),
        ];

        void Split(int at, int first, int count)
        {
            var box = Box.Empty;
            for (var i = first; i < first + count; i++)
                box = box.With(triangles[order[i]].A.Position).With(triangles[order[i]].B.Position).With(triangles[order[i]].C.Position);
            nodes[at] = new Node { Min = box.Min, Max = box.Max, First = first, Count = count };
            if (count <= LeafSize)
                return;
            var size = box.Size;
            var axis = size.X > size.Y ? size.X > size.Z ? 0 : 2 : size.Y > size.Z ? 1 : 2;
            // By place first, then by number: the same model is always cut the same way.
            Array.Sort(order, first, count, Comparer<int>.Create((a, b) => centers[a][axis].CompareTo(centers[b][axis]) is not 0 and var sign ? sign : a - b));
            var children = nodeCount;
            nodeCount += 2;
            nodes[at].First = children;
            nodes[at].Count = 0;
            Split(children, first, count / 2);
            Split(children + 1, first + count / 2, count - count / 2);
        }
    }

    /// <summary>How far the nearest triangle is; <paramref name="range"/> when none is nearer.</summary>
    public float Distance(Vector3 from, Vector3 direction, float range) => Distance(from, direction, range, any: false);

    /// <summary>Whether nothing stands in the way.</summary>
    public bool IsFree(Vector3 from, Vector3 direction, float range) => Distance(from, direction, range, any: true) >= range;

    /// <param name="any">The first triangle that is found will do.</param>
    float Distance(Vector3 from, Vector3 direction, float range, bool any)
    {
        var whole = range;
        var inverse = new Vector3(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z));
        // Each step takes one node and adds at most two, so about one sibling waits per level.
        // Halving an int count ends within 31 levels, which 64 places hold.
        Span<int> open = stackalloc int[64];
        var count = 1;
        open[0] = 0;
        while (count > 0)
        {
            ref readonly var node = ref nodes[open[--count]];
            var a = (node.Min - from) * inverse;
            var b = (node.Max - from) * inverse;
            // The usual Min and Max look for NaN first, which nothing here can be.
            var (enter, leave) = (Vector3.MinNative(a, b), Vector3.MaxNative(a, b));
            // The 0 drops boxes behind the start, and range drops those farther than the nearest
            // hit.
            if (float.MaxNative(float.MaxNative(enter.X, enter.Y), float.MaxNative(enter.Z, 0))
                > float.MinNative(float.MinNative(leave.X, leave.Y), float.MinNative(leave.Z, range)))
                continue;
            if (node.Count == 0)
            {
                // The second child goes in first, so that the first child is looked at next.
                open[count++] = node.First + 1;
                open[count++] = node.First;
                continue;
            }
            for (var i = node.First; i < node.First + node.Count; i++)
                range = float.MinNative(range, Distance(sides[i], from, direction, range));
            if (any && range < whole)
                return range;
        }
        return range;
    }

    /// <summary>
    /// A true 1 / 0 would be infinite, and a start exactly on a box's plane would then give 0 times
    /// infinity, which is NaN.
    /// </summary>
    static float Inverse(float x) => 1 / (x == 0 ? 1e-9f : x);

    static float Distance(in Side side, Vector3 from, Vector3 direction, float otherwise)
    {
        var p = Vector3.Cross(direction, side.Edge2);
        var determinant = Vector3.Dot(side.Edge1, p);
        // The ray runs along the triangle's plane, or the triangle has no area. The sign is
        // ignored, so both faces stop a ray.
        if (MathF.Abs(determinant) < 1e-9f)
            return otherwise;
        var s = from - side.Corner;
        var u = Vector3.Dot(s, p) / determinant;
        if (u is < 0 or > 1)
            return otherwise;
        var q = Vector3.Cross(s, side.Edge1);
        var v = Vector3.Dot(direction, q) / determinant;
        if (v < 0 || u + v > 1)
            return otherwise;
        // Counted in lengths of direction, so it is a true distance for a unit direction. Hits at
        // the start itself or behind it don't count.
        var distance = Vector3.Dot(side.Edge2, q) / determinant;
        return distance > 1e-4f ? distance : otherwise;
    }
}
