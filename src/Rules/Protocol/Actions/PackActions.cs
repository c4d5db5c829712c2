using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

// A crate is named by the place where it stands: a winch ("1st" to "4th"), "free" or "stars".

/// <summary>Starts to haul a crate up.</summary>
public sealed class VorrakBeginOpenPackAction(RulesContext rules, string packId) : ActionBase(rules, "vx_begin_open_pack", ("pack_id", packId));

/// <summary>Unlocks a crate that is up.</summary>
public sealed class VorrakFinishOpenPackAction(RulesContext rules, string packId) : ActionBase(rules, "vx_finish_open_pack", ("pack_id", packId));

/// <summary>Opens a crate before its time, for the premium currency.</summary>
public sealed class VorrakOpenPackNowAction(RulesContext rules, string packId) : ActionBase(rules, "vx_open_pack_now", ("pack_id", packId));

/// <summary>Does whatever comes next with a crate: hauls it up, opens it, or opens it before its time.</summary>
public sealed class VorrakClickOnHarvesterPackAction(RulesContext rules, string packId)
    : SpendingAction(rules, "vx_click_on_harvester_pack", SpendType.open_pack_now, ("pack_id", packId))
{
    // Only opening it before its time costs something.
    protected override int Price => ResourceDiff("redmin", dry: true) == 0 ? 0 : RedminsNeeded;
    protected override int Item => int.TryParse(packId, out var code) ? code : Rules.Model.GetFromOurWorldNoDry(Sections.VorrakPacks, packId, "pack_code");

    /// <summary>The crate that it has opened, or would have in its dry run; 0 for none.</summary>
    public int OpenedPackCode => VorrakOpenPackAction.OpenedPackCode(Changes ?? DryChanges);
}

/// <summary>Asks the rules what a crate holds at the least. They leave it under "result".</summary>
public sealed class VorrakGetPackDataAction(RulesContext rules, int code, int arena, VorrakGetPackDataAction.PackType packType)
    : ActionBase(rules, "vx_get_pack_data", ("code", code), ("arena", arena), ("pack_id", $"{packType}"))
{
    /// <summary>How many stars the star pack costs.</summary>
    public const int MAX_PACK_STARS = 10;

    public enum PackType
    {
        normal = 0,
        free = 1,
        stars = 2,
    }
}
