namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<RoleUpLevelTips> m_roleupTips = new("Tips/RoleUpLevelTips", ui => ui.popWndLayer);

    public void DirecOpenRoleUplevelTips(int lastlevel, int newlevel) => m_roleupTips.OpenOrUpdate(panel => panel.setData([lastlevel, newlevel]));

    public void DirectCloseRoleUplevelTips() => m_roleupTips.Close();

    /// <summary>
    /// Marks the new levels as announced, once the player has had time to read about them or has closed the window. If the session ends before that,
    /// they are announced again.
    /// </summary>
    internal void OnLevelsRead()
    {
        if (m_roleupTips.IsOpen) MainCharManager.Instance.OnLevelsRead();
    }
}
