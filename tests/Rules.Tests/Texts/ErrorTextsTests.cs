/*
 * Checks how ErrorTexts turns the error map of a refused command into a sentence for the player,
 * or into null when it has none. The test framework creates the class anew for each case, so each
 * gets its own player, and a building set in one test is not seen in another. The constructor
 * fills the static texts first, because the sentences are made from them.
 */
namespace Vantorel.Tests;

public class ErrorTextsTests
{
    /// <summary>
    /// Field initialisers run before the constructor body, which already needs the player's
    /// context.
    /// </summary>
    readonly Player player = new("new");
    readonly ErrorTexts errors;

    public ErrorTextsTests()
    {
        var texts = new Texts(player.Context.Config);
        texts.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        errors = new ErrorTexts(player.Context, texts);
    }

    /// <summary>
    /// Thousands are set apart by a no-break space. "have" may also be a number written as text,
    /// but "some" gives null. A resource without a word of its own, such as "Hats", is named as it
    /// came, while coins give null here.
    /// </summary>
    [Theory]
    [InlineData("""{"code": "insufficient_resource", "name": "minerals", "have": 1500, "required": 2000}""", "It takes 2\u00A0000 Brass, and you have "
        + "1\u00A0500.")]
    [InlineData("""{"code": "insufficient_resource", "name": "redmin", "have": "1", "required": 20}""", "It takes 20 Glints, and you have 1.")]
    [InlineData("""{"code": "insufficient_resource", "name": "entity_fr", "have": 2, "required": 5}""", "It takes 5, and you have 2 green crumbs.")]
    [InlineData("""{"code": "insufficient_resource", "name": "Hats", "have": 2, "required": 5}""", "Hats: it takes 5, and you have 2.")]
    [InlineData("""{"code": "insufficient_resource", "name": "coins", "have": 2, "required": 5}""", null)]
    [InlineData("""{"code": "insufficient_resource", "name": "minerals", "have": "some"}""", null)]
    [InlineData("""{"code": "limit has been reached", "res": "minerals"}""", "Build a Brass shed first.")]
    [InlineData("""{"code": "limit has been reached", "res": ""}""", "That is all you can hold.")]
    [InlineData("""{"code": "limit has been reached", "res": "uranium"}""", null)]
    [InlineData("""{"code": "building is not available on this level", "expected": 12, "actual": 3}""", "This needs level 12. You are on level 3.")]
    [InlineData("""{"code": "pack is opening"}""", "This crate is on its way up.")]
    [InlineData("""{"code": "spaceport limit"}""", null)]
    [InlineData("""{"text": "no code"}""", null)]
    public void An_error_becomes_a_sentence(string error, string? sentence) => Assert.Equal(sentence, errors.FormatActionErrorMessage(Json.ParseMap(error)));

    [Fact]
    public void A_shed_for_Brass_can_be_too_small()
    {
        // With building "30400" at 1 the player owns a shed, so the advice is to enlarge it and
        // not to build a first one.
        player.Context.Model.Set("user", "buildings", "30400", 1);
        Assert.Equal("Larger Brass sheds hold more Brass.",
            errors.FormatActionErrorMessage(new() { ["code"] = "storage or collector limit reached", ["res"] = "minerals" }));
        // A code without a text comes back unchanged, and so does the empty one.
        Assert.Equal(["spaceport limit", "Not enough Cogs.", ""],
            new[] { "spaceport limit", "not enough coins", "" }.Select(GlobalConstants.ActionsErrorsCodes.GetLocalizedValue));
    }
}
