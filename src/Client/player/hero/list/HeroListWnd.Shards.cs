namespace Client;

// The tab of the shards.
public sealed partial class HeroListWnd
{
    [Node("CentreNode/CellNode/ChipContent")] Node m_chipContent;
    [Node("CentreNode/CellNode/ChipContent/Node")] QorGridList m_chipgrid;
    [Node("CentreNode/CellNode/ChipContent/NoneGo")] Node m_noneGo;

    void ListenForShards()
    {
        Listen(Event.HEROCHIPSUC, ChipSuc);
    }

    void ShowShardsDot() => m_iconTab.UpdateTips(Shards, HeroListManager.Instance.getCanChips());

    void UpdateChips()
    {
        var shards = ItemManager.Instance.getAllItem((int)ItemDefine.ItemTabIndex.HERO_CHIP);
        shards.Sort(HeroShards.Compare);
        (m_chipgrid.Node.Active, m_noneGo.Active) = (shards.Count > 0, shards.Count == 0);
        if (shards.Count > 0) m_chipgrid.SetData([.. shards]);
    }

    void ChipSuc(int protoid)
    {
        PopWindowManager.Instance.OpenWithCloseCallBack("BarSingleDrawWnd", _ => Refresh(),
            [new BarDrawSingleData(BarDefine.BarDrawFromType.HEROCHIPS, protoid, HeroListManager.Instance.GetIsHadHeroProto(protoid))]);
        Refresh();

        void Refresh()
        {
            if (!IsDestroyed && m_currentTab == Shards) UpdateChips();
        }
    }
}
