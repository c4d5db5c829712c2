using System.Diagnostics.CodeAnalysis;

namespace Vantorel.Engine;

/// <summary>Asks whether a thing still exists. A reference that is not null says nothing about it.</summary>
public static class Life
{
    public static bool Alive([NotNullWhen(true)] this Thing? thing) =>
        thing is { Gone: false } && thing is not Component { Object.Gone: true };

    public static T? OrNull<T>(this T? thing) where T : Thing => thing.Alive() ? thing : null;
}
