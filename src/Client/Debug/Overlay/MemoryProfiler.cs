/*
 * Walks a tree of scene objects depth first and estimates, by reflection over their fields, the
 * bytes that each object and its components hold. GetRuntimeMemorySize starts the walk and hands
 * one set of known objects through Add to SizeOf, so a shared list or picture counts where the
 * walk meets it first. Report lines are written on the way down, while the sums come back up as
 * return values. The sizes rest on fixed widths, not on figures from the runtime, so they serve to
 * compare screens.
 */
using System.Collections;
using System.Reflection;
using System.Text;
using Vantorel.Engine;
using static System.FormattableString;

namespace Vantorel;

/// <summary>Estimates what the objects of a tree hold in memory, for whoever wonders which screen is the heavy one.</summary>
public static class MemoryProfiler
{
    const int ObjectHead = 24, BytesOfPixel = 4;
    const string Step = "          ";

    /// <param name="report">Gets a line for each object and component.</param>
    /// <returns>Bytes.</returns>
    public static long GetRuntimeMemorySize(SceneObject root, StringBuilder report)
    {
        report.Append($"Start Computing Memory Size Of Form : {root.Name}\n");
        // What two components share counts once.
        var total = Add(root, Step, report, new(ReferenceEqualityComparer.Instance));
        report.Append(Invariant($"Form Runtime Memory Size (MB): {root.Name} : {Megabytes(total)}\n"));
        return total;
    }

    /// <summary>
    /// The line of an object tells its own size alone; its components and children are only in the
    /// returned sum.
    /// </summary>
    static long Add(SceneObject part, string indent, StringBuilder report, HashSet<object> known)
    {
        var total = SizeOf(part, known);
        report.Append(Invariant($"{indent}{Step}gameObject : {part.Name} : {Megabytes(total)}\n"));
        foreach (var component in part.Components)
        {
            var size = SizeOf(component, known);
            total += size;
            report.Append(Invariant($"{indent}{Step}{Step}component : {component.GetType().Name} : {Megabytes(size)}\n"));
        }
        foreach (var child in part.Children)
            total += Add(child, indent + Step, report, known);
        return total;
    }

    // Its own fields, with the lists and pictures that they name. Other objects answer for themselves.
    static long SizeOf(object item, HashSet<object> known)
    {
        if (!known.Add(item))
            return 0;
        long size = ObjectHead;
        // DeclaredOnly together with the climb through the base types also finds private fields of
        // base classes, and counts no field twice.
        for (var type = item.GetType(); type != null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                size += IntPtr.Size + field.GetValue(item) switch
                {
                    Texture picture when known.Add(picture) => (long)picture.Width * picture.Height * BytesOfPixel,
                    ICollection list when known.Add(list) => ObjectHead + (long)list.Count * WidthOf(list),
                    string text => ObjectHead + text.Length * sizeof(char),
                    _ => 0,
                };
        return size;
    }

    /// <summary>
    /// A filled array of primitives counts by the width of its elements: an int[10] comes to 24 +
    /// 10 * 4 = 64 bytes. Other collections, a List of int among them, count one pointer for each
    /// element.
    /// </summary>
    static int WidthOf(ICollection list) =>
        list is Array { Length: > 0 } array && array.GetType().GetElementType() is { IsPrimitive: true } primitive ? SizeOfPrimitive(primitive) : IntPtr.Size;

    static int SizeOfPrimitive(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean or TypeCode.Byte or TypeCode.SByte => 1,
        TypeCode.Int16 or TypeCode.UInt16 or TypeCode.Char => 2,
        TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Single => 4,
        _ => 8,
    };

    static float Megabytes(long bytes) => bytes / 1024f / 1024;
}
