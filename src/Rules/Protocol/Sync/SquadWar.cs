/*
 * Turns the two line-ups of a squad war into totals, averages and an attack log. Each
 * SquadWarMember stores up to two attacks that they made and, in defence_status, the stars that
 * their own base has lost. AttacksOf unfolds the stored attacks into SquadWarAttack records,
 * GetAttacks merges and sorts those of both sides, and the state key and the new-star count build
 * on that list. Nothing is cached, so each call works from the members as they are then.
 * UpdateSquadWarMembersOnBattle is the one method that writes to them.
 */
namespace Vantorel;

public partial class SyncData
{
    /// <summary>One attack of a squad war, as its log shows it.</summary>
    public sealed class SquadWarAttack : IScrollItemData
    {
        public string? ident;
        public string? attacker_uid;
        public string? defender_uid;
        public int created_at;
        public string? attacker_name;
        public string? defender_name;
        public int stars;
        /// <summary>
        /// Filled by AttacksOf with the defender's defence_status, so it is what the base has lost
        /// in the war and not the limit of 5 per battle.
        /// </summary>
        public int max_stars;
        public int damage_percent;
        public string? attacker_squad_name;
        public Badge? attacker_squad_badge;
        public int attacker_squad_id;
        public string? defender_squad_name;
        public Badge? defender_squad_badge;
        public int defender_squad_id;

        // How a list shows it; the screens fill these.
        public int widget_using_type;
        public int widget_visual_type;

        string? IScrollItemData.Name => null;
    }

    /// <summary>What both line-ups of a squad's war add up to.</summary>
    public sealed class SquadWar(SquadInfo squad)
    {
        const int MAX_STARS_PER_BATTLE = 5;

        /// <summary>
        /// The arrays are taken once, when the object is made: changes to a member show up here,
        /// but an array that is later replaced in the squad doesn't. A missing line-up counts as
        /// empty, which makes its sums 0.
        /// </summary>
        readonly SquadWarMember[] ours = squad.squad_war ?? [];
        readonly SquadWarMember[] theirs = squad.squad_war_enemy ?? [];

        /// <summary>
        /// Each enemy base can yield its stars once, and the limit is reckoned from our own head
        /// count: 10 members give 50.
        /// </summary>
        public int GetOurSquadMaxStars() => ours.Length * MAX_STARS_PER_BATTLE;

        public int GetEnemySquadMaxStars() => theirs.Length * MAX_STARS_PER_BATTLE;

        // Each side's stars are those that the other side's bases have lost.
        public int GetOurSquadCurrentStars() => theirs.Sum(member => member.defence_status);

        public int GetEnemySquadCurrentStars() => ours.Sum(member => member.defence_status);

        /// <summary>
        /// Counts bases, not attacks: one that has lost any star counts once, however often it was
        /// hit.
        /// </summary>
        public int GetDestroyedByOurSquadBasesCount() => theirs.Count(member => member.defence_status > 0);
        public int GetDestroyedByEnemySquadBasesCount() => ours.Count(member => member.defence_status > 0);

        public int GetOurTotalAttacks() => ours.Sum(member => member.attacks_count);
        public int GetEnemyTotalAttacks() => theirs.Sum(member => member.attacks_count);

        /// <summary>
        /// The configured number of attacks is per member, so 10 members with 2 each have 20.
        /// </summary>
        public int GetOurMaxAttacks(ConfigConstants constants) => ours.Length * constants.squad_war_max_attacks_count;
        public int GetEnemyMaxAttacks(ConfigConstants constants) => theirs.Length * constants.squad_war_max_attacks_count;

        /// <summary>Attacks that have won at least one star.</summary>
        public int GetOurVictoriousAttacks() => ours.Sum(Victories);

        public int GetEnemyVictoriousAttacks() => theirs.Sum(Victories);

        // Averages are 0 before the first attack.
        public float GetOurAverageNewStarsPerAttack() => Average(GetOurSquadCurrentStars(), GetOurTotalAttacks());
        public float GetEnemyAverageNewStarsPerAttack() => Average(GetEnemySquadCurrentStars(), GetEnemyTotalAttacks());
        public float GetOurAverageDmgPerAttack() => Average(ours.Sum(Damage), GetOurTotalAttacks());
        public float GetEnemyAverageDmgPerAttack() => Average(theirs.Sum(Damage), GetEnemyTotalAttacks());

        // What our side has carried off.
        public int GetTotalMineralsLoot() => ours.Sum(member => member.mineral_total_loot);
        public int GetTotalUraniumLoot() => ours.Sum(member => member.uranium_total_loot);
        public int GetTotalGoldOreLoot() => ours.Sum(member => member.gold_ore_total_loot);

        /// <summary>Changes whenever there is news of the war.</summary>
        public string GetAttacksAndStateKey() => $"{GetAttacks().Count}.{squad.squad_war_state}";

