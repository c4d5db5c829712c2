/*
 * Draws a named scene into a PNG file, or shows it in a window when --live is given. Run finds the
 * scene through Shots, copies the options onto the properties of its concrete type, then sets the
 * shared Device and LaunchOptions values, and only after that builds or photographs it. The order
 * matters, since the settings must stand before anything is drawn. Wrong input leaves as a
 * VerbException, which VerbRunner turns into a message and an exit code.
 */
using SkiaSharp;
using Vantorel.Engine;

namespace Vantorel;

public sealed class ShotVerb : Verb
{
    public override string Name => "shot";
    public override string Summary => "draws a template, form, model or scene into a picture, without a display";

    /// <summary>
    /// VerbArguments refuses a name that is not listed here, so an option that Run reads must have
    /// its entry. A null value makes it a plain switch, and a "|" inside the value text would make
    /// it a closed list of choices.
    /// </summary>
    public override IReadOnlyList<VerbOption> Options { get; } =
    [
        new("size", "WxH", "the picture's size in pixels; as the scene has it unless told"),
        new("after", "S", "seconds that pass first; for one picture as many as the scene needs, unless told"),
        new("strip", "N", "that many moments side by side; as the scene has them unless told"),
        new("every", "S", "seconds between them; the same"),
        new("out", "FILE", "where the picture goes; NAME.png unless told"),
        new("language", "CODE", "the language of its texts; en unless told"),
        new("shadows", "N", "from 0, none, to 3, the finest; as this machine would show them unless told"),
        new("quality", "N", "from 0, the quickest, to 2, as graphics cards draw (2); where the processor draws, the game takes 1 at best"),
        new("live", null, "opens a window instead, in which it can be tried"),
        new("list", null, "names all that can be drawn"),
        new("seed", "N", "of a battle: its number (1), the same as for duel"),
        new("arena", "N", "of a battle or the Bridge: the number of its arena"),
        new("red", null, "of a battle or actors: as the player of the red side sees it"),
        new("lesson", "N", "of lesson: which of the 8"),
        new("drag", "CARD", "of a battle: with that card held over the arena"),
        new("unit", "CODE", "of actors: who fights for blue; of screen-card: whose page"),
        new("against", "CODE", "of actors: who fights for red"),
        new("apart", "N", "of actors: the way between them in battle units, 1000 to a metre; who charges needs 9000"),
        new("wears", "N", "of captain: which of the 27 he is, as \"captains\" has them"),
        new("line", "N", "of first-battle and lesson: the number of Marigold's line; what comes after the last one is the end of the first battle"),
        new("only", "TEXT", "of sounds: those whose names begin so"),
    ];

    public override int Run(VerbArguments arguments)
    {
        // Comes before the check for a name, so --list works without one.
        if (arguments.Has("list"))
        {
            foreach (var known in Shots.Names)
                Console.WriteLine(known);
            return 0;
        }
        // Exactly one word matches; none, or two, end in the message.
        if (arguments.Words is not [var name])
            throw new VerbException($"shot takes one name. See: {Name} --list");
        var scene = Shots.Find(name) ?? throw new VerbException($"There is nothing called \"{name}\" to draw. See: {Name} --list");
        // The scene's own values serve as fallbacks, so an option left out changes nothing, except
        // that Red follows its switch and Dragged falls to 0. The whole right side is worked out
        // before the first assignment, so a wrong number throws with the scene still untouched.
        if (scene is BattleShot battle)
            (battle.Seed, battle.Arena, battle.Red, battle.Dragged) =
                (arguments.Whole("seed", battle.Seed), arguments.Whole("arena", battle.Arena), arguments.Has("red"), arguments.Whole("drag", 0));
        if (scene is TrainingShot training)
            (training.Seed, training.Arena, training.Red) =
                (arguments.Whole("seed", training.Seed), arguments.Whole("arena", training.Arena), arguments.Has("red"));
        if (scene is LessonShot lesson)
            (lesson.Lesson, lesson.Line) = (arguments.Whole("lesson", lesson.Lesson), arguments.Whole("line", lesson.Line));
        if (scene is ActorsShot actors)
            (actors.Unit, actors.Against, actors.Apart, actors.Red) =
                (arguments.Whole("unit", actors.Unit), arguments.Whole("against", actors.Against), arguments.Whole("apart", actors.Apart),
                    arguments.Has("red"));
        if (scene is Vorrak.BridgeShot bridge)
            bridge.Arena = arguments.Whole("arena", bridge.Arena);
        // The card comes from --unit, the option that sets the blue fighter for actors.
        if (scene is Vorrak.CardPageShot page)
            page.Card = arguments.Whole("unit", page.Card);
        if (scene is CaptainShot captain)
            (captain.Wears, captain.Against, captain.Apart, captain.Red) =
                (arguments.Whole("wears", captain.Wears), arguments.Whole("against", captain.Against), arguments.Whole("apart", captain.Apart),
                    arguments.Has("red"));
        // A line below 1 is refused with a message, not raised to 1.
        if (scene is FirstBattleShot evening)
            evening.Line = arguments.Whole("line", evening.Line, least: 1);
        if (scene is SoundSheet sounds)
            sounds.Only = arguments.Text("only", "");
        // A picture shows the game as everybody first sees it, and leaves no trace in what the player has.
        using var folder = new PassingFolder();
        // The folder lives until Run returns or throws. Being declared before the picture, it is
        // disposed after it.
        Device.DataFolder = folder.Path;
        var language = LaunchOptions.get.PicturesIn = arguments.Text("language", LaunchOptions.get.PicturesIn);
        // Drafts are accepted as well as the finished locales, and the message for an unknown code
        // lists both.
        string[] languages = [.. LanguageFiles.Locales, .. LanguageFiles.Drafts];
        if (!languages.Contains(language))
            throw new VerbException($"The game has texts in {string.Join(", ", languages)}, not in \"{language}\".");
        // Without the option the present setting stays. Numbers outside the range are pulled in,
        // so -1 gives 0 and 7 gives EXCELLENT.
        if (arguments.Has("shadows"))
            LaunchOptions.get.ShadowsInPictures = (SHADOW_QUALITY_ENUM)Math.Clamp(arguments.Whole("shadows", 0), 0, (int)SHADOW_QUALITY_ENUM.EXCELLENT);
        // Whoever draws a screen wants to know why it stays empty.
        wzLog.addConsoleLoggers(wzLogLevels.ERROR);
        var (width, height) = arguments.Size("size", scene.Size.Width, scene.Size.Height);
        // This branch returns before after, strip, every, quality and out are read, so they have
        // no effect on a live window.
        if (arguments.Has("live"))
        {
            Window.Open(name, width, height);
            scene.Build();
            // The game would ask first.
            Window.MayQuit = null;
            MainLoop.Run();
            Window.Close();
            return 0;
        }
        // A --strip on the command line lowers the default wait to 0, while a strip that only the
        // scene declares keeps scene.After. Quality is clamped, so a number above Shaders.Highest
        // draws at the highest.
        using var picture = Photographer.Take(scene, width, height,
            arguments.Seconds("after", arguments.Has("strip") ? 0 : scene.After), arguments.Whole("strip", scene.Strip.Count, least: 1), arguments.Seconds("every", scene.Strip.Every),
            Math.Clamp(arguments.Whole("quality", Shaders.Highest), 0, Shaders.Highest));
        // A bare name lands in the current directory, and a file already there is overwritten.
        var file = arguments.Text("out", name + ".png");
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
        // Printed after the write, so a path on standard output means that the file exists.
        Console.WriteLine(file);
        return 0;
    }
}
