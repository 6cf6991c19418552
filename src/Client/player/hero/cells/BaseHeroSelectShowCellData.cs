namespace Client;

/// <summary>A position in a line-up.</summary>
public sealed class BaseHeroSelectShowCellData(int index)
{
    public int p_index = index;
    public BattleheroStatusVo? p_herodata;

    public void AddHeroData(BattleheroStatusVo hero) => p_herodata = hero;

    public void RemoveHeroData() => p_herodata = null;

    public bool GetIsHadHeroData() => p_herodata is not null;

    public BaseData? GetHeroData() => p_herodata?.p_herodata;
}
