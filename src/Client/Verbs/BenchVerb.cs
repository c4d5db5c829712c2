namespace Vantorel;

public sealed class BenchVerb : Verb
{
    public override string Name => "bench";
    public override string Summary => "measures what matters, one \"name: value\" line each";

    public override int Run(VerbArguments arguments)
    {
        Console.Error.WriteLine("There is nothing to measure yet.");
        return 1;
    }
}
