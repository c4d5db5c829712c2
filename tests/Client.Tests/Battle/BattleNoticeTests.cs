/*
 * Checks what the forms around a fight tell the player: name plates, the clock, the numbers of a
 * held card, feats and toasts. Most tests open one form, give it a value and read its texts,
 * sprites and active flags. The numbers of cards are read from the shared battle tables, so a
 * change of the game's data can change the outcome here. Feats and toasts also depend on time, so
 * those tests let frames pass between the calls.
 */
using Vantorel.Engine;
using Vorrak;
using InfoType = Vorrak.InfoSetup.InfoData.InfoType;

namespace Vantorel.Tests;

/// <summary>What a battle tells beside the fight: who plays, what a card can do, feats, toasts.</summary>
public sealed class BattleNoticeTests : FormTest
{
    [Fact]
    public void A_plate_shows_the_badge_of_a_squad_or_the_sign_for_none()
    {
        var plates = Open<UIFormPlayerInBattle>();
        var plate = plates.OpponentPlate;
        // Its sign lies in a set that only a newer program has.
        plates.RefreshOpponent(new()
        {
            name = "Odalys",
            fame = 4812,
            squad = new() { name = "Red Gannets", badge = new() { IconAtlas = 3, IconIndex = 5 }, league_level = 2 }
        });
        // The unknown set 3 does not cost the plate its badge: index 5 still gives a sign, and the
        // sign for no squad stays off.
        Assert.Equal(("4812", "badge-icon-5", true, false),
            (plate.fameCounter.text, plate.Badge.Icon.Sprite!.Name, plate.Badge.Works, plate.NoSquadIcon.Works));
        // A badge may also come as names. The number in image_6 is not the index of the icon,
        // which is 9, and an unknown back falls to border 0.
        plates.RefreshOpponent(new() { name = "Odalys", squad = new() { badge = new() { image = "image_6", back = "unknown" } } });
        Assert.Equal(("badge-icon-9", "badge-border-0"), (plate.Badge.Icon.Sprite!.Name, plate.Badge.Border.Sprite!.Name));
        // The same plate is used again, so the badge of the squad before must be switched off.
        plates.RefreshOpponent(new() { name = "Odalys" });
        Assert.Equal((GlobalConstants.BattleLogConstants.NoSquad, false, true), (plate.SquadName.text, plate.Badge.Works, plate.NoSquadIcon.Works));
        Assert.False(plates.OurPlate.Works);
    }

    /// <summary>
    /// Seconds are cut, not rounded: 168 is 2 times 60 and 48, while 59.9 stays at 59 and never
    /// reads as a full minute.
    /// </summary>
    [Theory]
    [InlineData(168, "2m 48s")]
    [InlineData(60, "1m 0s")]
    [InlineData(59.9f, "0m 59s")]
    public void The_clock_names_minutes_and_seconds_within_its_board(float left, string text)
    {
        var clock = Open<UIFormAttackTimerVorrak>();
        clock.ShowTime(left, battleStarted: true, suddenDeath: false);
        Frames(2);
        Assert.Equal(text, clock.timer.CounterTimer.text);
        // The lower bound catches a text that was not laid out at all, the upper one a text wider
        // than the board less 6.
        Assert.InRange(clock.timer.CounterTimer.GetTextWidth(), 20, clock.timer.Object.Get<UIRect>()!.Size.X - 6);
    }

