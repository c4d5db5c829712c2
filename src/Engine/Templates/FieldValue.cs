using System.Collections;

namespace Vantorel.Engine;

/// <summary>What a template puts into a field. Copies share what never changes, and get the rest made anew.</summary>
abstract class FieldValue
{
    /// <param name="copy">Where references lead to; null for settings, which have none.</param>
    public abstract object? Make(TemplateCopy? copy);

    public virtual void Fill(Member member, object target, TemplateCopy? copy) => member.Set(target, Make(copy));
}

/// <summary>A number, a text, an asset: the same for all copies.</summary>
sealed class SharedValue(object? value) : FieldValue
{
    public override object? Make(TemplateCopy? copy) => value;
}

sealed class ObjectValue(PlannedObject planned) : FieldValue
{
    public override object? Make(TemplateCopy? copy) => copy!.Object(planned.Index);
}

sealed class RectValue(PlannedObject planned) : FieldValue
{
    public override object? Make(TemplateCopy? copy) => copy!.Object(planned.Index).Rect;
}

sealed class ComponentValue(PlannedComponent planned) : FieldValue
{
    public override object? Make(TemplateCopy? copy) => copy!.Component(planned.Index);
}

/// <summary>An array or a list.</summary>
sealed class ListValue(Type type, Type itemType, IReadOnlyList<FieldValue> items) : FieldValue
{
    readonly Type listType = typeof(List<>).MakeGenericType(itemType);

    public override object? Make(TemplateCopy? copy)
    {
        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Count);
            for (var i = 0; i < items.Count; i++)
                array.SetValue(items[i].Make(copy), i);
            return array;
        }
        var list = (IList)Activator.CreateInstance(listType)!;
        foreach (var item in items)
            list.Add(item.Make(copy));
        return list;
    }
}

/// <summary>An object of the game's own with fields.</summary>
sealed class RecordValue(Type type, IReadOnlyList<(Member Member, FieldValue Value)> fields) : FieldValue
{
    readonly (Member Member, FieldValue Value)[] fields = [.. fields];

    public override object? Make(TemplateCopy? copy)
    {
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var (member, value) in fields)
            value.Fill(member, made, copy);
        (made as IAfterLoad)?.AfterLoad();
        return made;
    }
}

/// <summary>Methods that an event calls.</summary>
sealed class CallsValue(IReadOnlyList<(PlannedComponent Target, PublicMethod Method, object? Argument)> calls) : FieldValue
{
    public override object? Make(TemplateCopy? copy) => throw new NotSupportedException();

    public override void Fill(Member member, object target, TemplateCopy? copy)
    {
        if (member.Get(target) is not BoundEvent bound)
            member.Set(target, bound = (BoundEvent)Activator.CreateInstance(member.Type)!);
        foreach (var (component, method, argument) in calls)
            bound.Bind(new Binding(copy!.Component(component.Index), method, argument));
    }
}
