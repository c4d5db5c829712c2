/*
 * Checks how numbers are shortened for display, that each listed currency icon names a sprite that
 * exists, and how crystal names and sizes are chosen.
 */
namespace Vantorel.Tests;

public sealed class FormUtilityTests : FormTest
{
    /// <summary>
    /// Shortening starts above 1000, not at it. 1001 is 1.001 K and loses its decimals, while
    /// 2147483647 rounds to 2.15 B.
    /// </summary>
    [Theory]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1 K")]
    [InlineData(1500, "1.5 K")]
    [InlineData(1_000_001, "1 M")]
    [InlineData(int.MaxValue, "2.15 B")]
    public void Large_numbers_are_written_short(int number, string text) => Assert.Equal(text, FormUtility.FormatedDigitsToSeparatoredText(number));

    [Fact]
    public void Each_currency_has_its_icon()
    {
        Assert.All(CurrencyIcons.UIResourcesIconsDefault.Values.Concat(CurrencyIcons.UIResourcesIconsBig.Values)
            .Concat(CurrencyIcons.UICrystallsIconsDefault.Values),
            icon => Assert.NotNull(Engine.Sprite.Named(icon.IconName)));
        // An unknown name gives none instead of throwing.
        Assert.Equal(CrystalType.none, FormUtility.ConvertStringToCrystalType("nonsense"));
        Assert.Equal("big", FormUtility.ChooseCrystalObject(CrystalType.spirit_cr, "small", "middle", "big", "boost"));
    }
}
