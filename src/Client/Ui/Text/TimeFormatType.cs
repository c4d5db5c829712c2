namespace Vantorel;

/// <summary>How a label writes the time until or since something, from weeks (W) and days (D) down to seconds (S).</summary>
public enum TimeFormatType
{
    DHMSFirstTwoValuesNoZeros = 0,
    DHMSFirstTwoValuesNoZerosIncludeSeconds = 1,
    DHMSFirstTwoValuesNoZerosFullName = 2,
    DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds = 3,
    DHMSNoZeros = 4,
    DHMSNoZerosReturnThree = 5,
    DHMSNoZerosFullName = 6,
    DHMSNoZerosReturnThreeFullName = 7,
    DHMS = 8,
    DHMSReturnThree = 9,
    DHMSFullName = 10,
    DHMSReturnThreeFullName = 11,
    WDHMS = 12,
}
