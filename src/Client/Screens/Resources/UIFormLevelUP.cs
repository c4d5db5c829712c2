/*
 * Shows the player's new level, a tower model from the pool, and two rows that compare the tower's
 * hitpoints and damage with those of the level before. Refresh fills all this from UserInfo, so
 * the level must be set there first. The sparks follow in AfterFormOpened.
 */
using Vantorel.Engine;
using static Vorrak.InfoSetup.InfoData;

namespace Vantorel;

/// <summary>A new level, and how much stronger it makes the player's Watchlights.</summary>
public sealed class UIFormLevelUP : UIForm
{
    const string WatchlightModel = "LevelUpWatchlight";

    public readonly UIAction CloseEvent = new();

    public WzText LevelText = null!;
    public UIRenderer3D Tower = null!;
    public UITowerLevelUpProperty secondaryTowerHitpoints = null!, secondaryTowerDamage = null!;

    /// <summary>Sparks fly from the number when this is switched on.</summary>
    public SceneObject LevelUpEffect = null!;

    public void Refresh()
    {
        LevelText.text = L10N.ToDigitNumber(UserInfo.Instance.level);
        Tower.SetObjectToRender(ArenaObjectsPool.get.request_object(WatchlightModel));
        RefreshTower(AI.SECONDARY_TOWER_CODE, secondaryTowerHitpoints, secondaryTowerDamage);
    }

    public static void RefreshTower(int code, UITowerLevelUpProperty hitpoints, UITowerLevelUpProperty damage)
    {
        // A level without a config counts as 0 below, so the whole present value then appears as
        // growth.
        var (now, before) = (At(UserInfo.Instance.level), At(UserInfo.Instance.level - 1));
        SetupProperty(hitpoints, InfoType.Hitpoints, now?.Hitpoints ?? 0, before?.Hitpoints ?? 0);
        // Damage is read from the config that CheckActorConfigByBullet yields, not straight from
        // the tower's own.
        SetupProperty(damage, InfoType.Damage, CheckActorConfigByBullet(now)?.Damage ?? 0, CheckActorConfigByBullet(before)?.Damage ?? 0);

        ActorConfig? At(int level) => SharedBattleTables.Actors.GetActorConfig(code, level);
    }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        LevelUpEffect.Active = true;
    }

    static void SetupProperty(UITowerLevelUpProperty row, InfoType type, int now, int before)
    {
        // What stays as it was is nothing to celebrate.
        row.Object.Active = now != before;
        var property = InfoSetup.Get(type)!;
        (row.ProperyName.text, row.PropertyValueMain.text) = (property.GetName(), L10N.ToDigitNumber(now));
        // The plus sign is fixed text: 120 after 100 reads "+20".
        row.GrowCounterText.text = "+" + L10N.ToDigitNumber(now - before);
        FormUtility.SetImageFromAtlas(row.Icon, property.GetIcon());
    }
}
