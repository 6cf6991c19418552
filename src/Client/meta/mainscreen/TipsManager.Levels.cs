namespace Client;

// The player's own progress.
public sealed partial class TipsManager
{
    readonly TipSlot<RoleUpLevelTips> m_roleupTips = new("Tips/RoleUpLevelTips", ui => ui.popWndLayer);

    public void DirecOpenRoleUplevelTips(int lastlevel, int newlevel) => m_roleupTips.Refill(panel => panel.setData([lastlevel, newlevel]));

    public void DirectCloseRoleUplevelTips()
    {
        m_roleupTips.Close();
        MainCharManager.Instance.OnLevelsRead();
    }
}
