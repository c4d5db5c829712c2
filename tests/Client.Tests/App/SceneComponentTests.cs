/*
 * Checks that a touch raised by the camera reaches an object's touch script only if its ray meets
 * the collider and no form is in front.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class SceneComponentTests : FormTest
{
    [Theory]
    [InlineData(0, false, 1)]
    [InlineData(5, false, 0)]
    [InlineData(0, true, 0)]
    public void A_thing_is_touched_where_the_ray_meets_it_and_no_form_is_in_front(float x, bool isOverForm, int touches)
    {
        var (thing, heard) = (new SceneObject("Thing"), 0);
        thing.Add<SphereCollider>();
        thing.Add<ObjColliderScript>().OnTouch.Subscribe(_ => heard++);
        ArenaTouchControl.IsOverGui = isOverForm;
        // The ray falls straight down from height 10: at x = 0 it meets the sphere at the origin,
        // at x = 5 it passes beside it.
        VorrakCamera.get.RaiseTouch(new(10, new(x, 0, 0), new Ray(new(x, 10, 0), -Vector3.UnitY)));
        ArenaTouchControl.IsOverGui = false;
        Assert.Equal(touches, heard);
    }
}
