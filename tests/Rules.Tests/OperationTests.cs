/*
 * Runs modifiers, the small JSON commands of the rules, against a world and config written out in
 * each test. A modifier gets its values from its own JSON, from the command and from the config
 * item, and leaves results in the world or under a name in the command. ExecuteModifier returns
 * null on success and otherwise a map with an error code. Queue tests put their units in through
 * ItemQueue and read them back through it after the modifier has run, as both work on the same
 * model.
 */
namespace Vantorel.Tests;

/// <summary>Each row runs one or more modifiers and compares what they leave in the world and in the command, or their error.</summary>
public class OperationTests
{
    /// <summary>
    /// Results that do not fit an int are not all treated alike. Multiplying stops at the nearer
    /// end: 100000 times 100000 gives 2147483647, and the negative product gives -2147483648.
    /// Adding gives 2147483647 at both ends, even for -2147483648 and -1. Division goes down and
    /// not towards zero, so -7 by 2 is -4.
    /// </summary>
    [Theory]
    [InlineData("add", 2147483647, 1, 2147483647)]
    [InlineData("add", -2147483648, -1, 2147483647)]
    [InlineData("multiply", 100000, 100000, 2147483647)]
    [InlineData("multiply", 100000, -100000, -2147483648)]
    [InlineData("divide", 7, 2, 3)]
    [InlineData("divide", -7, 2, -4)]
    [InlineData("min", 7, 2, 2)]
    [InlineData("max", 7, 2, 7)]
    [InlineData("subtract", 7, 2, 5)]
    public void World_arithmetic(string operation, int held, int value, int expected)
    {
        var rules = new Rules("");
        rules.Model.Set("a", "b", "c", held);
        Assert.Null(Execute(rules, $$"""{"modifier": "{{operation}}", "class": "a", "object": "b", "name": "c", "value": {{value}}}"""));
        Assert.Equal(expected, rules.Model.Get("a", "b", "c"));
    }

