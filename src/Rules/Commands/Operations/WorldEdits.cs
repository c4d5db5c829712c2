/*
 * Changes objects on the map, their queues and a few entries of the user, each under the name by
 * which a modifier asks for it. Operations return null when done and a map with a code when they
 * refuse. Objects count as absent when their "code" is 0, and a process as idle when its "at" is
 * 0; the operations here and those on production rely on both. Results for later modifiers are
 * left in the command.
 */
using System.Collections;

namespace Vantorel;

/// <summary>Operations that make, remove and reshape objects of the world.</summary>
static class WorldEdits
{
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["add_object"] = AddObject,
        ["remove_object"] = RemoveObject,
        ["remove_key"] = RemoveKey,
        ["set_process_length"] = SetProcessLength,
        ["on_finish"] = OnFinish,
        ["push"] = Push,
        ["pop"] = c => c.Answer(Queue(c).Pop()),
        ["remove_from_queue"] = RemoveFromQueue,
        ["allow_action"] = AllowAction,
        ["cleanup_messages"] = CleanupMessages,
        ["collect_graves"] = CollectGraves,
    };

    static JsonMap? AddObject(ModifierCall c)
    {
        var added = new MapObject(c.Model, c.Text("id"));
        // A "code" of 0 means that the id is free, which is also how RemoveObject leaves an
        // object, so a removed id can be used again.
        if (added["code"] != 0)
            return new() { ["code"] = "map_id_already_exists", ["id"] = c.Params["id"] };
        foreach (var key in (string[])["code", "state", "x", "y"])
            added[key] = c.Int(key);
        return null;
    }

    static JsonMap? RemoveObject(ModifierCall c)
    {
        var removed = new MapObject(c.Model, c.Text("id"));
        var values = c.Model.world?.Map("map")?.Map(removed.Id) ?? throw new InvalidOperationException($"There is no object {removed.Id} on the map.");
        // The keys are copied first, because writing the zeros changes the map that is being
        // walked through.
        foreach (var key in values.Keys.ToArray())
            removed[key] = 0;
        return null;
    }

    static JsonMap? RemoveKey(ModifierCall c)
    {
        c.Model.RemoveKey(c.Text("p1", ""), c.Text("p2", ""), c.Text("p3", ""), make_changes: true);
        return null;
    }

    static JsonMap? SetProcessLength(ModifierCall c)
    {
        var process = c.Object;
        // Sets the end, not the length: at time 100 with 60 seconds it is 160, and OnFinish
        // accepts from 160 on. Without a length the process can finish at once.
        process["at"] = c.At + c.Int("length_second", 0);
        return null;
    }

    static JsonMap? OnFinish(ModifierCall c)
    {
        var (process, now) = (c.Object, c.At);
        var end = process["at"];
        if (now < end)
            return new() { ["code"] = "too_early_to_finish", ["expected"] = end, ["now"] = now, ["diff"] = end - now };
        // Frees the object for the next process; the refusal above returns before anything is
        // changed.
        process["at"] = 0;
        process["state"] = c.Int("new_state");
        return null;
    }

    static ItemQueue Queue(ModifierCall c) => new(c.Model, c.Text("class"), c.Text("object"), c.Text("queue"));

    static JsonMap? Push(ModifierCall c)
    {
        // "on_top" is no flag: it has to repeat the value. Value 7 goes on top only if "on_top" is
        // 7 too.
        Queue(c).Push(c.Int("value"), onTop: c.Int("on_top") == c.Int("value"));
        return null;
    }

    // Index 0 is the unit being made, which stands outside the queue.
    static JsonMap? RemoveFromQueue(ModifierCall c)
    {
        var (maker, index) = (c.Object, c.Int("index"));
        c.Cmd["unit_type"] = 0;
        // The parameters "out_1" and "out_2" name the keys of the command that receive the
        // answers. For index 0 nothing is taken out here; the 1 tells later modifiers that the
        // running unit is meant.
        c.Cmd[c.Text("out_1")] = index == 0 ? 1 : 0;
        if (index == 0)
            return AnswerUpgrade(c, maker["out"]);
        var queue = new ItemQueue(c.Model, "map", maker.Id, c.Text("queue"));
        // An index counts single units while an entry holds several of one code, so the index must
        // be translated first.
        var entry = queue.EntryOf(index);
        if (entry < 0)
            return IncorrectIndex();
        // Read before TakeOne changes the queue.
        AnswerUpgrade(c, queue.Code(entry));
        if (queue.Count(entry) == 0)
            return IncorrectIndex();
        queue.TakeOne(entry);
        return null;
    }

    static JsonMap? AnswerUpgrade(ModifierCall c, int code)
    {
        c.Cmd[c.Text("out_2")] = c.Model.Get("user", "upgrades", $"{code}");
        return null;
    }

    static JsonMap IncorrectIndex() => new() { ["code"] = "incorrect index" };

    /// <summary>Leaves the player one command, with the parameters that it must carry, while the tutorial leads.</summary>
    static JsonMap? AllowAction(ModifierCall c)
    {
        const string Reset = "reset_", Command = "cmd_", Parameter = "param_", Allowed = "allowed_action";
        if (c.Model.DryMode)
            return null;
        // The mark in the key decides: "reset_" removes the user's entry named by the value,
        // "cmd_" with the value "move" stores "cmd_move", and "param_x" with 5 stores x as 5. The
        // cut takes off the first characters, so "param_" has to stand in front. Other keys are
        // ignored.
        foreach (var key in c.Params.Keys)
        {
            if (key.Contains(Reset))
                c.Model.RemoveKey("user", c.Text(key), "", make_changes: false);
            else if (key.Contains(Command))
                c.Model.Set("user", Allowed, key + c.Text(key), 1);
            else if (key.Contains(Parameter))
                c.Model.Set("user", Allowed, key[Parameter.Length..], c.Int(key));
        }
        c.Rules.Processor.ActionFilter.SetFilters(true);
        return null;
    }

    static JsonMap? CleanupMessages(ModifierCall c)
    {
        var (now, interval) = (c.Cmd.Get("at", 0), c.Params.Get("msg_interval", 0));
        // An age equal to the interval is kept: with 100 at time 500, a message from 400 stays and
        // one from 399 is set to 0. The names are copied because the loop writes to the same map.
        foreach (var name in c.Model.world?.Map("user")?.Map("messages")?.Keys.ToArray() ?? [])
            if (now - c.Model.Get("user", "messages", name) > interval)
                c.Model.Set("user", "messages", name, 0);
        return null;
    }

    static JsonMap? CollectGraves(ModifierCall c)
    {
        // Counts positions over all groups: groups of 3 and 2 make 5 graves, and at 10 each the
        // value is 50.
        var graves = ((IDictionary)c.Params["graves"]!).Values.Cast<ICollection>().Sum(positions => positions.Count);
        c.Params["class"] = "user";
        c.Params["object"] = "resources";
        c.Params["name"] = c.Params["resource"];
        c.Params["value"] = graves * c.Int("resource_count");
        // The parameters now describe an ordinary addition to the user's resource, so the limit on
        // overflow in "add" holds here too.
        return ModifiersCaller.Call("add", c);
    }
}
