using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class ContentTests : EngineTest
{
    /// <summary>A misspelt field, a reference that leads nowhere, a clip that calls nobody: each is told with its file and line.</summary>
    [Fact]
    public void Every_template_and_all_that_it_names_can_be_made() => Assert.Empty(Resources.Faults());
}
