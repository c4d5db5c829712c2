using Vantorel.Engine;

namespace Vantorel;

/// <summary>All widgets on one sheet, some of them under the pointer or pressed.</summary>
public sealed class KitSheet : ShotScene
{
    public override string Name => "Kit";

    public override void Build()
    {
        Services.Start();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Orthographic = true;
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        var sheet = Resources.Load<SceneObject>(nameof(KitSheet))!.Copy(canvas.Object);
        sheet.Active = true;
        sheet.GetBelow<TextField>()!.Activate();
        foreach (var one in sheet.Childrens().Where(one => one.Name is "Over" or "Down"))
        {
            var button = one.Get<WZ_Btn>()!;
            button.OnPointerEnter(new PointerEvent());
            if (one.Name == "Down")
                button.OnPointerDown(new PointerEvent());
        }
    }
}
