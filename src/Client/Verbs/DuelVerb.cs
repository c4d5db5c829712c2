namespace Vantorel;

public sealed class DuelVerb : Verb
{
    public override string Name => "duel";
    public override string Summary => "lets bots fight each other without a window";

    public override int Run(VerbArguments arguments)
    {
        Console.Error.WriteLine("There are no battles yet.");
        return 1;
    }
}
