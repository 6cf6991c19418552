namespace Client;

// The player's own progress.
public sealed partial class TipsManager
{
    readonly TipSlot<RoleUpLevelTips> m_roleupTips = new("Tips/RoleUpLevelTips", ui => ui.popWndLayer);

    public void DirecOpenRoleUplevelTips(int lastlevel, int newlevel) => m_roleupTips.Refill(panel => panel.setData([lastlevel, newlevel]));

    public void DirectCloseRoleUplevelTips() => m_roleupTips.Close();

    /// <summary>The player has had time for the news, or has put them away. Where the session ends meanwhile, they come again.</summary>
    internal void OnLevelsRead()
    {
        if (m_roleupTips.IsOpen) MainCharManager.Instance.OnLevelsRead();
    }
}
