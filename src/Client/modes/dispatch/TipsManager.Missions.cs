/*
 * Opens and closes the tip about an errand's condition, using one shared slot, so every caller
 * works with the same SallyInfomationTips panel.
 */
namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<SallyInfomationTips> m_sallyinfoTip = new("Tips/SallyInfomationTips", ui => ui.tipsLayer);

    public void DirectOpenSallyInfoTips(SallyInfoVo sallyinfo, Vector3 tagpos, int posx, int posy) => m_sallyinfoTip.OpenOrUpdate(panel =>
    {
        panel.setData(sallyinfo);
        Place(panel, tagpos, 50, 50, posy);
    });

    public void DirectCloseSallyInfoTips() => m_sallyinfoTip.Close();
}
