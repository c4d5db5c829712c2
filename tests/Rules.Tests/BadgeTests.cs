/*
 * Checks that a badge survives being packed into a short text and that stepping through icons and
 * colours wraps at both ends. The packed text is what travels in JSON, and the single properties
 * are read back out of it.
 */
namespace Vantorel.Tests;

public class BadgeTests
{
    [Fact]
    public void Six_bytes_hold_a_badge()
    {
        // IconAtlas stays 0 here and is set only after the journey, to show that changing one part
        // leaves the others alone.
        var badge = new SyncData.Badge { BorderAtlas = 1, BorderIndex = 2, IconIndex = 5, BackAtlas = 3, BackIndex = 1 };
        badge.SetColor(255, 128, 0);
        Assert.Equal("EgUx/4AA", badge.badge_packed);

        // What has arrived can be changed at once.
        var received = Json.Parse<SyncData.Badge>(Json.Write(badge))!;
        received.IconAtlas = 3;
        Assert.Equal((1, 2, 3, 5, 3, 1, (255, 128, 0)),
            (received.BorderAtlas, received.BorderIndex, received.IconAtlas, received.IconIndex, received.BackAtlas, received.BackIndex, received.IconColor));
    }

    /// <summary>
    /// The second text is valid base64 but holds only two bytes of the six.
    /// </summary>
    [Theory]
    [InlineData("no base64!")]
    [InlineData("AAA=")]
    public void What_cannot_be_read_is_an_empty_badge(string packed) => Assert.Equal(0, new SyncData.Badge { badge_packed = packed }.IconIndex);

    [Fact]
    public void Icons_and_colours_go_round()
    {
        var constants = new ConfigConstants { badge_icon_colors = ["1.2.3", "4.5.6"] };
        var badge = new SyncData.Badge();
        // An atlas holds 16 icons, so 31 is atlas 1, icon 15, the last of two atlases. The next
        // one is 32, which wraps to 0.
        badge.UpdateIconByIndex(31);
        badge.NextIcon(atlases: 2);
        Assert.Equal(0, badge.IconIndex);
        badge.PreviousIcon(atlases: 2);
        Assert.Equal((1, 15), (badge.IconAtlas, badge.IconIndex));
        // Going back lands on the last of the two colours, and going on from there returns to the
        // first.
        badge.PreviousColor(constants);
        Assert.Equal((4, 5, 6), badge.IconColor);
        badge.NextColor(constants);
        Assert.Equal((1, 2, 3), badge.IconColor);
    }
}
