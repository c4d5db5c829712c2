/*
 * Reads the English JSON files as XML, compares every other language with them and writes one C#
 * file with a class for each block of texts. Execute leads the way: it gathers the English blocks
 * and loose keys, lets Compare check each language folder, and has Classes build the code only if
 * no error was logged so far. The error state of the build log is the shared signal: Refuse sets
 * it, and Execute reads it before writing and again for its result. Key, Text and NameOf settle
 * how an entry is read, for the checks and the generated code alike.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.Serialization.Json;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>
/// Runs inside the build: makes the text classes of GlobalConstants from the English texts, so that no name, key or text
/// is typed twice. What the files may hold is told by content/texts/README.md. It also names whatever another language lacks.
/// </summary>
public class TextClassesTask : Task
{
    /// <summary>
    /// The English files. Their order does not matter, since InOrder sorts them.
    /// </summary>
    [Required] public ITaskItem[] Files { get; set; }

    /// <summary>The other languages, each a folder with the same files, from keys to texts.</summary>
    public ITaskItem[] Languages { get; set; } = [];

    /// <summary>Languages that are still being written. Nobody has to wait for them.</summary>
    public ITaskItem[] Drafts { get; set; } = [];

    [Required] public string Output { get; set; }

    public override bool Execute()
    {
        var blocks = new List<XElement>();
        var others = new List<XElement>();
        var texts = new List<(string File, string Key, string Text)>();
        foreach (var file in InOrder(Files))
        {
            // Read has already logged the error, so the loop goes on and one build can report the
            // faults of several files.
            if (Read(file) is not { } json)
                continue;
            var (inClasses, alone) = (json.Elements("classes").Elements().ToList(), json.Elements("keys").Elements().ToList());
            blocks.AddRange(inClasses);
            others.AddRange(alone);
            // Only the file name is kept, without its folder, so that Compare can find the file of
            // the same name in another language's folder.
            texts.AddRange(inClasses.SelectMany(Keyed).Concat(alone.Select(o => (NameOf(o), o.Value))).Select(t => (Path.GetFileName(file), t.Item1, t.Item2)));
        }
        // Files of one folder make one language, and the folder's path is the key of the group.
        foreach (var language in InOrder(Languages).GroupBy(Path.GetDirectoryName))
            Compare(language, texts, isDraft: false);
        foreach (var language in InOrder(Drafts).GroupBy(Path.GetDirectoryName))
            Compare(language, texts, isDraft: true);
        if (!Log.HasLoggedErrors)
            File.WriteAllText(Output, Classes([.. blocks.GroupBy(b => b.Name.LocalName)], others));
        // Classes can log a doubled key itself, after the check above, so the log is asked again
        // and the build fails on that too.
        return !Log.HasLoggedErrors;
    }

    XElement Read(string file)
    {
        try
        {
            // The reader turns a JSON object into elements named by its keys, with the JSON type
            // in the attribute "type". Text and NameOf rely on this form.
            return XElement.Load(JsonReaderWriterFactory.CreateJsonReader(File.ReadAllBytes(file), XmlDictionaryReaderQuotas.Max));
        }
        catch (Exception e)
        {
            Refuse(file, "These texts cannot be read: {0}", e.Message);
            return null;
        }
    }

    // Players get a language whole or not at all, so whoever adds a text adds it in all languages. A draft shows English instead.
    void Compare(IGrouping<string, string> language, List<(string File, string Key, string Text)> english, bool isDraft)
    {
        var translated = new Dictionary<string, string>();
        foreach (var file in language)
            foreach (var text in Read(file)?.Elements() ?? [])
            {
                // The dictionary spans all files of the folder, so a key that stands in two of
                // them is refused as well. This is an error for drafts too, as is a file that
                // can't be read; isDraft softens only what goes through Tell.
                if (translated.ContainsKey(NameOf(text)))
                    Refuse(file, "\"{0}\" has two texts.", NameOf(text));
                translated[NameOf(text)] = text.Value;
            }
        foreach (var file in english.GroupBy(text => text.File))
        {
            var path = Path.Combine(language.Key, file.Key);
            // A key counts as translated in whichever file of the folder it stands. The message
            // names the file that matches the English one.
            Tell(path, isDraft, "lacks {0} of its {1} texts", [.. file.Where(text => !translated.ContainsKey(text.Key))], file.Count());
            // Sets are compared, so order and repetition are free: "{0} of {1}" agrees with "{1}:
            // {0}" but not with "{0}". Missing texts are passed over here, as they have been told
            // above.
            Tell(path, isDraft, "has other parameters than English in {0} of its {1} texts", [.. file.Where(text =>
                translated.TryGetValue(text.Key, out var own) && !Parameters(text.Text).SetEquals(Parameters(own)))], file.Count());
        }
    }

    /// <summary>
    /// Reports one kind of fault for one file in a single message, as an error or, for a draft, as
    /// a mere message that lets the build pass. The fault text takes the number of faulty texts as
    /// {0} and the number of all as {1}.
    /// </summary>
    void Tell(string file, bool isDraft, string fault, List<(string File, string Key, string Text)> texts, int all)
    {
        const int Shown = 5;
        if (texts.Count == 0)
            return;
        // Whoever lacks a few is about to write them.
        var named = texts.Count > Shown ? string.Join(", ", texts.Take(Shown).Select(text => text.Key)) + ", ..."
            : string.Join("; ", texts.Select(text => $"{text.Key} (\"{Beginning(text.Text)}\")"));
        // The finished message goes to the log as a parameter of "{0}", because the quoted texts
        // may hold braces of their own, which would be taken for placeholders.
        var message = $"{string.Format(fault, texts.Count, all)}: {named}";
        if (isDraft)
            Log.LogMessage(MessageImportance.High, "{0}", $"{file} {message}");
        else
            Refuse(file, "{0}", message);
    }

    static string Beginning(string text)
    {
        const int Longest = 80;
        var line = text.Split('\n')[0];
        // The dots show that something was cut: a line of 100 characters gives its first 80 and
        // "...", and a short first line with others behind it gets them too. A text of one line
        // with up to 80 characters stays as it is.
        return line.Length > Longest || line.Length < text.Length ? line.Substring(0, Math.Min(line.Length, Longest)) + "..." : text;
    }

    /// <summary>
    /// The zeros mean that no position in the file is known. Logging as an error is what keeps
    /// Execute from writing the output and makes it return false.
    /// </summary>
    void Refuse(string file, string message, params object[] parts) => Log.LogError(null, null, null, file, 0, 0, 0, 0, message, parts);

    /// <summary>
    /// Ordinal order of the full paths makes the generated file independent of the order of the
    /// items and of the culture of the machine.
    /// </summary>
    static IEnumerable<string> InOrder(ITaskItem[] files) => files.Select(f => f.GetMetadata("FullPath")).OrderBy(f => f, StringComparer.Ordinal);

    /// <summary>
    /// The closing brace is not asked for, so a placeholder with a format counts by its number:
    /// "{0:N0} {1} {0}" gives 0 and 1.
    /// </summary>
    static HashSet<string> Parameters(string text) => [.. Regex.Matches(text, @"\{(\d+)").Cast<Match>().Select(m => m.Groups[1].Value)];

    // The texts of one class may lie in several files.
    string Classes(List<IGrouping<string, XElement>> classes, IEnumerable<XElement> others)
    {
        var code = new StringBuilder();
        code.AppendLine("// Made by the build from content/texts/en.");
        code.AppendLine("#nullable enable");
        code.AppendLine("namespace Vantorel;");
        code.AppendLine();
        code.AppendLine("public static partial class GlobalConstants");
        code.AppendLine("{");
        code.AppendLine("    /// <summary>The text classes that are put into the player's language.</summary>");
        code.AppendLine("    public static readonly TextClass[] TextClasses =");
        code.AppendLine("    [");
        // One block marked as fixed keeps the whole class out of this list, even if its other
        // blocks lie in other files. The class and its table are still made below.
        foreach (var one in classes.Where(c => c.All(b => (string)b.Element("fixed") != "true")))
            code.AppendLine($"        {one.Key}.Table,");
        code.AppendLine("    ];");
        code.AppendLine();
        code.AppendLine("    /// <summary>Every English text with its key.</summary>");
        code.AppendLine("    public static readonly (string Key, string Text)[] EnglishTexts =");
        code.AppendLine("    [");
        // One set for the texts of all classes and the loose keys, so a key must be unique across
        // all English files.
        var keys = new HashSet<string>();
        foreach (var (key, text) in classes.SelectMany(c => c).SelectMany(Keyed).Concat(others.Select(o => (NameOf(o), o.Value))))
        {
            if (!keys.Add(key))
                Log.LogError("\"{0}\" has two texts.", key);
            code.AppendLine($"        ({Literal(key)}, {Literal(text)}),");
        }
        code.AppendLine("    ];");
        foreach (var one in classes)
            Class(code, one);
        code.AppendLine("}");
        return code.ToString();
    }

    static void Class(StringBuilder code, IGrouping<string, XElement> one)
    {
        // Each member is joined with its key and built-in text while its own block is at hand,
        // because prefix and builtIn belong to the block and may differ between blocks of one
        // class.
        var members = one.SelectMany(block => Members(block)
            .Select(member => (Member: member, Key: Key(block, member), BuiltIn: BuiltIn(block, member)))).ToList();
        code.AppendLine();
        code.AppendLine($"    public static partial class {one.Key}");
        code.AppendLine("    {");
        code.AppendLine("        /// <summary>The keys of these texts and what they say now.</summary>");
        code.AppendLine("        public static readonly TextClass Table = new(");
        code.AppendLine("        [");
        foreach (var (member, key, builtIn) in members)
            code.AppendLine($"            new({Literal((string)member.Element("code"))}, {Literal(key)}, {Literal(builtIn)}),");
        code.AppendLine("        ]);");
        // The index matters: the table above was written from the same list in the same order, so
        // the third member reads Table[2]. Sorting or filtering one of the loops alone would give
        // members the wrong texts.
        for (var i = 0; i < members.Count; i++)
        {
            var member = members[i].Member;
            code.AppendLine();
            // XText escapes & and <, and the line breaks become spaces, since the summary has to
            // stay valid XML on one line.
            code.AppendLine($"        /// <summary>{new XText(Text(member) ?? "").ToString().Replace('\n', ' ')}</summary>");
            var constant = (string)member.Element("code");
            // A member with a code becomes a constant holding that code, which can stand in a
            // switch; its words are then found through the table. Any other member is a property
            // that reads its text anew each time.
            code.AppendLine(constant != null
                ? $"        public const string {member.Name} = {Literal(constant)};"
                : $"        public static string {member.Name} => Table[{i}];");
        }
        code.AppendLine("    }");
    }

    // What a text says before any language file is there.
    static string BuiltIn(XElement block, XElement member) => (member.Element("builtIn") ?? block.Element("builtIn")) == null ? "" : Text(member) ?? "";

    /// <summary>
    /// A member is either a plain string or an object with an optional "text". Null means that it
    /// has no text, while an empty string counts as one.
    /// </summary>
    static string Text(XElement member) => (string)member.Attribute("type") == "string" ? member.Value : (string)member.Element("text");

    /// <summary>
    /// Every block must have "texts", even an empty one.
    /// </summary>
    static List<XElement> Members(XElement one) => one.Element("texts").Elements().ToList();

    /// <summary>
    /// Members without a text are left out, so no language has to translate them.
    /// </summary>
    static IEnumerable<(string, string)> Keyed(XElement one) => Members(one).Where(m => Text(m) != null).Select(m => (Key(one, m), Text(m)));

    // A key that is no name in XML, one that begins with a digit say, stands in an attribute.
    static string NameOf(XElement entry) => (string)entry.Attribute("item") ?? entry.Name.LocalName;

    /// <summary>
    /// A key that is given wins, even without a text. Otherwise it is made from prefix and name:
    /// "ui_" and OpenShop give "ui_open_shop". A missing prefix adds nothing, and a member with
    /// neither key nor text gets null.
    /// </summary>
    static string Key(XElement one, XElement member) =>
        (string)member.Element("key") ?? (Text(member) == null ? null : (string)one.Element("prefix") + SnakeForm(member.Name.LocalName));

    /// <summary>SquadNameText becomes squad_name_text.</summary>
    static string SnakeForm(string name)
    {
        var snake = new StringBuilder();
        for (var i = 0; i < name.Length; i++)
        {
            var afterSmall = i > 0 && (char.IsLower(name[i - 1]) || char.IsDigit(name[i - 1]));
            // A run of capitals stays together until its last one begins a new word, so
            // HTTPServer2Go becomes http_server2_go: S is split off because a small letter
            // follows, G because a digit stands before it.
            var beforeSmall = i > 0 && i + 1 < name.Length && char.IsUpper(name[i - 1]) && char.IsLower(name[i + 1]);
            if (char.IsUpper(name[i]) && (afterSmall || beforeSmall))
                snake.Append('_');
            snake.Append(char.ToLowerInvariant(name[i]));
        }
        return snake.ToString();
    }

    static string Literal(string text) =>
        text == null ? "null" : "\"" + string.Concat(text.Select(c => c < ' ' || c > '~' || c == '"' || c == '\\' ? $"\\u{(int)c:x4}" : c.ToString())) + "\"";
}
