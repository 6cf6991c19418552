/*
 * Fills the shard tab and keeps it up to date. UpdateChips shows the shards and remembers their
 * counts, and RefreshShards later compares the current counts with these to avoid needless
 * refills. ChipSuc presents a newly combined hero and then fills the list again.
 */
namespace Client;

public sealed partial class HeroListWnd
{
    [Node("CentreNode/CellNode/ChipContent")] Node m_chipContent;
    [Node("CentreNode/CellNode/ChipContent/Node")] QorGridList m_chipgrid;
    [Node("CentreNode/CellNode/ChipContent/NoneGo")] Node m_noneGo;

    [Node("CentreNode/CellNode/ChipContent/NoneGo/towersBtn")] Node toTowers;

    void SubscribeToShards()
    {
        Subscribe(Event.HEROCHIPSUC, ChipSuc);
        toTowers.OnClick(static () =>
        {
            if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_ADVENTURE, false))
                TaskManager.Instance.openOtherWnd(ItemSources.Towers, []);
        });
    }

    /// <summary>The number of shards of each kind when the list was last filled. If the numbers have changed, the list is filled again.</summary>
    int[] m_shownShards = [];

    void RefreshShards()
    {
        m_iconTab.UpdateTips(Shards, HeroListManager.Instance.getCanChips());
        // Counts of 30, 5 against a remembered 30, 4 cause a refill, as does a stack that was
        // added or used up. On other tabs nothing is lost, because choosing the shard tab fills
        // the list anyway.
        if (m_currentTab == Shards && !CountsOf(OwnedShards()).SequenceEqual(m_shownShards)) UpdateChips(fromStart: false);
    }

    static List<ItemVo> OwnedShards()
    {
        var shards = ItemManager.Instance.getAllItem((int)ItemDefine.ItemTabIndex.HERO_CHIP);
        shards.Sort(HeroShards.Compare);
        return shards;
    }

    static int[] CountsOf(List<ItemVo> shards) => [.. shards.Select(static shard => shard.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT))];

    void UpdateChips(bool fromStart = true)
    {
        var shards = OwnedShards();
        // Remembers the counts before the return for an empty list, so that the first new shard is
        // noticed as a change.
        m_shownShards = CountsOf(shards);
        (m_chipgrid.Node.Active, m_noneGo.Active) = (shards.Count > 0, shards.Count == 0);
        if (shards.Count == 0) return;
        if (fromStart) m_chipgrid.SetData([.. shards]);
        else m_chipgrid.SetData([.. shards], 0, false, false);
    }

    void ChipSuc(int protoid)
    {
        // The list is refreshed twice: at once behind the result window, and again when that
        // window closes.
        PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BAR_SINGLEDRAW_WND, _ => Refresh(),
            [new BarDrawSingleData(BarDefine.BarDrawFromType.HEROCHIPS, protoid, HeroListManager.Instance.GetIsHadHeroProto(protoid))]);
        Refresh();

        void Refresh()
        {
            // By the time the result window closes, this window may be gone or show another tab.
            if (!IsDestroyed && m_currentTab == Shards) UpdateChips();
        }
    }
}
