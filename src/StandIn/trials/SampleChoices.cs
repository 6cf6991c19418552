using Client;
using static Client.Texts;
using static Client.WndNameDefine;

namespace StandIn;

/// <summary>Windows that show what somebody has chosen or been given just before. Arguments of one's own are taken instead.</summary>
public sealed class SampleChoices : ITrial
{
    const int Frame = 32002, Bandages = Things.Bandage, Price = 90;

    static readonly Dictionary<string, Func<object?[]>> choices = new()
    {
        [BOARD_GIRL_WND] = static () => [HeroListManager.Instance.getAllHeroData(), OpenHeroOnlyList.BoardGirl, HeroListManager.Instance.getAllHeroData()[0]],
        [FRAMENITEM_WND] = NewFrame,
        [CUSTOMERSERVER_WND] = static () => [Enum.GetValues<CustomerType>().Select(static type => new CustomerData(type, $"CUSTOMSERVER_TYPE_STR_{(int)type}")).ToList()],
        [TERMINFO_WND] = static () => [Text("SETTING_SERVICE_STR"), Text("SERVERTERMINFO_INFO_STR")],
        [TERMTABINFO_WND] = static () => ["SETTING_PROVISION_STR", new[] { "SETTING_SERVICE_STR", "SETTING_PRIVACY_STR" }, new[] { "SERVERTERMINFO_INFO_STR", "PERVATETERMINFO_INFO_STR" }],
        [NOTICEINFO_WND] = static () => [new NoticeVo { title = Text("NEWS_1_TITLE"), context = Text("NEWS_1_TEXT"), showtime = "2026-12-24" }],
        [NEW_FUNC_OPEN_NAME] = static () => [FunctionOpenDefine.FUNC_LINKAGE, null],
        [MALLINFO_WND] = static () => [new MallInfoData(Bandages, 5, ResourceTypeDefine.GOLD, 0, null, "", "", Price, MallInfoType.Mall, "")],
        [COMMON_SHOP_WND] = static () => [MallType.HONOR],
        [BUY_RESON_WND_NAME] = static () => [ResourceTypeDefine.PHYSICAL],
        [BUY_ACTIVE_WND_NAME] = static () => [ResourceTypeDefine.ACHIEVEPOINT],
        [NORMALCHARGE_WND] = static () => [84L, 66L],
        [PAYCHARGE_WND] = static () => [84L, 66L],
        [CHARGE_SUC_WND] = static () => [2],
    };

    static object?[] NewFrame()
    {
        var frame = new ItemVo();
        frame.initDataByProtoId(Frame, 0, 0);
        return [frame];
    }

    public bool Leads(string window) => choices.ContainsKey(window);

    public void Open(StandInHost host, string window, string arguments)
    {
        if (arguments.Length == 0) PopWindowManager.Instance.open(window, choices[window]());
        else GameStart.Instance.RunScript($"PopWindowManager.Instance:open('{window}', {{ {arguments} }})");
    }
}
