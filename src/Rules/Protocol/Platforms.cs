namespace Vantorel;

/// <summary>The shops and systems that a build can be made for. Requests carry the name, rules the number.</summary>
public enum Platforms
{
    unknown = 0,
    iphone = 1,
    android = 2,
    canvas = 3,
    editor = 4,
    standalone = 5,
    win8 = 6,
    amazon = 7,
    samsung = 8,
    tstore = 9,
    steam = 10,
    brevanta = 11,
    iphone_tamsol = 12,
    android_tamsol = 13,
    mac_appstore = 14,
    brevanta_korea = 15,
}
