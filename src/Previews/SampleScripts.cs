namespace StandIn;

/// <summary>Opens windows that are empty until a script fills them. Fills them with sample data, in the same way as a script would.</summary>
public sealed class SampleScripts : IWindowSetup
{
    static readonly Dictionary<string, string> scripts = new()
    {
        [COMMON_BOX_REWARD_WND_WITH_RANDOM_NAME] = """
            patch(CommonBoxRewardWithRandomWnd, "getIsHaveRandomReward", function() return true end)
            patch(CommonBoxRewardWithRandomWnd, "getShowItemdata", function()
                local items = {}
                for i = 1, 3 do
                    items[i] = ItemVo()
                    items[i]:initDataByProtoId(i + 1, 5, 0)
                end
                return items
            end)
            """,
        [GAMESHARE_WND] = """
            patch(GameShareWnd, "initWnd", function(window)
                window.Node:Child("InfoNode/Node"):Get(QorGridList):SetData({ 1, 2, 3, 4 })
            end)
            patch(GameShareCell, "initCell", function(cell)
                cell.m_titleLb.Text = "Share your town"
                cell.m_desLb.Text = "Show a friend how it has grown."
                cell.m_btnLb.Text = "Share"
                local reward = ItemVo()
                reward:initDataByProtoId(2, 50, 0)
                cell.m_itemcell:SetData(reward)
            end)
            """,
        [RES_DETAIL_WND] = """
            patch(ResDetailWnd, "initWnd", function(window)
                window.Node:Child("contentview/content"):Get(QorGridList):SetData({ 3, 4, 5, 6 })
            end)
            patch(ResDetailCell, "SetData", function(cell, resource)
                call_base(ResDetailCell, "SetData", cell, resource)
                cell.Node:Child("resSp"):Get(UISprite).SpriteName = ItemUtil.getRespath(resource)
                cell.Node:Child("resLb"):Get(UILabel).Text = "12,000"
                cell.Node:Child("productionLb"):Get(UILabel).Text = "240"
            end)
            """,
    };

    public bool CanOpen(string window) => scripts.ContainsKey(window);

    public void Open(StandInHost host, string window, string arguments)
    {
        GameStart.Instance.RunScript(scripts[window]);
        WindowSetups.Open(window, arguments);
    }
}
