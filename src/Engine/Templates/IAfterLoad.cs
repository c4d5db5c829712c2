namespace Vantorel.Engine;

/// <summary>Hears when all fields have been filled from the template, before anything is created.</summary>
public interface IAfterLoad
{
    void AfterLoad();
}
