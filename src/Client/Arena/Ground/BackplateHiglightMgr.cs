using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Plates of light under actors that scripts want to be noticed. They come and go slowly.</summary>
public sealed class BackplateHiglightMgr : SubsystemMgrBase<BackplateHiglightMgr>
{
    public enum HIGHLIGHT_TYPE_ENUM { STANDART_BLUE, STANDART_RED, NONE, AUTO }

    /// <summary>In parts of the whole a second.</summary>
    const float FADE_SPEED = 0.5f;

    static readonly int Tint = Shaders.Id("_Color");

    readonly Dictionary<int, Plate> plates = [];
    readonly List<int> gone = [];
    readonly PropertyBlock values = new();
    int lastKey;

    /// <summary>All plates, those too that are fading away.</summary>
    public int Count => plates.Count;

    /// <summary>Answers the key of the new plate; 0 when there is none to be had.</summary>
    public int RegistryUser(HIGHLIGHT_TYPE_ENUM in_type, float scale, Vector3 position)
    {
        var code = in_type switch
        {
            HIGHLIGHT_TYPE_ENUM.STANDART_BLUE => "backlight_blue",
            HIGHLIGHT_TYPE_ENUM.STANDART_RED => "backlight_red",
            _ => throw new ArgumentOutOfRangeException(nameof(in_type)),
        };
        if (ArenaObjectsPool.get.request_object(code, position, TurnOf(), activate: true) is not { } shown)
            return 0;
        shown.LocalScale = new Vector3(scale, 1, scale);
        var plate = new Plate(shown);
        Paint(plate);
        plates[++lastKey] = plate;
        return lastKey;
    }

    public void UnregistryUser(int key)
    {
        if (plates.TryGetValue(key, out var plate))
            plate.IsFading = true;
    }

    public void UpdateHighlightPosition(int key, Vector3 position)
    {
        if (plates.TryGetValue(key, out var plate))
            plate.Shown.Position = position;
    }

    public void Update(float seconds)
    {
        foreach (var (key, plate) in plates)
        {
            var opacity = Math.Clamp(plate.Opacity + (plate.IsFading ? -1 : 1) * FADE_SPEED * seconds, 0, 1);
            if (plate.IsFading && opacity == 0)
                gone.Add(key);
            if (opacity == plate.Opacity)
                continue;
            plate.Opacity = opacity;
            Paint(plate);
        }
        foreach (var key in gone)
        {
            plates.Remove(key, out var plate);
            ArenaObjectsPool.get.return_object_to_pool(plate!.Shown);
        }
        gone.Clear();
    }

    public void ClearAll()
    {
        foreach (var plate in plates.Values)
            ArenaObjectsPool.get.return_object_to_pool(plate.Shown);
        plates.Clear();
    }

    // Their patterns point to whoever watches, against the other marks on the ground.
    static Quaternion TurnOf() => Turn.FromEuler(0, MainRendererHelper.IsBlueMapSide ? -90 : 90, 0);

    void Paint(Plate plate)
    {
        values.Set(Tint, new Vector4(1, 1, 1, plate.Opacity));
        plate.Shown.GetBelow<Renderer>()?.SetBlock(values);
    }

    sealed class Plate(SceneObject shown)
    {
        public SceneObject Shown => shown;
        public float Opacity;
        public bool IsFading;
    }
}
