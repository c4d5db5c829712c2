namespace Vantorel;

/// <summary>
/// Hears from the service that knows which link has brought a player to the game. There is none on a desktop; testers say these things by hand.
/// </summary>
public sealed class AppsFlyerTrackerCallbacks : MonoSingleton<AppsFlyerTrackerCallbacks>
{
    /// <summary>What led to the installation.</summary>
    [Given] public static Dictionary<string, string>? convertionObject { get; private set; }

    /// <summary>What has opened the game.</summary>
    [Given] public static Dictionary<string, string>? openObject { get; private set; }

    public static News<Dictionary<string, string>> onConvertionData { get; } = new();
    public static News<Dictionary<string, string>> onOpenData { get; } = new();

    public void didReceiveConversionData(string conversionData)
    {
        if (Read(conversionData) is { } map)
            onConvertionData.Tell(convertionObject = map);
    }

    [Given]
    public void onAppOpenAttribution(string validateResult)
    {
        if (Read(validateResult) is { } map)
            onOpenData.Tell(openObject = map);
    }

    // Of these the log is all that anybody wants.
    [Given] public void didReceiveConversionDataWithError(string error) => Say("got conversion data error = " + error);
    public void didFinishValidateReceipt(string validateResult) => Say("got didFinishValidateReceipt");
    public void didFinishValidateReceiptWithError(string error) => Say("got didFinishValidateReceiptWithError error = " + error);
    public void onAppOpenAttributionFailure(string error) => Say("got onAppOpenAttributionFailure error = " + error);
    public void onInAppBillingSuccess() => Say("got onInAppBillingSuccess");
    public void onInAppBillingFailure(string error) => Say("got onInAppBillingFailure error = " + error);

    static Dictionary<string, string>? Read(string text) => DictionaryUtils.ParseToDictionaryStringString(text);

    void Say(string what) => wzLog.Info(this, what);
}
