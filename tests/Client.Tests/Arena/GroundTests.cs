/*
 * Checks the marks that lie on the ground under bodies and plates: who gets one, and how long it
 * stays after its owner has gone. Registering returns a key, and giving that key back only begins
 * the fade; the mark itself is dropped by later calls of Update. The tests pass the times to
 * Update themselves and read Count.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class GroundTests : EngineTest
{
    readonly ArenaBlobShadowMgr shadows;
    readonly BackplateHiglightMgr plates;

    public GroundTests()
    {
        Services.Start();
        (shadows, plates) = (ArenaBlobShadowMgr.instance, BackplateHiglightMgr.instance);
    }

    static SceneObject Body => Resources.Load<SceneObject>("50010")!.Copy();

    [Fact]
    public void A_shadow_fades_where_it_lay_while_its_owner_begins_anew()
    {
        var body = Body;
        var first = shadows.RegistryBlobShadowUser(50010, body, Vector3.Zero, false);
        shadows.UnregistryBlobShadowUser(first);
        var second = shadows.RegistryBlobShadowUser(50010, body, Vector3.UnitX, false);
        Assert.NotEqual(first, second);
        shadows.Update(0.5f);
        // The old shadow fades for about a second: after 0.5 both still lie there, after 1.1 only
        // the new one does.
        Assert.Equal(2, shadows.Count);
        shadows.Update(0.6f);
        Assert.Equal(1, shadows.Count);
        shadows.ClearAll();
        Assert.Equal(0, shadows.Count);
    }

    /// <summary>
    /// The same two registrations leave two particles with NONE and one with SIMPLE.
    /// </summary>
    [Theory]
    [InlineData(SHADOW_QUALITY_ENUM.NONE, 2)]
    [InlineData(SHADOW_QUALITY_ENUM.SIMPLE, 1)]
    public void Spots_are_painted_only_while_no_real_shadows_fall(SHADOW_QUALITY_ENUM quality, int marks)
    {
        GraphicSettingsMgr.SetShadowQuality(quality);
        // A light has no ring.
        shadows.RegistryBlobShadowUser(AI.SECONDARY_TOWER_CODE, Resources.Load<SceneObject>("510021")!.Copy(), Vector3.Zero, false);
        shadows.RegistryBlobShadowUser(50010, Body, Vector3.Zero, false);
        shadows.Update(0.1f);
        Assert.Equal(marks, Scene.First<ParticleSystem>()!.Count);
    }

    /// <summary>
    /// A key of 0 means that nothing was registered.
    /// </summary>
    [Fact]
    public void Who_has_no_body_has_no_shadow() => Assert.Equal(0, shadows.RegistryBlobShadowUser(1, new SceneObject(), Vector3.Zero, false));

    [Fact]
    public void A_plate_comes_and_goes_in_two_seconds()
    {
        var key = plates.RegistryUser(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.STANDART_RED, 2, Vector3.Zero);
        Assert.NotEqual(0, key);
        plates.Update(1);
        plates.UnregistryUser(key);
        // One second to come and one to go: after 0.9 the plate is still counted, after 1.1 it is
        // not.
        plates.Update(0.9f);
        Assert.Equal(1, plates.Count);
        plates.Update(0.2f);
        Assert.Equal(0, plates.Count);
        // AUTO is no kind that can be shown, so it is refused with an exception.
        Assert.Throws<ArgumentOutOfRangeException>(() => plates.RegistryUser(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.AUTO, 1, Vector3.Zero));
    }
}
