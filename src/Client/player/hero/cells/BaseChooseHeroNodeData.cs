namespace Client;

/// <summary>What a panel for choosing heroes shows and whom it tells. It changes both lists.</summary>
public sealed class BaseChooseHeroNodeData
{
    public List<BaseData> p_herodatas = [];
    public List<BaseData> p_hadchoosedheros = [];
    public Action<BaseData>? p_OnChooseHeroData;
    public ChooseCellType m_choosetype = ChooseCellType.CHOOSE;
    public bool p_isshowHp;
    /// <summary>Pick a hero whenever the list is filled.</summary>
    public bool p_ischosefirst;
    /// <summary>Show awakenings, and the copies that the next one needs.</summary>
    public bool p_showbreakNum;
    public HeroCellOpenType p_favortype = HeroCellOpenType.NORMAL;
}
