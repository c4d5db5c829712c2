namespace Vantorel;

public sealed class ShotVerb : Verb
{
    public override string Name => "shot";
    public override string Summary => "draws a template, form or scene into a picture, without a display";

    public override int Run(VerbArguments arguments)
    {
        Console.Error.WriteLine("There is nothing to draw yet.");
        return 1;
    }
}
