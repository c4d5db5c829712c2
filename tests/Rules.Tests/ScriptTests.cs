/*
 * Checks what passes between the rules and their Lua scripts. Scripts builds a Rules with two
 * configured cards and the given script text, and the tests call functions by name through
 * Context.Lua. CallLuaFunctionFillResult hands back the returned table as a map, while execute
 * gives null on success and a map with a "code" when the script refuses or fails. Scripts see the
 * configuration as global_config.
 */
namespace Vantorel.Tests;

public class ScriptTests
{
    /// <summary>
    /// Card "2" stands before card "1", so a result in document order can be told from a sorted
    /// one. The blank after the opening quotes keeps the first quote of the JSON out of the
    /// delimiter.
    /// </summary>
    static Rules Scripts(string scripts) => new("", """ "cards": {"2": {"name": "two", "costs": [3, 4]}, "1": {"name": "one"} } """, scripts);

    [Fact]
    public void What_a_function_returns_becomes_a_map()
    {
        // Numbers are rounded down, so 3.7 gives 3 and -0.5 gives -1. 16777217 comes back as
        // 16777216, the nearest value that a 32-bit float can hold. The text "42" turns into a
        // number, a nested list gets the keys "1" and "2", and the empty text and the function are
        // dropped.
        var lua = Scripts("""
            function read(cmd) return {a = 3.7, b = "x", c = true, d = {1, 2}, e = "42", f = "", g = read, h = 16777217, i = -0.5} end
            function spaced () return {1} end
            """).Context.Lua;
        var map = lua.CallLuaFunctionFillResult("read");
        // Lua promises no order for the keys of a table, so they are sorted before the texts are
        // compared.
        Assert.Equal("""{"a":3,"b":"x","c":true,"d":{"1":1,"2":2},"e":42,"h":16777216,"i":-1}""",
            Json.Write(new JsonMap(map.OrderBy(e => e.Key, StringComparer.Ordinal))));
        Assert.True(lua.HasFunction("read"));
        // The declaration of spaced has a blank before its parentheses. It returns {1}, yet the
        // call has to give an empty map.
        Assert.Empty(lua.CallLuaFunctionFillResult("spaced"));
    }

    [Fact]
    public void A_command_gives_a_script_all_but_what_it_holds_back()
    {
        // The script sees big as nil because dont_send_to_lua names it. Two calls of rnd with the
        // same arguments must give the same number.
        var lua = Scripts("""
            function answer(params, cmd) return {no_err_copy_to_cmd = 1, big = cmd.big == nil, small = cmd.small, same = rnd(5, 0, 100) == rnd(5, 0, 100)} end
            function refuse() return {code = "no", expected = 5} end
            function broken()
              return nothing.here
            end
            """).Context.Lua;
        var cmd = Json.ParseMap("""{"dont_send_to_lua": ["big"], "big": [1, 2, 3], "small": 4}""");
        // The table holds no_err_copy_to_cmd, so it counts as a success: execute returns null and
        // the table is found under "result" in the command.
        Assert.Null(lua.execute(new() { ["lua_function"] = "answer" }, cmd));
        var result = (JsonMap)cmd["result"]!;
        Assert.Equal((true, 4, true), (result["big"], result["small"], result["same"]));
        // What is held back from the script stays in the command itself, with its three elements.
        Assert.Equal(3, ((List<object?>)cmd["big"]!).Count);

        Assert.Equal("""{"code":"no","expected":5}""", Json.Write(new JsonMap(lua.execute(new() { ["lua_function"] = "refuse" }, cmd)!.OrderBy(e => e.Key))));
        // The failing expression is on the fourth line of the script text, so nothing may be put
        // in front of the scripts that would shift their line numbers.
        Assert.Contains("rules.lua:4", (string)lua.execute(new() { ["lua_function"] = "broken" }, cmd)!["code"]!);
        // A function that does not exist is reported like a script error, with its name in the
        // code, and is not thrown.
        Assert.Contains("missing", (string)lua.execute(new() { ["lua_function"] = "missing" }, cmd)!["code"]!);
    }

    [Fact]
    public void The_configuration_is_whole_whatever_was_read_of_it()
    {
        var lua = Scripts("""
            function all() return global_config.cards end
            function first() return {code = next(global_config.cards["1"])} end
            """).Context.Lua;
        // This call comes first because it touches a single card. The whole configuration read
        // next must not be short of anything because of that.
        Assert.Equal("name", lua.CallLuaFunctionFillResult("first")["code"]);
        Assert.Equal("""{"2":{"name":"two","costs":{"1":3,"2":4}},"1":{"name":"one"}}""", Json.Write(lua.CallLuaFunctionFillResult("all")));
    }

    /// <summary>
    /// The first table contains itself, so its depth has no end. The second is finite but doubles
    /// fifty times: 51 tables in memory would unfold into 2^50 leaves, so a check for cycles alone
    /// would not stop it.
    /// </summary>
    [Theory]
    [InlineData("local t = {} t.t = t return t")]
    [InlineData("local t = {1} for i = 1, 50 do t = {t, t} end return t")]
    public void A_result_without_end_is_refused(string body)
    {
        var lua = Scripts($"function endless() {body} end").Context.Lua;
        Assert.Contains("table", (string)lua.execute(new() { ["lua_function"] = "endless" }, [])!["code"]!);
    }

    [Fact]
    public void The_configuration_can_be_walked_in_its_order()
    {
        // Card "1" is read before the loop, and the walk must still begin with card "2", which
        // gives "2two1one". Lists count from 1 in Lua, so costs[2] is 4, and a card that is not
        // there is nil.
        var lua = Scripts("""
            function names()
                local first, all = global_config.cards["1"].name, ""
                for code, card in pairs(global_config.cards) do all = all .. code .. card.name end
                return {first = first, all = all, cost = global_config.cards["2"].costs[2], count = #global_config.cards["2"].costs, none = global_config.cards.none == nil}
            end
            """).Context.Lua;
        var map = lua.CallLuaFunctionFillResult("names");
        Assert.Equal(("one", "2two1one", 4, 2, true), (map["first"], map["all"], map["cost"], map["count"], map["none"]));
    }
}
