namespace Vorrak;

/// <summary>Groups points by density (DBSCAN): whoever has enough neighbours belongs together with them, and with theirs.</summary>
/// <remarks>Works for one caller at a time.</remarks>
public sealed class DbscanAlgorithm<T>(Func<T, T, double> metricFunc)
{
    const int Unclassified = 0;
    const int Noise = -1;

    readonly List<int> reached = []; // neighbours of the cluster that grows
    int[] clusterIds = [];
    bool[] visited = [], inReach = [];

    /// <summary>The groups in the order of their first points, each in the order of the input. Noise is in none.</summary>
    public List<List<T>> ComputeClusterDbscan(IReadOnlyList<T> allPoints, double epsilon, int minPts)
    {
        if (clusterIds.Length < allPoints.Count)
        {
            var size = allPoints.Count * 2;
            (clusterIds, visited, inReach) = (new int[size], new bool[size], new bool[size]);
        }
        Array.Clear(clusterIds);
        Array.Clear(visited);
        var clusters = 0;
        for (var seed = 0; seed < allPoints.Count; seed++)
        {
            if (visited[seed])
                continue;
            visited[seed] = true;
            reached.Clear();
            Array.Clear(inReach);
            if (AddNeighbours(seed) < minPts)
            {
                clusterIds[seed] = Noise;
                continue;
            }
            clusterIds[seed] = ++clusters;
            for (var i = 0; i < reached.Count; i++)
            {
                var point = reached[i];
                if (!visited[point])
                {
                    visited[point] = true;
                    AddNeighbours(point);
                }
                if (clusterIds[point] == Unclassified)
                    clusterIds[point] = clusters;
            }
        }
        return Collect(allPoints, clusters);

        // Only a point with enough neighbours brings them in.
        int AddNeighbours(int point)
        {
            var first = reached.Count;
            var count = 0;
            for (var other = 0; other < allPoints.Count; other++)
            {
                if (metricFunc(allPoints[point], allPoints[other]) > epsilon)
                    continue;
                count++;
                if (!inReach[other])
                    reached.Add(other);
            }
            if (count < minPts)
                reached.RemoveRange(first, reached.Count - first);
            for (var i = first; i < reached.Count; i++)
                inReach[reached[i]] = true;
            return count;
        }
    }

    List<List<T>> Collect(IReadOnlyList<T> allPoints, int clusters)
    {
        var groups = new List<List<T>>(clusters);
        for (var cluster = 1; cluster <= clusters; cluster++)
            groups.Add(new(clusterIds.AsSpan(0, allPoints.Count).Count(cluster)));
        for (var i = 0; i < allPoints.Count; i++)
            if (clusterIds[i] > 0)
                groups[clusterIds[i] - 1].Add(allPoints[i]);
        return groups;
    }
}
