namespace Vorrak;

/// <summary>Shows how hot its ray has become. The main renderer tells it each tick.</summary>
public interface IPrismaticRayUser
{
    void SetRayOverheatState(PrismaticStates in_state);
}
