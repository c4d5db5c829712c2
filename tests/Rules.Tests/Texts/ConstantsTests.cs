/*
 * Pins three lookups of GlobalConstants: a card frame by rarity, a dialog title by platform and a
 * colour format by squad rank.
 */
using Vorrak;

namespace Vantorel.Tests;

public class ConstantsTests
{
    /// <summary>
    /// The deploy and hero flags change the id of the frame, not just the rarity. The number 7 gets
    /// the bronze frame and does not throw.
    /// </summary>
    [Theory]
    [InlineData(RarityType.Legendary, true, true, "ui_icon_border_deploy_platinum_hero")]
    [InlineData(RarityType.Rare, false, false, "ui_icon_card_border_silver")]
    [InlineData((RarityType)7, false, false, "ui_icon_card_border_bronze")]
    public void A_card_has_the_frame_of_its_rarity(RarityType rarity, bool deploy, bool heroCard, string frame) =>
        Assert.Equal(frame, GlobalConstants.FormCardInfoConstants.GetBorderIdByRarity(rarity, deploy, heroCard));

    [Theory]
    [InlineData(Platforms.iphone, "Connect to Game Center")]
    [InlineData(Platforms.amazon, "Connect to Game Circle")]
    [InlineData(Platforms.standalone, "Connect to Google+")]
    public void Each_shop_has_its_games_service(Platforms platform, string title) =>
        Assert.Equal(title, GlobalConstants.DialogStrings.ConnectToGCTitle(platform));

    /// <summary>
    /// The {0} stays in the result, for the caller to put the name between the colour tag and its
    /// end. The number 9 falls back to #W.
    /// </summary>
    [Theory]
    [InlineData(SquadMemberRole.general, "#O{0}##")]
    [InlineData((SquadMemberRole)9, "#W{0}##")]
    public void A_member_is_named_in_the_colour_of_the_rank(SquadMemberRole role, string format) =>
        Assert.Equal(format, GlobalConstants.GetSquadNameColorTagFormatStr(role));
}
