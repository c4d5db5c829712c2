/*
 * Checks the game's content against the battle tables: the texts, portraits, figures, sounds and
 * icons that cards, actors, feats and configuration files name have to exist. Each test walks one
 * of these sets and passes its findings to Need, which notes a lack instead of failing.
 * AssertWhole then fails once with the whole list, so a single run shows what to add and in which
 * file. The tables are static and shared by the tests, while the list of lacks belongs to the one
 * test that runs.
 */
using System.Collections;
using System.Reflection;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Whoever adds a card, or anything else with a picture, is told what it still lacks, and in which file.</summary>
public sealed class WholeCardTests : EngineTest
{
    /// <summary>
    /// DeclaredOnly goes with Lineage, which visits the base classes one by one. GetFields on a
    /// derived type leaves out the private fields of its bases, and without DeclaredOnly the other
    /// inherited instance fields would turn up more than once.
    /// </summary>
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>
    /// Static fields are set in the order they are written, so this one has to stay above Cards,
    /// which reads it.
    /// </summary>
    static readonly BattleTables Tables = new(ContentParts.Read().ToConfig());

    static readonly IEnumerable<CardConfig> Cards = Tables.Cards.All.Where(card => card is { Slot: "", NotInUse: false });

    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts empty.
    /// </summary>
    readonly List<string> lacks = [];

    /// <summary>
    /// The base constructor has reset the singletons before this runs, so what is started here
    /// lasts for the test.
    /// </summary>
    public WholeCardTests() => Services.StartWithContent();

    /// <summary>All units and buildings that there are, but for the lights and the Captain's parts.</summary>
    public static IEnumerable<int> Crew => Tables.Config.Value<JsonMap>("vorrak_actors")!.Keys.Select(int.Parse)
        .Except(Tables.Cards.All.Where(card => card.Slot != "").Select(part => part.ActorCode))
        .Where(code => !AI.IsMainOrSecondaryTower(code) && Tables.Actors.GetActorConfig(code, 1) is { IsUnit: true } or { IsBuilding: true });

    [Fact]
    public void Every_card_has_a_name_a_line_and_a_portrait()
    {
        foreach (var card in Cards)
        {
            Need(L10N.GetLocalizedL10NInfo($"name_{card.CardCode}") != "", $"texts/en/cards.json: \"name_{card.CardCode}\"", card.Name);
            Need(L10N.GetLocalizedL10NInfo($"{card.CardCode}") != "", $"texts/en/cards.json: \"{card.CardCode}\", the card's line", card.Name);
            Need(AtlasManager.get.FindSprite($"{card.CardCode}") != null, $"portraits/cards.xml: {card.CardCode}", card.Name);
        }
        AssertWhole();
    }

    [Fact]
    public void Whoever_can_come_onto_the_field_has_a_figure()
    {
        // The result can't be null here, as Crew lets through only codes whose configuration
        // matched its pattern. A template that doesn't load and one without a renderer below it
        // end in the same lack.
        foreach (var actor in Crew.Select(code => Tables.Actors.GetActorConfig(code, 1)!))
            Need(Resources.Load<SceneObject>(actor.prefab_base)?.GetBelow<ModelRenderer>(inactiveToo: true) != null,
                $"templates/units/crew.xml: template \"{actor.prefab_base}\" with a figure", actor.Name);
        // An actor that is neither unit nor building needs only its template, and no figure is
        // asked for. Mirror cards drop out before their actor is looked up.
        foreach (var actor in Cards.Where(card => !card.Mirror).Select(card => Tables.Actors.GetActorConfig(card.ActorCode, 1)!)
            .Where(actor => !actor.IsUnit && !actor.IsBuilding))
            Need(Resources.IsTemplate(actor.prefab_base), $"templates/units: template \"{actor.prefab_base}\"", actor.Name);
        AssertWhole();
    }

    [Fact]
    public void Every_Feat_says_whose_it_is_and_what_it_asks_for()
    {
        // A text that still starts with "btl_ach" counts as missing, and is itself quoted as the
        // key to add.
        foreach (var feat in SharedServices.SharedBattleAchievements.Achievements.Values)
            foreach (var text in (string[])[FeatTexts.Title(feat), FeatTexts.Description(feat)])
                Need(!text.StartsWith("btl_ach", StringComparison.Ordinal), $"texts/en/lobby.json: \"{text}\", and its card has no line to take its place",
                    $"The Feat of {feat.ActorCode}");
        AssertWhole();
    }

