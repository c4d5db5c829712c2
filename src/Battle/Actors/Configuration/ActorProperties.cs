/*
 * Reflection lists the public instance fields of ActorConfig once, and filling, copying and
 * hashing all work from that list, so a new field is taken up without a matching line in each of
 * them. Fill writes through reflection, key by key. Copy and AddTo run delegates compiled from
 * expression trees when the type is initialized, which spares each call the reflection.
 */
using System.Linq.Expressions;
using System.Reflection;

namespace Vorrak;

/// <summary>Treats the many properties of an <see cref="ActorConfig"/> as one list: fills them by name, copies and hashes them.</summary>
static class ActorProperties
{
    /// <summary>
    /// Static initializers run in textual order: this one has to stay above byKey, Copy and
    /// addNumbers, which read it.
    /// </summary>
    static readonly FieldInfo[] fields = typeof(ActorConfig).GetFields(BindingFlags.Public | BindingFlags.Instance);
    static readonly Dictionary<string, FieldInfo> byKey = fields.ToDictionary(f => f.Name == nameof(ActorConfig.CardIconCode) ? "card_icon_code" : f.Name);

    public static readonly Action<ActorConfig, ActorConfig> Copy = CompileCopy();
    static readonly Hashing addNumbers = CompileHashing();

    delegate void Hashing(ActorConfig config, ref StateHash hash);

    /// <summary>Sets what the table holds; a value of another kind than its property is refused. Other keys are not for the battle.</summary>
    public static void Fill(ActorConfig config, JsonMap table)
    {
        foreach (var (key, value) in table)
        {
            if (value == null || !byKey.TryGetValue(key, out var field))
                continue;
            // TryParse also accepts digits that belong to no member, hence IsDefined. An unknown
            // rarity becomes Common instead of being refused.
            if (field.FieldType == typeof(RarityType))
                config.Rarity = Enum.TryParse<RarityType>(value.ToString(), out var rarity) && Enum.IsDefined(rarity) ? rarity : RarityType.Common;
            else if (field.FieldType == typeof(string))
                field.SetValue(config, value.ToString());
            else if (field.FieldType == value.GetType())
                field.SetValue(config, value);
            else
            {
                var expected = field.FieldType == typeof(int) ? "whole number" : "boolean";
                throw new InvalidCastException($"Actor {config.ActorCode}: {key} is {value}, but a {expected} is expected.");
            }
        }
    }

    public static void AddTo(ActorConfig config, ref StateHash hash) => addNumbers(config, ref hash);

    static Action<ActorConfig, ActorConfig> CompileCopy()
    {
        ParameterExpression from = Expression.Parameter(typeof(ActorConfig)), to = Expression.Parameter(typeof(ActorConfig));
        var copies = fields.Select(f => Expression.Assign(Expression.Field(to, f), Expression.Field(from, f)));
        return Expression.Lambda<Action<ActorConfig, ActorConfig>>(Expression.Block(copies), from, to).Compile();
    }

    static Hashing CompileHashing()
    {
        // By reference, so that Add changes the caller's hash.
        ParameterExpression config = Expression.Parameter(typeof(ActorConfig)), hash = Expression.Parameter(typeof(StateHash).MakeByRefType());
        // Strings and the rarity stay out: configs that differ just there hash alike.
        var numbers = fields.Where(f => f.FieldType == typeof(int) || f.FieldType == typeof(bool));
        var additions = numbers.Select(f => Expression.Call(hash, nameof(StateHash.Add), null, Expression.Field(config, f)));
        return Expression.Lambda<Hashing>(Expression.Block(additions), config, hash).Compile();
    }
}
