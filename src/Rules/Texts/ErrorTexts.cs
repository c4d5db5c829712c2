/*
 * Chooses a sentence by the error's code and fills it with the error's other members.
 * FormatActionErrorMessage is the way in: codes with several wordings go on to NotEnough or
 * NoRoom, the others are filled directly or taken as they stand. Fill, Amount and Member are
 * shared by all of them, and an error whose values can't be parsed is logged and ends as null.
 */
using Error = Vantorel.GlobalConstants.ActionsErrorsCodes;

namespace Vantorel;

/// <summary>Tells the player in a sentence why a command was refused. The server and the rules answer with codes and amounts.</summary>
public sealed class ErrorTexts(RulesContext rules, Texts texts)
{
    /// <summary>The sentence for one error of an answer; null when there is none for it.</summary>
    public string? FormatActionErrorMessage(JsonMap? error)
    {
        // A null error, a missing code and a null code all end here.
        if (error?.GetValueOrDefault("code") is not { } code)
            return null;
        try
        {
            // The cases need constants, which the generated class provides for members with a
            // code. A code that isn't listed gets its text without parameters, or null if that
            // text is empty.
            return StringUtils.TextForm(code) switch
            {
                Error.InsufficientResource => NotEnough(error),
                Error.LimitHasBeenReached or Error.StoragesLimit => NoRoom(error),
                Error.TooEarlyToFinish => Fill(Error.TooEarlyToFinish, Amount(error, "expected"), Amount(error, "now")),
                Error.NoData => Fill(Error.NoData, Member(error, "key")),
                Error.WrongFormat => Fill(Error.WrongFormat, Member(error, "expected")),
                Error.CommandUnlike => Fill(Error.CommandUnlike, Member(error, "key"), Member(error, "value")),
                Error.CommandCenterUpgradeLevelMismatch => Fill(Error.CommandCenterUpgradeLevelMismatch, Amount(error, "expected"), Amount(error, "actual")),
                Error.UserLevelMismatch => Fill(Error.UserLevelMismatch, Amount(error, "expected"), Amount(error, "actual")),
                Error.NoAsteroids => Fill(Error.NoAsteroids, Member(error, "asteroid_res", "none")),
                var other => Error.TextOf(other) is { Length: > 0 } text ? text : null,
            };
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            // An unreadable number or an unknown enum name costs only the sentence: the caller
            // gets null, as for a code without words.
            wzLog.Error(e);
            return null;
        }
    }

    string? NotEnough(JsonMap error)
    {
        var (name, required) = (Member(error, "name"), Amount(error, "required"));
        // Parsed as a number because the crystal text below depends on the count; a missing "have"
        // counts as 0.
        var have = int.Parse(Member(error, "have", "0"));
        // IsDefined compares a text with the names only, case included, so the Parse behind it
        // can't fail. Resources are tried before crystals, and a name found in neither goes into
        // the sentence as it is. A resource without a case here gives null.
        if (Enum.IsDefined(typeof(ResourceType), name))
            return Enum.Parse<ResourceType>(name) switch
            {
                ResourceType.minerals => Fill(Error.InsufficientResourceMinerals, texts.ToDigitNumber(have), required),
                ResourceType.redmin => Fill(Error.InsufficientResourceSpice, texts.ToDigitNumber(have), required),
                ResourceType.currency => Fill(Error.InsufficientResourceCurrency, texts.ToDigitNumber(have), required),
                _ => null,
            };
        return Enum.IsDefined(typeof(CrystalType), name)
            ? Fill(Error.InsufficientResourceFormat, texts.GetPluralOfCrystalTypeEnum(have, Enum.Parse<CrystalType>(name)), required)
            : Fill(Error.InsufficientResource, name, texts.ToDigitNumber(have), required);
    }

    string NoRoom(JsonMap error)
    {
        var resource = Member(error, "res", "none");
        // The empty name is tested first because Enum.Parse throws on it. An unknown name throws
        // as well, which the caller turns into null.
        if (resource == "" || Enum.Parse<ResourceType>(resource) != ResourceType.minerals)
            return Error.TextOf(Error.LimitHasBeenReachedNoFormat);
        // With no storage at all the player is told to build one; from the first on, that the
        // storages are full.
        return Error.TextOf(rules.Model.GetBuildingsCount(GlobalConstants.ObjectsClassIds.MineralStorage) < 1
            ? Error.BuildMineralsStorages
            : Error.LimitHasBeenReachedStoragesMinerals);
    }

    string Fill(string code, params string?[] parameters) => texts.GetPluralized(Error.TextOf(code), parameters);

    /// <summary>
    /// A missing amount is shown as 0.
    /// </summary>
    string Amount(JsonMap error, string name) => texts.ToDigitNumber(Member(error, name, "0"));

    static string Member(JsonMap error, string name, string otherwise = "") => error.TryGetValue(name, out var value) ? StringUtils.TextForm(value) : otherwise;
}