    /// <summary>The first play of a sound that is not loaded is silent. What templates name gets ready by itself, what classes name doesn't.</summary>
    [Fact]
    public void Sounds_that_the_views_of_a_card_name_in_code_are_known_beforehand()
    {
        var assets = ArenaResourcesManager.get;
        foreach (var card in Cards)
        {
            var known = assets.GetActorSoundsDependencies($"{card.CardCode}")
                .Concat(PrewarmDataHelper.instance.StandartBattleSoundNameListForPrewarm).ToHashSet();
            // The query has already dropped the known sounds, so each pair that gets this far is a
            // lack, hence the bare false. A card without prefab dependencies adds nothing.
            foreach (var template in assets.GetActorPrefabDependencies($"{card.CardCode}", "b") ?? [])
                foreach (var (view, sound) in SoundsNamedIn(template.code).Where(named => !known.Contains(named.Sound)))
                    Need(false, $"templates/pool.xml: <SoundsDependencieses code=\"{card.CardCode}\" sounds=\"{sound}\"/>, which {view} plays", card.Name);
        }
        AssertWhole();
    }

    [Fact]
    public void Every_icon_that_the_configuration_names_is_there()
    {
        foreach (var file in ContentFolder.Files("config", ".json"))
            Look(ContentFolder.Map(file), file);
        // Look judges only icons that are written down. A quest of these three types without an
        // "icon" key would slip past it, and is caught here.
        foreach (var (code, quest) in Tables.Config.Value<JsonMap>("quests")!)
            if (quest is JsonMap map && map.Get("type", "") is "quest" or "earn_redmin" or "achievement")
                Need(map.Get("icon", "") != "", "config/rules/quests.json: \"icon\"", $"quest {code}");
        foreach (var locale in Tables.Config.Constants.supported_languages!)
            Need(AtlasManager.get.FindSprite(locale) != null, $"sprites/flags.xml: \"{locale}\"", "the list of languages");
        AssertWhole();

        // Walks maps and lists to their ends, and stops at plain values. List items keep the path
        // of their list, without an index: in file f, {"a": [{"icon": "x"}]} is reported as "f/a".
        // An "icon" whose value is not a string is walked like any other key.
        void Look(object? value, string at)
        {
            if (value is JsonMap map)
                foreach (var (key, inside) in map)
                    if (key is "icon" or "icon_id" && inside is string icon)
                        Need(AtlasManager.get.FindSprite(icon) != null, $"sprites: an icon \"{icon}\"", at);
                    else
                        Look(inside, $"{at}/{key}");
            else if (value is IList list)
                foreach (var item in list)
                    Look(item, at);
        }
    }

    /// <summary>
    /// Finds sounds by the values that fields hold once the template is loaded, constants included;
    /// a name written only inside a method body is not seen. A word counts when SoundBook knows it.
    /// The view is named by its own type, even when the field sits in a base class.
    /// </summary>
    static IEnumerable<(string View, string Sound)> SoundsNamedIn(string template)
    {
        var components = new List<Component>();
        Resources.Load<SceneObject>(template)?.GetAllBelow(components, inactiveToo: true);
        return from component in components
               let type = component.GetType()
               where type.Namespace == "Vorrak"
               from holder in Lineage(type)
               from field in holder.GetFields(Own)
               from word in Words(field.GetValue(component))
               where SoundBook.Find(word) != null
               select (type.Name, word);

        static IEnumerable<Type> Lineage(Type type)
        {
            // Stops below Component, so the engine's own fields are not searched.
            for (var one = type; one != typeof(Component) && one != null; one = one.BaseType)
                yield return one;
        }

        // Of a dictionary only the values are read, so a sound that serves as a key is not found.
        // Null and other types give no words.
        static IEnumerable<string> Words(object? value) => value switch
        {
            string word => [word],
            IEnumerable<string> words => words,
            IDictionary map => map.Values.OfType<string>(),
            _ => [],
        };
    }

    void Need(bool isThere, string what, string whose)
    {
        if (!isThere)
            lacks.Add($"{whose} lacks in content/{what}");
    }

    /// <summary>
    /// The same lack can be noted several times, for instance when two fields hold one sound, so
    /// repeats are dropped from the message.
    /// </summary>
    void AssertWhole() => Assert.True(lacks.Count == 0, string.Join('\n', lacks.Distinct()));
}
