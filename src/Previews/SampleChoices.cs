using static Client.Texts;

namespace StandIn;

public sealed class SampleChoices() : Showcase(new()
{
    [BOARD_GIRL_WND] = static () => [HeroListManager.Instance.getAllHeroData(), OpenHeroOnlyList.BoardGirl, HeroListManager.Instance.getAllHeroData()[0]],
    [FRAMENITEM_WND] = NewFrame,
    [CUSTOMERSERVER_WND] = static () => [Enum.GetValues<CustomerType>().Select(static type => new CustomerData(type, $"CUSTOMSERVER_TYPE_STR_{(int)type}")).ToList()],
    [TERMINFO_WND] = static () => [Text("SETTING_SERVICE_STR"), Text("SERVERTERMINFO_INFO_STR")],
    [TERMTABINFO_WND] = static () => ["SETTING_PROVISION_STR", new[] { "SETTING_SERVICE_STR", "SETTING_PRIVACY_STR" }, new[] { "SERVERTERMINFO_INFO_STR", "PERVATETERMINFO_INFO_STR" }],
    [NOTICEINFO_WND] = static () => [new NoticeVo { title = Text("NEWS_1_TITLE"), context = Text("NEWS_1_TEXT"), showtime = "2026-12-24" }],
    [NEW_FUNC_OPEN_NAME] = static () => [FunctionOpenDefine.FUNC_LINKAGE, null],
    [MALLINFO_WND] = static () => [new MallInfoData(Bandages, 5, ResourceTypeDefine.GOLD, 0, static _ => { }, "", "", Price, MallInfoType.Mall, "")],
    [COMMON_SHOP_WND] = static () => [MallType.HONOR],
    [BUY_RESON_WND_NAME] = static () => [ResourceTypeDefine.PHYSICAL],
    [BUY_ACTIVE_WND_NAME] = static () => [ResourceTypeDefine.ACHIEVEPOINT],
    [NORMALCHARGE_WND] = static () => [84L, 66L],
    [PAYCHARGE_WND] = static () => [84L, 66L],
    [CHARGE_SUC_WND] = static () => [2],
    [COMMON_DIALOG] = static () => [new DialogVo { info = Text("MAIL_LANGUAGE_DELETE_ALL_TIP_STR"), dialogType = DialogManager.DIALOG_TYPE_COMMON }],
    [COMMON_CHARGE_WND] = static () => [false],
    [MULTI_USE_WND] = static () => [new MultiUseVo { p_type = 1, p_titleStr = Text("ITEM_1001_NAME"), p_haveNum = 40, p_useLimitNum = 40 }],
    [EXPLAIN_WND] = static () => [(int)ExplainDefine.ExplainType.MIRROR],
    [COMMON_BOX_REWARD_WND_NAME] = static () => [1, sampleRewards],
    [BOX_REWARD_SUCCESS_WND] = static () => [new BoxSuccessWndData(0, sampleRewards)],
    [COMMON_PASS_SUCCESS_WND] = static () => [new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, 103)],
    [PREVIEW_WND] = static () => [MINIGFAMETYPE.STONEFALL],
    [EXPLORE_CAHPTER_WND] = static () => [0],
    [EXPLORE_LEVELINFO_WND] = static () => [WoodsLevel],
    [EXPLORE_SWEEP_WND] = static () => [WoodsLevel],
    [EXPLORE_LUCKSTARINFO_WND] = static () => [HeroListManager.Instance.getAllHeroData().Take(3).Select(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)).ToList()],
    [SCENARIOTALK_WND_NAME] = static () => [1001102],
    [SCENARIO_OPTION_WND] = static () => [talk_show_config.Instance._table.First(static line => option_show_config.Instance.FindById(line.option_id) is { options.Length: > 0 })],
    [TALK_LOG_WND] = static () => [talk_show_config.Instance._table.Where(static line => line.who_say == (int)ScenarioTalkDefine.TalkOpenType.LEFT).Take(8).Select(TalkEntryOf).ToList()],
})
{
    const int Frame = 16002, Bandages = Things.Bandage, Price = 90, WoodsLevel = 2003;

    static readonly rw[] sampleRewards = [new(ResourceTypeDefine.GOLD, 60, 0), new(Things.TavernTicket, 2, 0), new(Things.HoneyCake, 3, 0)];

    static object?[] NewFrame()
    {
        var frame = new ItemVo();
        frame.initDataByProtoId(Frame, 0, 0);
        return [frame];
    }

    static TalkVo TalkEntryOf(talk_show_configItem line)
    {
        var speaker = servant_hero_proto.Instance.FindById(line.actor_id);
        return new(Text(speaker?.namekey), scenario_localization.Instance.Find(line.word)?.word ?? "", model_config.Instance.FindById(speaker?.resId ?? 0)?.head_icon ?? "");
    }
}