    /// <summary>
    /// Unlike the world's "multiply", multiply_param wraps: 65536 times 65536 is 2 to the 32nd,
    /// which leaves 0. With "round", halves go away from zero: 3.5 gives 4 and -2.5 gives -3.
    /// percent_of_total rounds 33.3 up to 34 unless told "_floor", while get_percent cuts 3.5 to 3.
    /// A roll is compared with running sums, here 10, 30 and 100: 9 falls to index 0, 10 to index
    /// 1, and 100 to none. An unknown rounding or operator writes no answer and raises no error.
    /// </summary>
    [Theory]
    [InlineData(""" "multiply_param", "value1": 65536, "value2": "65536" """, "0")]
    [InlineData(""" "divide_param", "value1": 7, "value2": 2 """, "3")]
    [InlineData(""" "divide_param", "value1": 7, "value2": 2, "round": 1 """, "4")]
    [InlineData(""" "divide_param", "value1": -5, "value2": 2, "round": 1 """, "-3")]
    [InlineData(""" "divide_param", "value1": 7, "value2": 0 """, "division by zero")]
    [InlineData(""" "percent_of_total", "value": 1, "total": 3 """, "34")]
    [InlineData(""" "percent_of_total", "value": 1, "total": 3, "round": "_floor" """, "33")]
    [InlineData(""" "percent_of_total", "value": 1, "total": 3, "round": "ceil" """, null)]
    [InlineData(""" "percent_of_total", "value": "1.5", "total": 100 """, "2")]
    [InlineData(""" "get_percent", "value": 7, "percent": 50 """, "3")]
    [InlineData(""" "sqrt_param", "value": "10.5" """, "3")]
    [InlineData(""" "random_param", "seed": 12345, "min": 0, "max": 100 """, "58")]
    [InlineData(""" "random_param", "seed": 1, "min": 0, "max": 100 """, "88")]
    [InlineData(""" "random_param", "seed": 1, "min": 5, "max": 5 """, "5")]
    [InlineData(""" "set_if_in_range", "check_value": 5, "min": 5, "max": 6, "value": "words" """, "\"words\"")]
    [InlineData(""" "set_if_in_range", "check_value": 7, "min": 5, "max": 6, "value": 1 """, null)]
    [InlineData(""" "get_index_by_roll", "array": [10, 20, 70], "roll_value": 9 """, "0")]
    [InlineData(""" "get_index_by_roll", "array": [10, 20, 70], "roll_value": 10 """, "1")]
    [InlineData(""" "get_index_by_roll", "array": [10, 20, 70], "roll_value": 100 """, null)]
    [InlineData(""" "get_array_sum", "array": [10, "20", 70] """, "100")]
    [InlineData(""" "array_value", "array": [10, "20"], "index": 1 """, "\"20\"")]
    [InlineData(""" "array_value", "array": [10, "20"], "index": 2 """, "bad action")]
    [InlineData(""" "read_config", "p1": "units" """, "0")]
    [InlineData(""" "read_config", "p1": "units", "p2": "5", "p3": "Size" """, "112")]
    [InlineData(""" "read_config", "p1": "units", "p2": "5", "p3": "Size", "raw_value": "1" """, "100")]
    [InlineData(""" "read_config", "p1": "units", "p2": "5", "p3": "List", "p4": 1 """, "8")]
    [InlineData(""" "read_config", "p1": "units", "p2": "5", "p3": "List", "p4": 2 """, "nodata")]
    [InlineData(""" "read_config_no_error", "p1": "nothing" """, null)]
    [InlineData(""" "read_model", "p1": "buffs", "p2": "90", "p3": "value" """, "13")]
    [InlineData(""" "check_param_for_variable", "operator": "_more", "expected": 10, "actual": 10 """, "true")]
    [InlineData(""" "check_param_for_variable", "expected": "5", "actual": "05" """, "false")]
    [InlineData(""" "check_param_for_variable", "operator": "", "expected": 1, "actual": 1 """, null)]
    [InlineData(""" "check_param", "expected": "5", "actual": "05", "error_message": "no" """, "no")]
    [InlineData(""" "check_param", "operator": "_less_equal", "expected": "5", "actual": "05", "error_message": "no" """, null)]
    [InlineData(""" "check_param", "operator": "_more", "expected": 3, "actual": 10, "error_message": "no" """, "no")]
    [InlineData(""" "check_param", "operator": "more", "expected": 3, "actual": 10, "error_message": "no" """, null)]
    [InlineData(""" "check_param_include", "expected": [1, 2], "actual": "2", "search_result": "out" """, "0")]
    [InlineData(""" "check_param_include", "expected": [1, 2], "actual": 4, "search_result": "out", "dont_raise_error": 1 """, "1")]
    [InlineData(""" "check_param_include", "expected": [1, 2], "actual": 4, "error_message": "no" """, "no")]
    [InlineData(""" "check_client_version", "operator": "_more_equal", "target_version": 53510 """, null)]
    [InlineData(""" "check_client_version", "operator": "_more_equal", "target_version": 53511, "error_message": "old" """, "old")]
    [InlineData(""" "add_param", "if": 0, "value1": "#never read", "value2": 1 """, null)]
    [InlineData(""" "add_param", "value1": 1, "value2": 1, "if": "@flag" """, null)]
    [InlineData(""" "add_param", "value1": "$Size", "value2": "@missing" """, "112")]
    [InlineData(""" "add_param", "value1": 1, "value2": 1, "skip_on_client": true """, null)]
    public void An_operation_answers_or_fails(string modifier, string? expected)
    {
        // Item 90 is a buff on the Size of class 3, to which unit 5 belongs. That is why Size
        // reads as 112 and as 100 only with raw_value.
        var rules = new Rules("", """
            "items": {"90": {"amp_field": "Size", "affect_class": [3]} },
            "units": {"5": {"class_id": 3, "Size": 100, "List": [7, 8]} }
            """, world: """{"buffs": {"90": {"value": 13} } }""") { VersionNumber = 53510 };
        var cmd = new JsonMap { ["object_id"] = 1, ["flag"] = false };
        var item = rules.Context.Config.GetConfigUnitByCode(5)!;
        // A plain check_param compares text, so "5" and "05" differ, while "_less_equal" compares
        // numbers and lets them pass. The expected value stands on the left: 3 "_more" 10 fails. A
        // modifier skipped by "if" does not even read its other values, so "#never read" does no
        // harm.
        var error = rules.Context.Modifiers.ExecuteModifier(Json.ParseMap($$"""{"name": "out", "modifier": {{modifier}}}"""), cmd, item);
        // An error code comes first, then the answer as JSON, then null when nothing was written.
        // JSON keeps the quotes of a text, which tells "20" from the number 20.
        Assert.Equal(expected, error != null ? (string?)error["code"] : cmd.TryGetValue("out", out var value) ? Json.Write(value) : null);
    }

