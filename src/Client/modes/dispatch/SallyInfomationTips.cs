namespace Client;

public sealed class SallyInfomationTips : PlainTip
{
    public void setData(SallyInfoVo sallyinfo) => Show(Localized(sallyinfo.NameKey), "");
    protected override void Close() => TipsManager.Instance.DirectCloseSallyInfoTips();
}