        /// <summary>
        /// The key of a war in preparation without attacks, in the same "count.state" form as
        /// GetAttacksAndStateKey, so that the two can be compared.
        /// </summary>
        public static string GetAttacksAndStateEmptyKey() => $"0.{SquadWarState.preparing}";

        /// <summary>
        /// Searches both line-ups, the enemy's first, because AttacksOf calls it for the targets of
        /// either side. Null when the uid is in neither.
        /// </summary>
        public SquadWarMember? GetOpponentByUid(string? uid) =>
            Array.Find(theirs, member => member.uid == uid) ?? Array.Find(ours, member => member.uid == uid);

        /// <summary>All attacks of both sides, the newest first.</summary>
        public List<SquadWarAttack> GetAttacks() =>
            [.. ours.SelectMany(member => AttacksOf(member, isEnemy: false)).Concat(theirs.SelectMany(member => AttacksOf(member, isEnemy: true)))
                .OrderByDescending(attack => attack.created_at)];

        /// <summary>The stars that an attack added to what earlier ones had taken from the same base.</summary>
        public int GetAttackNewStars(SquadWarAttack attack)
        {
            // Earlier means strictly before: attacks on the same base in the same second don't
            // count against each other.
            var earlier = GetAttacks().Where(other => other.ident != attack.ident && other.defender_uid == attack.defender_uid
                && other.created_at < attack.created_at);
            // DefaultIfEmpty supplies a 0 for a base not attacked before, where Max would
            // otherwise throw. After attacks of 1 and 3 stars, one of 4 adds 1, and one of 2 adds
            // 0 rather than -1.
            return Math.Max(0, attack.stars - earlier.Select(other => other.stars).DefaultIfEmpty().Max());
        }

        /// <summary>Somebody is being attacked right now.</summary>
        public void UpdateSquadWarMembersOnBattle(in OnSquadSquadWarBattleData battle, int serverTime)
        {
            var defender = battle.defender_uid;
            // The defender may be on either side; news about somebody in neither line-up is
            // dropped.
            if ((Array.Find(ours, member => member.uid == defender) ?? Array.Find(theirs, member => member.uid == defender)) is not { } member)
                return;
            // The member object is shared with the squad's own array, so whoever reads that array
            // sees the change too.
            member.attacker_uid = battle.attacker_uid;
            member.attack_locked_till = battle.defender_locked_till;
            // Reads the lock time set just above, so that line must stay first. A battle whose
            // lock has already run out offers no live replay.
            member.can_show_live_replay = battle.can_show_live_replay && serverTime < member.attack_locked_till;
        }

        /// <summary>
        /// Gives 0, 1 or 2 for a member.
        /// </summary>
        static int Victories(SquadWarMember member) => (member.opponent_1_stars > 0 ? 1 : 0) + (member.opponent_2_stars > 0 ? 1 : 0);

        static int Damage(SquadWarMember member) => member.opponent_1_dmg_percent + member.opponent_2_dmg_percent;

        /// <summary>
        /// The cast comes before the division, or 7 stars in 2 attacks would give 3 instead of 3.5.
        /// </summary>
        static float Average(int sum, int attacks) => attacks == 0 ? 0 : (float)sum / attacks;

        /// <summary>
        /// Gives a member's attacks lazily, none to two of them, by slot and not by time;
        /// GetAttacks does the sorting.
        /// </summary>
        IEnumerable<SquadWarAttack> AttacksOf(SquadWarMember member, bool isEnemy)
        {
            if (Attack(member.opponent_1_uid, member.opponent_1_ident, member.opponent_1_replay_created_at, member.opponent_1_stars,
                member.opponent_1_dmg_percent) is { } first)
                yield return first;
            if (Attack(member.opponent_2_uid, member.opponent_2_ident, member.opponent_2_replay_created_at, member.opponent_2_stars,
                member.opponent_2_dmg_percent) is { } second)
                yield return second;

            SquadWarAttack? Attack(string? target, string? ident, int at, int stars, int damage)
            {
                // An empty slot, or a target found in neither line-up, yields no entry, as there
                // would be no defender to name.
                if (string.IsNullOrEmpty(target) || GetOpponentByUid(target) is not { } defender)
                    return null;
                // Names and badges come from the squads, swapped for an enemy's attack, and stay
                // null while enemy_squad is missing. The ids below come from the member and need
                // no swap.
                var (attackers, defenders) = isEnemy ? (squad.enemy_squad, squad) : (squad, squad.enemy_squad);
                return new()
                {
                    ident = ident,
                    attacker_uid = member.uid,
                    defender_uid = target,
                    created_at = at,
                    attacker_name = member.name,
                    defender_name = defender.name,
                    stars = stars,
                    max_stars = defender.defence_status,
                    damage_percent = damage,
                    attacker_squad_name = attackers?.name,
                    attacker_squad_badge = attackers?.badge,
                    attacker_squad_id = member.squad_id,
                    defender_squad_name = defenders?.name,
                    defender_squad_badge = defenders?.badge,
                    defender_squad_id = member.enemy_squad_id,
                };
            }
        }
    }
}
