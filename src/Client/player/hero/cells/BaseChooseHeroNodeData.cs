namespace Client;

/// <summary>The contents and callback of a panel for choosing heroes. The panel changes both lists.</summary>
public sealed class BaseChooseHeroNodeData
{
    public List<BaseData> p_herodatas = [];
    public List<BaseData> p_hadchoosedheros = [];
    public Action<BaseData>? p_OnChooseHeroData;
    public ChooseCellType m_choosetype = ChooseCellType.CHOOSE;
    public bool p_isshowHp;
    /// <summary>
    /// Whether to select the first available hero automatically when the list is filled. If a hero was already selected and is still in the list,
    /// that hero stays selected.
    /// </summary>
    public bool p_ischosefirst;
    /// <summary>Whether to show each hero's awakenings, and how many other heroes of the same kind the next awakening uses up.</summary>
    public bool p_showbreakNum;
    public HeroCellOpenType p_favortype = HeroCellOpenType.NORMAL;
}
