/*
 * Checks a ring buffer, a priority queue, a size-limited queue and a sorted map that is stored as
 * two lists. Contents are mostly compared as strings: a ring reads from its oldest item to its
 * newest, the priority queue from its smallest at index 0. Where items compare as equal, the tests
 * also fix which of them moves or goes.
 */
namespace Vantorel.Tests;

public class ContainerTests
{
    static CircularBuffer<char> Ring(int capacity, string items)
    {
        var ring = new CircularBuffer<char>(capacity);
        foreach (var item in items)
            ring.Enqueue(item);
        return ring;
    }

    [Fact]
    public void A_full_ring_gives_up_its_oldest_item()
    {
        var ring = Ring(3, "ABC");
        // Enqueue on a full ring returns the item it pushed out, and index 0 then means the oldest
        // one left.
        Assert.Equal('A', ring.Enqueue('D'));
        Assert.Equal("BCD", string.Concat(ring));
        Assert.Equal('B', ring[0]);
        Assert.Equal(-1, ring.IndexOf('A'));
        Assert.Equal('B', ring.Dequeue());
        ring.Clear();
        Assert.Throws<InvalidOperationException>(() => ring.Dequeue());
        Assert.Throws<ArgumentOutOfRangeException>(() => ring[0]);
    }

    /// <summary>
    /// The position counts from the oldest item. In a full ring the oldest then drops out: X at 1
    /// in ABC makes AXBC, and without A that is XBC. At 0 the X itself would be the oldest, so ABC
    /// stays.
    /// </summary>
    [Theory]
    [InlineData(6, "ABCDE", 1, "AXBCDE")]
    [InlineData(6, "ABCDE", 5, "ABCDEX")]
    [InlineData(3, "ABC", 1, "XBC")]
    [InlineData(3, "ABC", 0, "ABC")]
    public void Inserting_moves_the_newer_items_on(int capacity, string items, int position, string result)
    {
        var ring = Ring(capacity, items);
        ring.Insert(position, 'X');
        Assert.Equal(result, string.Concat(ring));
    }

    [Fact]
    public void Removing_and_resizing_keep_the_order()
    {
        var ring = Ring(4, "ZABCD");
        ring.RemoveAt(1);
        Assert.Equal("ACD", string.Concat(ring));
        // Shrinking gives up the newest items, the reverse of Enqueue: ACD becomes AC.
        ring.Capacity = 2;
        Assert.Equal("AC", string.Concat(ring));
        ring.Capacity = 5;
        ring.Enqueue('E');
        Assert.Equal("ACE", string.Concat(ring));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_queue_hands_out_the_smallest_first(bool search)
    {
        var queue = new PriorityQueueB<int> { useBSearch = search };
        var random = new MersenneTwister(1);
        // 200 draws below 50 are bound to contain duplicates, and the fixed seed makes each run
        // the same.
        var items = Enumerable.Range(0, 200).Select(_ => random.Next(50)).ToList();
        items.ForEach(i => queue.Push(i));
        queue.CheckSort();
        Assert.Equal(items.Order(), items.Select(_ => queue.Pop()));
        // An empty queue answers Peek with the default of int, while Pop throws.
        Assert.Equal(0, queue.Peek());
        Assert.Throws<ArgumentOutOfRangeException>(() => queue.Pop());
    }

    // A letter orders by its capital alone, so that equal items can be told apart.
    [Theory]
    [InlineData("abbbc", 'B', "abBbbc")]
    [InlineData("ab", 'B', "aBb")]
    [InlineData("b", 'B', "bB")]
    [InlineData("bb", 'B', "bBb")]
    [InlineData("abcdd", 'D', "abcDdd")]
    public void Equal_items_have_fixed_places(string items, char pushed, string result)
    {
        var queue = new PriorityQueueB<char>(Comparer<char>.Create((a, b) => char.ToUpper(a) - char.ToUpper(b)));
        // Filling from behind puts each letter where it stands.
        for (var i = items.Length - 1; i >= 0; i--)
            queue.Push(items[i]);
        Assert.Equal(items, Text(queue));
        // The place among equals depends on the contents: "ab" takes B before its b, "b" takes it
        // behind. Callers cannot rely on first in, first out.
        queue.Push(pushed);
        Assert.Equal(result, Text(queue));
        // The search goes by the comparer, so 'B' matches 'b' too, and the match furthest back is
        // removed: abBbbc loses the b at index 4.
        queue.RemoveLocation('B');
        Assert.Equal(result.Remove(result.LastIndexOfAny(['b', 'B']), 1), Text(queue));
        Assert.Throws<NotSupportedException>(() => queue.Update(0));

        static string Text(PriorityQueueB<char> queue) => string.Concat(Enumerable.Range(0, queue.Count).Select(i => queue[i]));
    }

    [Fact]
    public void A_limited_queue_tells_what_it_drops()
    {
        var queue = new FixedSizeQueue<char>(2);
        queue.Enqueue('A');
        queue.Enqueue('B');
        queue.Enqueue('C');
        var dropped = "";
        // The handler comes after C has pushed A out, so it hears only of B.
        queue.RemoveOnSizeExceededEvent += c => dropped += c;
        queue.Enqueue('D');
        Assert.Equal(("CD", "B"), (string.Concat(queue), dropped));
    }

    [Fact]
    public void A_sorted_map_survives_its_two_lists()
    {
        var map = new SerializableSortedDictionary<int, string> { [3] = "c", [1] = "a", [2] = "b" };
        map.OnBeforeSerialize();
        Assert.Equal([1, 2, 3], map.keys);
        // Clear empties the map but leaves keys and values alone, and the next call fills the map
        // from them.
        map.Clear();
        map.OnAfterDeserialize();
        Assert.Equal(["a", "b", "c"], map.Values);
        map.values.RemoveAt(0);
        Assert.Contains("3 keys and 2 values", Assert.Throws<InvalidOperationException>(map.OnAfterDeserialize).Message);
        Assert.Empty(map);
    }
}
