using System.Globalization;
using System.Text;

namespace Vorrak;

/// <summary>Reads how bots judge their cards: a table for all of them, and where there is one, a table for a single bot deck.</summary>
public static class CardAiTables
{
    const string GeneralTable = "Bot/cards_ai.csv";

    static readonly Lazy<Dictionary<int, CardAiData>> general = new(() =>
    {
        if (!ContentFolder.Has(GeneralTable))
            throw new InvalidOperationException($"No csv resources for generic ai - check that {GeneralTable} exists");
        return Read(GeneralTable);
    });

    /// <summary>Shared by all who ask: nobody changes it.</summary>
    public static Dictionary<int, CardAiData> General => general.Value;

    /// <summary>The general table once more, for whoever changes it.</summary>
    public static Dictionary<int, CardAiData> CopyOfGeneral() => General.ToDictionary(row => row.Key, row => row.Value.Copy());

    public static Dictionary<int, CardAiData> ForDeck(int level, int index)
    {
        var name = $"Bot/card_ai_{level}-{index}.csv";
        if (ContentFolder.Has(name))
            return Read(name);
        wzLog.Info(nameof(CardAiTables), $"Not found ai for level {level}, deck {index}, asset {name}. Using generic.");
        return General;
    }

    /// <summary>A faulty text throws and leaves nothing behind.</summary>
    public static Dictionary<int, CardAiData> Parse(string csv)
    {
        var table = new Dictionary<int, CardAiData>();
        foreach (var row in new CsvTable(csv).Records)
            if (row["Code"] != "")
                table[int.Parse(row["Code"], CultureInfo.InvariantCulture)] = new()
                {
                    CoofA = StrToDouble(row["CoofA"], allowNeg: true),
                    CoofB = StrToDouble(row["CoofB"], allowNeg: true),
                    Enemy = Fill(new CardAiDataEnemy(), row, "Enemy"),
                    Our = Fill(new CardAiDataOur { Distance = Param(row, "OurDistance") }, row, "Our"),
                };
        return table;
    }

    /// <summary>0 for what is no number. The fraction may follow a comma.</summary>
    public static double StrToDouble(string value, bool allowNeg) =>
        double.TryParse(value.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out var number) && (number >= 0 || allowNeg) ? number : 0;

    static Dictionary<int, CardAiData> Read(string name) => Parse(Encoding.UTF8.GetString(ContentFolder.Bytes(name)));

    static T Fill<T>(T data, CsvRecord row, string whose) where T : CardAiDataCommon
    {
        data.Actors = Param(row, whose + "Actors");
        data.Hp = Param(row, whose + "Hp");
        data.Dmg = Param(row, whose + "Dmg");
        data.BulletDmg = Param(row, whose + "BulletDmg");
        data.Density = Param(row, whose + "Density");
        return data;
    }

    static CardAiParam Param(CsvRecord row, string name) =>
        new(StrToDouble(row[name + "Value"], allowNeg: false), StrToDouble(row[name + "Weight"], allowNeg: false));
}
