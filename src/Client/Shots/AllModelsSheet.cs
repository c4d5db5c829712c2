/*
 * Gives ModelSheet the model names found under "crew", followed by those under "buildings", in
 * eight columns.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Every unit, building and tower.</summary>
public sealed class AllModelsSheet : ModelSheet
{
    public override string Name => "models";

    protected override IReadOnlyList<string> Models { get; } = [.. Model.NamesIn("crew"), .. Model.NamesIn("buildings")];

    protected override int Columns => 8;
}
