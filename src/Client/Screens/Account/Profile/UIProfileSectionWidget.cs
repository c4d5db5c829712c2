namespace Vantorel;

/// <summary>A heading with figures under it.</summary>
public sealed class UIProfileSectionWidget : UIScrollItem<ProfileSectionData>
{
    public WzText SectionName = null!;

    /// <summary>As many as a section has at most.</summary>
    public List<UIProfileProperty> PropertiesLayout = [];

    protected override void Show(ProfileSectionData data)
    {
        SectionName.text = data.SectionName;
        for (var i = 0; i < PropertiesLayout.Count; i++)
        {
            PropertiesLayout[i].Object.Active = i < data.properties.Count;
            if (i < data.properties.Count)
                PropertiesLayout[i].RefreshBase(data.properties[i]);
        }
    }
}
