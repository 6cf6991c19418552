namespace Client;

/// <summary>The contents and callback of a panel for choosing heroes. The panel changes both lists.</summary>
public sealed class BaseChooseHeroNodeData
{
    public List<BaseData> p_herodatas = [];
    public List<BaseData> p_hadchoosedheros = [];
    public Action<BaseData>? p_OnChooseHeroData;
    public ChooseCellType m_choosetype = ChooseCellType.CHOOSE;
    public bool p_isshowHp;
    /// <summary>Picks a hero whenever the list is filled.</summary>
    public bool p_ischosefirst;
    /// <summary>Shows awakenings and the copies needed for the next one.</summary>
    public bool p_showbreakNum;
    public HeroCellOpenType p_favortype = HeroCellOpenType.NORMAL;
}
