namespace Vorrak;

/// <summary>What players can show each other during a battle. The server knows the numbers.</summary>
public enum Emotions
{
    GoodLuck = 0,
    Hmm = 1,
    GoodGame = 2,
    Grrr = 3,
    Oops = 4,
    Thanks = 5,
    WellPlayed = 6,
    Lol = 7,
    MsgGrrr = 8,
    MsgHmm = 9,
    MsgWellPlayed = 10,
    MsgOops = 11,
}
