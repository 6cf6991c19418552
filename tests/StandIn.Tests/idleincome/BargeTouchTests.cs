using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class BargeTouchTests : HeroWindowFixture
{
    static BuildingCityManager Town => BuildingCityManager.Instance;

    static string LastTip => FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "";

    [Fact]
    public void Crew_earns_and_is_paid_whatever_the_device_clock_says()
    {
        Town.onClickBuilding(Town.GetAllBuildings().Find(static building => building.GetBuildingData().p_type == (int)BuildingDefine.BuildingType.BARGE)!);
        World.Run(40);
        Tap(UICenterManager.Instance.p_mainWnd!.Node, "shownode/allnode/buildingnode/actionnode/gatherBtn");
        var river = WaitForWindow(AUTO_BENEFIT_WND);
        Tap(river, "rightbottom/rightbottompos/changememberBtn");
        var choice = WaitForWindow(AUTO_BENEFIT_CHANGEMEMBER_WND);
        Tap(choice.GetAll<BaseHeroChooseCell>()[0].Node.Child("heropos"));
        Tap(choice, "leftbottom/bandlist/saveBtn");
        SpinUntil(static () => AutoBenefitManager.Instance.GetAllMembers().Count == 1, "the hero did not join the crew");
        river = WaitForWindow(AUTO_BENEFIT_WND);
        Assert.Single(river.GetAll<AutoBenefitFlyCell>());

        AdvanceClock(TimeSpan.FromDays(1), static () => AutoBenefitManager.Instance.IsBoathouseFull);
        Assert.Equal("The boathouse is full", river.Child("leftbottom/reward/nameLb").Get<Engine.UILabel>()!.Text);
        var (copper, earned) = (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ALPHA),
            AutoBenefitManager.Instance.GetCollectReward().Find(static reward => reward.protoid == ResourceTypeDefine.ALPHA)!.count);
        Tap(river, "leftbottom/reward/getRewardBtn");
        SpinUntil(static () => !AutoBenefitManager.Instance.GetIsHadCollectRewards(), "the income was not collected");
        Assert.Equal(copper + earned, MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ALPHA));
        Assert.Equal("All carried home", LastTip);

        Tap(river, "rightbottom/rightbottompos/autoBtn");
        Tap(WaitForWindow(AUTO_BENEFIT_FAST_WND), "shownode/bottom/getRewardBtn");
        SpinUntil(static () => !AutoBenefitManager.Instance.GetIsCanAutoBenefit(), "the extra hour was not used");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Ruined_landing_leads_to_its_repair()
    {
        Change(static role =>
        {
            var barge = role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.BARGE)!;
            barge.Level = 0;
            role.SendBuilding(barge);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.BARGE) is null, "the Barge is not ruined");
        AutoBenefitManager.Instance.OpenRiverWindow();
        Assert.Equal("Rebuild the Barge first. Boats need a landing.", LastTip);
        Assert.False(Windows.isOpen(AUTO_BENEFIT_WND));
    }
}
