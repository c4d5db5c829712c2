using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Makes an arena's scenery react: to where the arena is shown, to the phases of the battle, and to two moments in it.
/// It sits on the arena's template; arenas with something of their own that moves have a class of their own.
/// </summary>
public class ArenaSceneViewControllerBase : Component
{
    public enum ArenaViewModeEnum { LOBBY, BATTLE, FORM_ARENA_INFO }

    public enum BattlePhaseEnum { Normal, EnergySpeedUp, Countdown, Overtime, AfterOvertimeCountdown, End }

    public enum BattleEventEnum { FIRST_CARD_WAS_USED, SIDE_TOWER_DESTROY }

    const string TRAINING_MARKER_PREFAB_NAME = "TraningMarkers";
    const string HERO_PLATE_PREFAB_NAME = "HeroPlate";
    const string BanksModel = "terrace", ToyBanksModel = "toyterrace";

    TraningMarkerViewController? markers;
    SceneObject? heroPlate;
    bool usesMarkers;

    /// <summary>The last one that the battle has told of.</summary>
    [Given] public BattlePhaseEnum CurrentPhase { get; private set; }

    /// <summary>Clouds, ships and other islands. On the map, where it stands among all others, it has none.</summary>
    public SceneObject? Surroundings;

    /// <summary>Shafts and breaths of light, which are right only for who looks down at the field.</summary>
    public SceneObject? Sun;

    /// <summary>The ground on which both sides stand. The map shows it as a toy with fewer edges.</summary>
    public ModelRenderer? Banks;

    /// <summary>Its painted top.</summary>
    public ModelRenderer? Floor;

    /// <summary>What is shown in some places only.</summary>
    public ArenaDependOfModeElement[] DependOfModeElementsArray = [];

    public sealed class ArenaDependOfModeElement
    {
        public SceneObject GameObj = null!;
        public bool OnLobby, OnBattle, OnArenaInfo;
    }

    /// <summary>The arena has just been placed.</summary>
    public virtual void OnInstantiate(ArenaViewModeEnum in_arenaViewMode)
    {
        heroPlate ??= TakePart(HERO_PLATE_PREFAB_NAME);
        OnChangeArenaViewModeImpl(in_arenaViewMode);
    }

    public void OnChangeArenaViewMode(ArenaViewModeEnum in_arenaViewMode) => OnChangeArenaViewModeImpl(in_arenaViewMode);

    /// <param name="in_instantly">Nothing leads over from the phase before.</param>
    public virtual void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly) => CurrentPhase = in_battlePhase;

    public virtual void OnBattleEvent(BattleEventEnum in_event) { }

    /// <summary>Shows lines and spots on the ground for those who learn the game.</summary>
    public void UseTraningMarkersOnGround(bool in_use, bool in_instantly)
    {
        if (in_use == usesMarkers)
            return;
        usesMarkers = in_use;
        if (in_use)
        {
            var taken = TakePart(TRAINING_MARKER_PREFAB_NAME);
            markers = taken?.Get<TraningMarkerViewController>();
            if (markers == null)
                ArenaObjectsPool.get.return_object_to_pool(taken);
            markers?.Show(in_instantly);
            return;
        }
        markers?.Hide(in_instantly);
        markers = null;
    }

    /// <summary>Where it is shown.</summary>
    protected ArenaViewModeEnum ViewMode { get; private set; }

    protected virtual void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        ViewMode = in_arenaViewMode;
        var isToy = in_arenaViewMode == ArenaViewModeEnum.FORM_ARENA_INFO;
        Surroundings?.Active = !isToy;
        Banks?.Model = isToy ? ToyBanksModel : BanksModel;
        foreach (var element in DependOfModeElementsArray)
            element.GameObj.Active = in_arenaViewMode switch
            {
                ArenaViewModeEnum.LOBBY => element.OnLobby,
                ArenaViewModeEnum.BATTLE => element.OnBattle,
                ArenaViewModeEnum.FORM_ARENA_INFO => element.OnArenaInfo,
                _ => false,
            };
    }

    protected override void OnDestroyed()
    {
        UseTraningMarkersOnGround(in_use: false, in_instantly: true);
        ArenaObjectsPool.get.return_object_to_pool(heroPlate);
        heroPlate = null;
    }

    SceneObject? TakePart(string code)
    {
        if (ArenaObjectsPool.get.request_object(code) is not { } part)
            return null;
        ObjectLayer.SetLayerForObject(part, Object.Layer, includeChildren: true);
        TransformHelper.LinkAndResetTransform(Object, part);
        return part;
    }
}
