/*
 * Writes one squad's place, movement, name and score into a row, with marks for colour inside the
 * texts. LeagueTable calls FadeOut and Show when it fills the rows, and FadeIn later, when the
 * row's turn comes.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One squad in the table of a league.</summary>
public sealed class UICockpitLeagueTopItem : Component
{
    static readonly int FadeInTrigger = Animator.Id("fade_in"), FadeOutTrigger = Animator.Id("fade_out");

    public Animator ItemAnimator = null!;
    public WzText PlaceText = null!, PositionChangedPlace = null!, SquadText = null!, ScoreText = null!;

    public void FadeIn() => ItemAnimator.Fire(FadeInTrigger);

    public void FadeOut() => ItemAnimator.Fire(FadeOutTrigger);

    /// <summary>Whoever rises is green, whoever sinks is orange; on the last level, from which nobody sinks, red.</summary>
    public void Show(SyncData.LeagueMemberData squad, SyncData.SquadBasicInfo ours)
    {
        // The guarded arm must stay first, or the plain -1 would take its cases. Place 9 with
        // progression -1 becomes "#R9##" if the player's own squad is on the last level, otherwise
        // "#O9##".
        PlaceText.text = squad.progression switch
        {
            -1 when ours.GetLeagueLevel() == LeagueHelper.Now.LeagueLevels => $"#R{squad.league_place}##",
            -1 => $"#O{squad.league_place}##",
            1 => $"#G{squad.league_place}##",
            _ => StringUtils.TextForm(squad.league_place),
        };
        PositionChangedPlace.text = squad.position_changed switch { > 0 => "<sprite=rises>", < 0 => "<sprite=sinks>", _ => "=" };
        SquadText.text = squad.name ?? "";
        var score = $"{L10N.ToDigitNumber(squad.league_score)} <sprite=score>";
        // The player's own squad is recognised by its id, and its score alone gets the #Y mark.
        ScoreText.text = squad.id == ours.id ? $"#Y{score}##" : score;
    }
}