    /// <summary>
    /// The order counts and the whole list is compared, so a row too many fails as well as a
    /// missing one.
    /// </summary>
    [Theory]
    [InlineData(150001, InfoType.Damage, InfoType.Hitpoints)]
    [InlineData(150008, InfoType.AreaDamage, InfoType.Hitpoints)] // her own, not her Moths'
    [InlineData(150010, InfoType.Damage, InfoType.DeathDamage, InfoType.Hitpoints)]
    [InlineData(150011, InfoType.Damage, InfoType.Hitpoints)]
    [InlineData(152009, InfoType.AreaDamage, InfoType.MainTowerDamage, InfoType.StunDuration)]
    [InlineData(152007, InfoType.MaterializationCommonLevel, InfoType.MaterializationRareLevel, InfoType.MaterializationEpicLevel)]
    public void A_held_card_tells_its_three_first_numbers(int code, params InfoType[] kinds)
    {
        var card = SharedServices.SharedBattleTables.Cards.GetCardItem(code, 1)!;
        var actor = SharedServices.SharedBattleTables.Actors.GetActorConfig(card.ActorCode, 1);
        Assert.Equal(kinds, UIDeployPropertiesWidget.GetProperties(InfoSetup.GetCardInfo(code), card, actor).Select(row => row.InfoData.Type));
    }

    [Fact]
    public void No_card_tells_a_number_that_it_has_not()
    {
        var numbers = Open<UIFormDeployVorrak>().Object.GetBelow<UIDeployPropertiesWidget>(inactiveToo: true)!;
        var faults = new List<string>();
        // Codes 150001 to 153000 are tried, and those without a card are passed over.
        foreach (var code in Enumerable.Range(150001, 3000).Where(code => SharedServices.SharedBattleTables.Cards.GetCardItem(code, 1) != null))
        {
            numbers.SetupProperies(code);
            // A shown row is at fault when its icon is off or its text begins with nothing or with
            // 0. Only the part before the first space is compared, so a zero with a unit behind it
            // is found too.
            faults.AddRange(numbers.Properties.Where(row => row.Object.Active && (!row.Icon.Object.Active || row.ValueCounter.text.Split(' ')[0] is "" or "0"))
                .Select(row => $"{code} {row.Caption.text}"));
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Feats_are_told_one_after_the_other_until_the_rest_is_dropped()
    {
        var form = Open<UIFormBattleAcheivements>();
        var message = form.messageWidget;
        var feat = new BattleAchievement { ActorCode = 50010, Goal1 = new() { GoalCount = 5 }, Goal2 = new() { GoalCount = 15, path = GoalPaths.g2 } };
        // The third call puts the first goal in the queue once more. It is the one that must never
        // be seen after the queue is cleared.
        foreach (var goal in new[] { feat.Goal1, feat.Goal2, feat.Goal1 })
            form.ShowBattleAcheivementMessage(feat, goal);
        Frames(2);
        // The feat names actor 50010, yet the picture is that of card 150009, which brings this
        // actor.
        Assert.Equal(("x5", "150009", 2, 1), Told());
        Until(() => message.CounterText.text != "x5");
        Assert.Equal(("x15", "150009", 2, 2), Told());
        form.ClearMessagesQueue();
        Until(() => !message.Object.Active);
        // A whole second passes, in which a message left in the queue would have time to come up.
        Frames(10, .1);
        Assert.False(message.Object.Active);

        (string, string, int, int) Told() =>
            (message.CounterText.text, message.card.Sprite!.Name, message.dark_stars.Count(star => star.Active),
                message.light_stars.Count(star => star.Active));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(30)]
    public void A_toast_is_gone_when_the_next_one_comes(int framesBetween)
    {
        // This one is only there to bring up the form, so that the two toasts that count meet a
        // form already loaded.
        App.get.ShowMessage("The first of all, which brings the form");
        Settle();
        App.get.ShowMessage("Not enough Oil yet.");
        Frames(framesBetween, 1 / 60.0);
        App.get.ShowMessage("Not there, Captain.");
        var toasts = new List<UITextMessage>();
        for (var frame = 0; frame < 30; frame++)
        {
            Frames(1, 1 / 60.0);
            // The list is filled anew in each frame, so toasts of the frame before have to go
            // first.
            toasts.Clear();
            Shown<UIFormMessages>()!.Object.GetAllBelow(toasts);
            // The old toast may still exist as an object, but from the first frame on it must be
            // fully transparent.
            Assert.DoesNotContain(toasts, toast => toast.message != "Not there, Captain." && toast.Object.Get<CanvasGroup>()!.Alpha > 0);
        }
        Assert.Single(toasts);
    }
}
