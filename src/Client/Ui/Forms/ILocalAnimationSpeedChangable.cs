namespace Vantorel;

/// <summary>Moves by itself, and can be hurried: screens set 5 when the player is impatient, and 1 again afterwards.</summary>
public interface ILocalAnimationSpeedChangable
{
    void ChangeSpeed(float speed);
}
