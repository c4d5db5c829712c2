namespace Vorrak;

/// <summary>Shows that it charges. The main renderer tells it.</summary>
public interface IArenaChargeModeUser
{
    void SetChargeState(bool in_chargeEnable);
}