    /// <summary>
    /// A unit equal to its neighbour at that end raises the count there, and another one gets an
    /// entry of its own. Any on_top other than 0 puts it in front: 9 before 5x2 is a new entry, 5
    /// makes it 5x3.
    /// </summary>
    [Theory]
    // A queue: 5 twice, then 7 once.
    [InlineData(7, 0, "5x2 7x2")]
    [InlineData(9, 0, "5x2 7x1 9x1")]
    [InlineData(9, 9, "9x1 5x2 7x1")]
    [InlineData(5, 5, "5x3 7x1")]
    public void Items_are_queued_and_taken(int value, int onTop, string expected)
    {
        var rules = new Rules("", world: "{}");
        var queue = new ItemQueue(rules.Model, "map", "1", "units");
        queue.Push(5, false);
        queue.Push(5, false);
        queue.Push(7, false);
        Execute(rules, $$"""{"modifier": "push", "queue": "units", "class": "map", "object": "1", "value": {{value}}, "on_top": {{onTop}}}""");
        // End is one past the last entry. Start is read only now, after the push, since a new
        // entry in front changes which one is first.
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(queue.Start, queue.End - queue.Start).Select(i => $"{queue.Code(i)}x{queue.Count(i)}")));

        var total = queue.Total();
        var first = queue.Code(queue.Start);
        // Pop returns the code in front and takes one unit, not the whole entry: the total falls
        // by one even from 5x3.
        Assert.Equal(first, queue.Pop());
        Assert.Equal(total - 1, queue.Total());
    }

    /// <summary>
    /// The index counts units from 1, not entries. In 5x1 7x2 the first is the 5, whose empty entry
    /// disappears, and the second is a 7, which leaves 7x1. There are three units, so 4 is an
    /// error.
    /// </summary>
    [Theory]
    [InlineData(1, "7x2")]
    [InlineData(2, "5x1 7x1")]
    [InlineData(4, "incorrect index")]
    public void The_nth_waiting_item_can_be_taken_out(int index, string expected)
    {
        var rules = new Rules("", world: """{"user": {"upgrades": {"5": 51, "7": 71}}}""");
        var queue = new ItemQueue(rules.Model, "map", "1", "units");
        queue.Push(5, false);
        queue.Push(7, false);
        queue.Push(7, false);
        // The modifier names no class or object, so the queue is found by the object_id of 1 that
        // Execute puts into the command.
        var error = Execute(rules, $$"""{"modifier": "remove_from_queue", "queue": "units", "index": {{index}}, "out_1": "making", "out_2": "unit"}""");
        Assert.Equal(expected, error != null ? (string?)error["code"] : string.Join(' ',
            Enumerable.Range(queue.Start, queue.End - queue.Start).Select(i => $"{queue.Code(i)}x{queue.Count(i)}")));
    }

    [Fact]
    public void An_estimate_lets_the_boost_run_out()
    {
        var rules = new Rules("", """
            "items": {"60": {"MaxLimit": 100} },
            "units": {"51": {"HousingSpace": 1, "BuildTime": 15} }
            """, world: """{"user": {"upgrades": {"5": 51}}, "map": {"1": {"at": 100, "boost_till": 110, "out": 5, "spaceport_id": 2}, "2": {"code": 60}}}""");
        var queue = new ItemQueue(rules.Model, "map", "1", "units");
        for (var i = 0; i < 3; i++)
            queue.Push(5, false);
        // A dry run is enough here, as only the times written to the command are read.
        rules.Model.DryMode = true;
        var cmd = new JsonMap { ["object_id"] = 1, ["at"] = 100 };
        var item = new JsonMap { ["boost_amp"] = 2 };
        Assert.Null(rules.Context.Modifiers.ExecuteModifier(new() { ["modifier"] = "finish_units_production", ["queue"] = "units" }, cmd, item));
        // A unit takes 15 seconds, or 8 under the boost of 2, as 7.5 is rounded up. total_time
        // takes all three as boosted: 24. In real time those that start at 100 and 108 are
        // boosted, but the third starts at 116, after the boost ended at 110, and takes 15: 8 + 8
        // + 15 = 31.
        Assert.Equal((24, 31, 31), (cmd["total_time"], cmd["total_time_real"], cmd["time_to_limit"]));
    }

    [Fact]
    public void Finishing_a_production_runs_its_list_for_every_unit()
    {
        var rules = new Rules("", """
            "actions": {"yard": {"3": {"on_finish_one_unit": [
              {"modifier": "add", "class": "user", "object": "stats", "name": "made", "value": 1},
              {"modifier": "set_process_length", "length_second": 10}]} } }
            """, world: """{"map": {"1": {"at": 130, "state": 3}}}""");
        // Two units wait while a third is already being made until 130.
        new ItemQueue(rules.Model, "map", "1", "units").Push(5, false);
        new ItemQueue(rules.Model, "map", "1", "units").Push(6, false);
        var cmd = new JsonMap { ["object_id"] = 1, ["at"] = 100 };
        Assert.Null(rules.Context.Modifiers.ExecuteModifier(new()
        {
            ["modifier"] = "finish_units_production",
            ["queue"] = "units",
            ["factory_class"] = "yard"
        }, cmd, []));
        // The list runs for the unit in the making and both waiting ones, so 3. The time is the 30
        // seconds left from 100 to 130, and then 10 for each waiting unit, which
        // set_process_length gives: 50.
        Assert.Equal((3, 50), (rules.Model.Get("user", "stats", "made"), cmd["total_time"]));
    }

    [Fact]
    public void A_list_runs_for_every_object_that_passes_the_filters()
    {
        var rules = new Rules("", """
            "items": {"40": {"code": 40, "classes": ["hut"], "class_id": 4}, "50": {"code": 50, "classes": ["mill"], "class_id": 5} },
            "actions": {"all": {"raze": [{"modifier": "remove_object", "id": "@object_id"}, {"modifier": "check_param", "expected": 1, "actual": 1}]} }
            """, world: """{"map":{"1":{"code":40,"state":2},"2":{"code":50,"state":2},"3":{"code":40,"state":1},"4":{"code":40,"state":2}}}""");
        // The list removes objects while the map is being gone through, and the last one must
        // still be reached. Huts 1 and 4 go; 2 is a mill and 3 has another state, so they stay.
        Assert.Null(Execute(rules, """{"modifier": "iterate_map_objects", "class_name_filter": "hut","""
            + """ "state_filter": 2, "section": "actions", "class": "all", "name": "raze"}"""));
        Assert.Equal("""{"map":{"2":{"code":50,"state":2},"3":{"code":40,"state":1}}}""", rules.World);
    }

    [Theory]
    [InlineData("https://vantorel.example/news", true)]
    [InlineData("vantorel://replay", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    public void Only_web_addresses_are_opened(string url, bool opened)
    {
        // A refused address raises no error either, so the recorded pages are the only sign of
        // whether it was opened.
        var rules = new Rules("");
        var screens = new OpenedPages();
        rules.Context.Screens = screens;
        Assert.Null(Execute(rules, $$"""{"modifier": "open_url", "url": "{{url}}"}"""));
        Assert.Equal(opened ? [url] : [], screens.Urls);
    }

    /// <summary>
    /// The command made here is not given back. Tests that read answers from it call
    /// ExecuteModifier themselves.
    /// </summary>
    static JsonMap? Execute(Rules rules, string modifier) =>
        rules.Context.Modifiers.ExecuteModifier(Json.ParseMap(modifier), new() { ["object_id"] = 1, ["at"] = 100 }, []);

    /// <summary>
    /// Stands in for the screens and writes addresses down, so that no test opens a browser.
    /// </summary>
    sealed class OpenedPages : NoProgram
    {
        public List<string> Urls { get; } = [];
        public override void showWebView(string url, bool outside) => Urls.Add(url);
    }
}
