namespace Vantorel.Engine;

/// <summary>A component as a template has it.</summary>
sealed class PlannedComponent(Type type, PlannedObject owner, Entry text)
{
    public Type Type => type;
    public PlannedObject Owner => owner;

    /// <summary>Only while the template is compiled.</summary>
    public Entry Text { get; private set; } = text;

    public IReadOnlyList<(Member Member, FieldValue Value)> Fields { get; set; } = [];

    /// <summary>Its place among all components of the template.</summary>
    public int Index { get; set; }

    public void ForgetText() => Text = null!;
}
