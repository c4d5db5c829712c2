namespace Vantorel.Engine;

/// <summary>
/// How a model is looked at for its portrait. In its text <c>portrait="30 14 1 .5"</c> says how far it is turned aside, from how high it
/// is seen, how close, and which part of its height is in the middle.
/// </summary>
readonly record struct PortraitView(float Aside, float Height, float Closeness, float Middle)
{
    public static PortraitView Of(ContentElement model) => model.Numbers("portrait", 28, 14, 1, 0.5f) is [var aside, var height, var closeness, var middle]
        ? new PortraitView(aside, height, closeness, middle)
        : throw model.Fault("portrait takes four numbers: aside, height, closeness, middle");
}
