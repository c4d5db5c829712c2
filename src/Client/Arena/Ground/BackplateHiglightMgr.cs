namespace Vorrak;

/// <summary>Plates of light under actors. None is drawn yet.</summary>
public sealed class BackplateHiglightMgr : SubsystemMgrBase<BackplateHiglightMgr>
{
    public enum HIGHLIGHT_TYPE_ENUM { STANDART_BLUE, STANDART_RED, NONE, AUTO }
}
