namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The width and height in which screens are laid out.</summary>
    public const float REFERENCE_WIDTH = 640;
    public const float REFERENCE_HEIGHT = 960;
    public const float REFERENCE_RATIO = REFERENCE_WIDTH / REFERENCE_HEIGHT;
    public const float TargetDPI = 300;
    public const int TargetFrameRate = 50;

    public const int OneSecond = 1;
    public const long OneSecondTicks = 1000;

    /// <summary>How long a message stays on the screen, in seconds.</summary>
    public const int MessageOnScreenTime = 3;

    // Seconds without a touch until the player is asked, and how exactly touches are remembered.
    public const float InactiveTimeout = 240;
    public const float InactiveLastTouchTimeout = 120;
    public const float LastTouchPrecision = 5;

    public const float ConnectionLostShowIconInterval = 3;
    public const float TopPreladerWaitTime = 5;
    public const float DELAY_FOR_SKIP_TUTORIAL = 13;

    /// <summary>How fast everything goes for a player in a hurry.</summary>
    public const float UI_ANIMATIONS_BOOST_SPEED = 5;

    // A key held down in a text field deletes again after the first, then after the second time.
    public const float BackspaceInStandaloneInputDelayBeforeFirstSymbolDeleting = .6f;
    public const float BackspaceInStandaloneDeletingInterval = .05f;

    // Pages of a chat's history that are fetched at once.
    public const int SQUAD_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_START = 10;
    public const int SQUAD_CHAT_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_WAITING_FOR_OPPONNET = 6;
    public const int GLOBAL_CHAT_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_WAITING_FOR_OPPONNET = 6;

    /// <summary>How many bytes of downloads are kept.</summary>
    public const int MAX_KESTRIX_CACHE_SIZE = 200 << 20;

    public const long CameraWaypointInterval = 500;
    public const int CellSizeUnit = 40;
    public const int DistanceAStarMultiplierInt = 100;
    public const float DistanceAStarMultiplierFloat = DistanceAStarMultiplierInt;
    public const int BIG_PRIME = 16769023;

    /// <summary>The item under which the player's own commands are configured.</summary>
    public const int CommandCenterCode = 40101;
    public const int MaterializationEmptyIconCode = 777;
    public const int CHARTBOOST_OBSTACLE_CODE = 91119;

    /// <summary>Projectiles that look different when the other crew has fired them.</summary>
    public static readonly IReadOnlySet<int> BulletsCodeSetWithSideDependPrefab = new HashSet<int> { 52016, 52028, 52029, 52037, 52040 };

    /// <summary>Tips that nobody needs after the tutorial, by their place among <see cref="HintsStrings.Hints"/>.</summary>
    public static readonly IReadOnlyList<int> TutorialOnlyHintIndexes = [0];

    /// <summary>How many tips, from the first, a player can follow in each arena. Those behind them speak of cards that wait further on.</summary>
    public static readonly IReadOnlyList<int> HintsKnownInArena = [24, 29, 30, 32, 34, 35, 36, 38, 38, 39];
}
