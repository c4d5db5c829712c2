/*
 * Brings factories and ships up to date by running a configured action list once per finished unit
 * or energy. PrepareSteps writes into the parameters which list to run, then a loop calls
 * NestedActions.ExecuteAction, and the list is expected to move the object's "at", the end of the
 * running step, where 0 means that nothing runs. One way skips the waiting and ends the steps at
 * the command's time, another runs only those steps whose end has been reached. A dry run of
 * finishing production merely estimates times. Reinforce is separate and takes finished units out
 * of the stocks.
 */
namespace Vantorel;

/// <summary>
/// Operations on objects that make units or energy one after the other. Each finished step runs the configured list for one step,
/// at the moment when that step ended.
/// </summary>
static class Production
{
    const string OneUnitFinished = "on_finish_one_unit";
    const string OneEnergyFinished = "on_finish_one_energy";
    const string StopProduction = "stop_production";
    const int SmoothDistribution = 1;

    /// <summary>
    /// The guards refuse an object with nothing running before any parameter is changed. Only
    /// "build_all_units_till_cmd" also refuses a stopped factory, since it is the one that keeps to
    /// the unit limit and may stop production itself.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["finish_units_production"] = c => c.Object["at"] < 1 ? NotProducing() : c.Model.DryMode ? EstimateProduction(c) : FinishProduction(c),
        ["build_all_units_till_cmd"] = c => c.Object["at"] == 0 || c.Object["stopped"] == 1 ? NotProducing() : BuildTillCommand(c, BuildWithinLimits),
        ["build_all_units_till_cmd_new"] = c => c.Object["at"] == 0 ? NotProducing() : BuildTillCommand(c, BuildWithoutLimits),
        ["reinforce_factory_units"] = Reinforce,
        ["recharge_till_cmd"] = c => c.Object["at"] == 0 ? NotRecharging() : RechargeTillCommand(c),
        ["finish_recharge_now"] = c => c.Object["at"] == 0 ? NotRecharging() : FinishRecharge(c),
    };

    static JsonMap NotProducing() => new() { ["code"] = "factory is not in production state" };

    static JsonMap NotRecharging() => new() { ["code"] = "ship is not in recharging state" };

    /// <summary>
    /// Leaves how long everything ordered will take: as if the present boost lasted ("total_time"), with its end ("total_time_real"),
    /// and until the base is full ("time_to_limit").
    /// </summary>
    static JsonMap? EstimateProduction(ModifierCall c)
    {
        var (maker, queue) = (c.Object, QueueOf(c));
        var (clock, boostTill, amp) = (maker["at"], maker["boost_till"], c.Item.Get("boost_amp", 1));
        // The unit being made is not yet in the stock's total but will need its room, so it is
        // taken off beforehand.
        var free = Capacity(c, maker) - c.Model.Get("factory_units", maker.Id, "total") - Unit(c, maker["out"]).Get("HousingSpace", 0);
        // What is left of the unit being made; the loop below adds only the queued ones.
        var total = clock - c.At;
        var real = total;
        var untilFull = 0;
        var boosted = clock < boostTill;
        var boostedAtStart = boosted;
        // Example: command at 90, "at" 100, boost until 130 with amp 2, five units of 20. As if
        // boosted throughout: 10 + 5 * 10 = 60. Really, three units start under the boost and take
        // 10 each, the last two take 20, so 10 + 30 + 40 = 80.
        for (var i = queue.Start; i < queue.End; i++)
        {
            var (count, unit) = (queue.Count(i), Unit(c, queue.Code(i)));
            var (space, time) = (unit.Get("HousingSpace", 0), unit.Get("BuildTime", 0));
            var boostedTime = boostedAtStart ? (int)Math.Round((double)time / amp, MidpointRounding.AwayFromZero) : time;
            var fitting = 0;
            // Finds the first entry that does not fit whole; zero in untilFull means not found
            // yet. With 5 places free and four units of 2, two still fit, so the time so far plus
            // the steps of those two is the time until full.
            if (untilFull == 0 && free < count * space)
            {
                fitting = (int)Math.Floor((double)free / space);
                untilFull = real;
            }
            total += count * boostedTime;
            for (var n = 0; n < count; n++)
            {
                var step = boosted ? boostedTime : time;
                clock += step;
                real += step;
                if (n < fitting)
                    untilFull += step;
                // Checked between units, so a unit that starts under the boost keeps the short
                // time to its end, even when the boost runs out meanwhile.
                boosted = boosted && clock < boostTill;
            }
            free -= count * space;
        }
        c.Cmd["total_time"] = total;
        c.Cmd["total_time_real"] = real;
        c.Cmd["time_to_limit"] = untilFull != 0 ? untilFull : real;
        // The three times are already in the command when this error is returned. Exactly 0 places
        // left still counts as fitting.
        return free < 0 ? new() { ["code"] = "military base is full" } : null;
    }

    static JsonMap? FinishProduction(ModifierCall c)
    {
        var maker = c.Object;
        PrepareSteps(c, c.Text("factory_class"), OneUnitFinished);
        // One more than the queue holds, because the unit being made stands outside it. The total
        // is taken before the steps start to empty the queue.
        if (SkipSteps(c, 1 + QueueOf(c).Total(), out var skipped) is { } error)
            return error;
        // Can be told only after the steps, since the list itself may have set "stopped".
        if (maker["stopped"] == 1)
            return new() { ["code"] = "can not finish production" };
        c.Cmd["total_time"] = skipped;
        return null;
    }

    static JsonMap? FinishRecharge(ModifierCall c)
    {
        PrepareSteps(c, "ship", OneEnergyFinished);
        if (SkipSteps(c, c.Object["recharges"], out var skipped) is { } error)
            return error;
        c.Cmd["total_time"] = skipped;
        return null;
    }

    /// <summary>Ends that many steps at the command's own time, one after the other.</summary>
    static JsonMap? SkipSteps(ModifierCall c, int count, out int skipped)
    {
        var (maker, now) = (c.Object, c.At);
        skipped = 0;
        for (var i = 0; i < count; i++)
        {
            // Sums the waiting that is saved. At time 100 with "at" 130, the first step saves 30;
            // if the list then sets "at" to 160, the next one saves 60, together 90. An "at" of 0
            // adds nothing.
            if (maker["at"] > 0)
                skipped += maker["at"] - now;
            maker["at"] = now;
            if (NestedActions.ExecuteAction(c) is { } error)
                return error;
        }
        return null;
    }

    static JsonMap? RechargeTillCommand(ModifierCall c)
    {
        var ship = c.Object;
        PrepareSteps(c, "ship", OneEnergyFinished);
        // The number of steps is fixed at the start, while "at" is read anew on each pass because
        // a step moves it.
        for (var left = ship["recharges"]; left > 0 && c.At >= ship["at"]; left--)
            if (NestedActions.ExecuteAction(c) is { } error)
                return error;
        return null;
    }

    /// <summary>Catches up with the command's time, which each step replaces by its own end meanwhile.</summary>
    static JsonMap? BuildTillCommand(ModifierCall c, Func<ModifierCall, int, int, JsonMap?> build)
    {
        var now = c.Cmd["at"];
        try
        {
            // The time is handed over as a plain number, so the loops still compare with the real
            // command time after "at" in the command has been overwritten.
            return build(c, 1 + QueueOf(c).Total(), c.At);
        }
        finally
        {
            // In a finally block, so that later modifiers find the command's own time after an
            // error or an exception as well.
            c.Cmd["at"] = now;
        }
    }

    static JsonMap? BuildWithoutLimits(ModifierCall c, int count, int now)
    {
        var maker = c.Object;
        PrepareSteps(c, "new_factory", OneUnitFinished);
        // With "at" 100, time 250 and a list that adds 60 per unit, steps run for 100, 160 and
        // 220, and 280 ends the loop. The count keeps the loop finite even if the list leaves "at"
        // unmoved.
        for (var i = 0; i < count && maker["at"] != 0 && maker["at"] <= now; i++)
        {
            c.Cmd["at"] = maker["at"];
            if (NestedActions.ExecuteAction(c) is { } error)
                return error;
        }
        return null;
    }

    static JsonMap? BuildWithinLimits(ModifierCall c, int count, int now)
    {
        var maker = c.Object;
        PrepareSteps(c, "factory", OneUnitFinished);
        for (var i = 0; i < count && maker["at"] != 0 && maker["at"] <= now; i++)
        {
            // Before the first step this relies on the limit, the present units and the housing
            // space that the command already carries.
            if (IsFull(c))
                return Stop(c);
            c.Cmd["at"] = maker["at"];
            if (NestedActions.ExecuteAction(c) is { } error)
                return error;
            if (maker["at"] <= 0 || maker["at"] > now)
                continue;
            // The step has put another unit to work, so its housing space must replace the old one
            // before the next check for room.
            if (ReadNextUnit(c, maker) is { } missing)
                return missing;
            if (IsFull(c))
                return Stop(c);
        }
        return null;
    }

    /// <summary>
    /// A unit that fills the base exactly still fits: limit 100 with 95 taken has room for 5, but
    /// not for 6.
    /// </summary>
    static bool IsFull(ModifierCall c) =>
        ModifierCall.ToInt(c.Cmd["units_limit"]) < ModifierCall.ToInt(c.Cmd["current_units"]) + ModifierCall.ToInt(c.Cmd["housing_space"]);

    static JsonMap? Stop(ModifierCall c)
    {
        // Only the list's name changes; section, class and state stay as PrepareSteps left them.
        // The list runs at the end of the last finished unit, or at the command's time if none was
        // finished.
        c.Params["name"] = StopProduction;
        return NestedActions.ExecuteAction(c);
    }

    static JsonMap? ReadNextUnit(ModifierCall c, MapObject maker)
    {
        var unit = c.Model.Get("user", "upgrades", $"{maker["out"]}");
        c.Cmd["unit_type"] = unit;
        // Commands of the first version know one kind of units only.
        var section = c.Cmd.Get("cmd_version", 0) == 1 ? "units" : StringUtils.TextForm(c.Item.GetValueOrDefault("production_type"));
        return ReadHousingSpace(c, section, unit);
    }

    /// <summary>
    /// Works on a copy with parameters of its own, because the caller's "name" and "class" choose
    /// the list for the steps. The command is shared, which is how the answer comes back as
    /// "housing_space".
    /// </summary>
    static JsonMap? ReadHousingSpace(ModifierCall c, string section, int unit) =>
        LookUps.ReadConfig(c with { Params = new() { ["p1"] = section, ["p2"] = $"{unit}", ["p3"] = "HousingSpace", ["name"] = "housing_space" } });

    /// <summary>Takes finished units out of the factories, one at a time.</summary>
    static JsonMap? Reinforce(ModifierCall c)
    {
        if (c.Model.world?.Map("factory_units") is not { } stocks)
            return null;
        // Sorted by ordinal order, so that the counter of turns points to the same factory
        // whatever order the map has.
        var factories = stocks.Keys.Order(StringComparer.Ordinal).ToArray();
        var unitClass = c.Text("unit_class");
        if (ReadHousingSpace(c, "units", c.Model.Get("user", "upgrades", unitClass)) is { } error)
            return error;
        var space = ModifierCall.ToInt(c.Cmd["housing_space"]);
        var mode = c.Cmd.Get("smooth_units_distribution", SmoothDistribution);
        for (var n = c.Int("unit_count"); n > 0; n--)
            ReinforceOne(c.Model, factories, unitClass, space, mode);
        return null;
    }

    // Smoothly, the factories take turns; otherwise the fullest one gives.
    static void ReinforceOne(LibModel model, string[] factories, string unitClass, int space, int mode)
    {
        // The counter says where to begin: with three factories and 1, the order is 1, 2, 0.
        var (first, position, giver) = (model.Get("user", "stats", "units_spent_count"), 0, default(string));
        for (var i = 0; i < factories.Length; i++)
        {
            position = (i + first) % factories.Length;
            var factory = factories[position];
            if (model.Get("factory_units", factory, unitClass) <= 0)
                continue;
            // Only factories that have this class of unit get here. With equal totals the one met
            // first stays the giver.
            if (giver == null || (mode != SmoothDistribution && model.Get("factory_units", factory, "total") > model.Get("factory_units", giver, "total")))
                giver = factory;
            if (mode == SmoothDistribution)
                break;
        }
        if (giver != null && mode >= SmoothDistribution)
        {
            model.Set("factory_units", giver, unitClass, model.Get("factory_units", giver, unitClass) - 1);
            // The total counts housing space, not heads, so it falls by the unit's space while the
            // other two counts change by one.
            model.Set("factory_units", giver, "total", model.Get("factory_units", giver, "total") - space);
            model.Set("reinforce", giver, unitClass, model.Get("reinforce", giver, unitClass) + 1);
        }
        // Taking turns, the next search starts behind the giver. In the other modes the loop has
        // gone all the way round, so this leads back to the same start.
        model.Set("user", "stats", "units_spent_count", (position + 1) % factories.Length);
    }

    static ItemQueue QueueOf(ModifierCall c) => new(c.Model, "map", c.Object.Id, c.Text("queue"));

    static int Capacity(ModifierCall c, MapObject maker)
    {
        var port = new MapObject(c.Model, $"{maker["spaceport_id"]}");
        return c.Rules.Config.GetConfigItemByCode(port["code"])!.Get("MaxLimit", 0);
    }

    /// <summary>
    /// The code is not the key in the configuration: the user's upgrade entry for it holds that
    /// key, and the unit must exist there.
    /// </summary>
    static JsonMap Unit(ModifierCall c, int code) => c.Rules.Config.GetConfigUnitByCode(c.Model.Get("user", "upgrades", $"{code}"))!;

    // The state is read once: a step that changes it does not change which list the later steps run.
    static void PrepareSteps(ModifierCall c, string ofClass, string list)
    {
        c.Params["section"] = "actions";
        c.Params["class"] = ofClass;
        c.Params["state"] = c.Object["state"];
        c.Params["name"] = list;
    }
}
