/*
 * Fills the template "KitModels" with live models and with pictures ordered from a pool. Build
 * gives the first two renderers an object each, then calls Ask for six icons. The pool answers Ask
 * through a callback, which puts the sprite on the child named after the icon's number.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Models in the interface: two that live, and icons that the pool has made of others.</summary>
public sealed class KitModels : ShotScene
{
    static readonly int[] Cards = [150010, 150036, 150012];

    public override string Name => "KitModels";
    public override double After => 6;

    public override void Build()
    {
        var placed = KitSheet.Place("KitModels");
        var views = new List<UIRenderer3D>();
        placed.GetAllBelow(views);
        // The order in which GetAllBelow lists the renderers decides which card goes where, and
        // the template must hold at least two.
        views[0].SetObjectToRender(CardRendererData.Of(150009)?.GetObjectToRenderer());
        views[1].SetObjectToRender(CardRendererData.Of(150014)?.GetObjectToRenderer());
        // Cards fill Icon1 to Icon3, as i + 1 turns index 0 into 1; the captain takes Icon4 to
        // Icon6.
        for (var i = 0; i < Cards.Length; i++)
            Ask(new() { CardCode = Cards[i], Width = 96, Height = 96 }, i + 1);
        var captain = new GetModelScreenshotInputData { HeroCardCodes = [155001, 155002, 155003], Width = 96, Height = 96 };
        Ask(captain, 4);
        Ask(captain with { Width = 48, Height = 48 }, 5);
        // Asks for the same codes and size as the line before, for another icon.
        Ask(captain with { Width = 48, Height = 48 }, 6);
        placed.GetBelow<UIHeroIconWidget>()!.Refresh(captain.HeroCardCodes);

        // The child is looked up only when the picture comes, and First throws if no child has
        // that name. A null picture sets the sprite to null.
        void Ask(GetModelScreenshotInputData wanted, int icon) => OneShotScreenshotsPool.get.RequestScreenshot(wanted, (picture, _) =>
            placed.Childrens().First(one => one.Name == $"Icon{icon}").Get<Image>()!.Sprite = picture?.Sprite);
    }
}
