/*
 * Presents the reward for the first purchase and lets the player collect it or go to the shop.
 * OnArguments finds the reward row and the hero in it, and the later steps build the name, picture
 * and item slots from these two fields. UpdateCharge sets the button, its effect and the texts
 * from the state in ChargeManager, on opening and on FIRST_CHARGEEVENT. While m_showlimit is set,
 * OnUpdate keeps the countdown on the button current. Once the reward has been collected,
 * UpdateCharge closes the window.
 */
using static Shared.ChargeDefine;

namespace Client;

/// <summary>The reward for the first purchase: a hero and up to three items.</summary>
public sealed partial class FirstChargeWnd : BaseWnd
{
    const float oncetime = 1;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node] UILabel TitleLb;
    [Node] UILabel testdesLb;
    [Node("DesNode/des3Lb")] UILabel m_rewardLb;
    [Node("DesNode/des4Lb")] UILabel m_laterLb;
    [Node("RewardList/BtnNode")] UISprite m_btn;
    [Node("RewardList/BtnNode/Effect")] UIEffect m_effect;
    [Node("RewardList/BtnNode/Label")] UILabel m_btnLb;
    [Node("RewardList/Reward/{0..2}")] Node[] m_itemcellGos;
    [Node("HeroList/heroSp")] UISprite m_heroSp;
    [Node("HeroList/bg1/NameLb")] UILabel m_nameLb;
    [Node("HeroList/bg1/bg3")] Node m_heroBtn;

    first_charge_protoItem? m_protodata;
    QorPlayAnimtion m_animation = null!;
    int m_heroprotoid;
    bool m_showlimit;
    float nowtime;

    static ChargeManager Charges => ChargeManager.Instance;

    string HeroName => Text(HeroUtil.Row(m_heroprotoid)?.namekey);

    protected override void OnArguments()
    {
        m_protodata = ChargeManager.FirstPurchaseReward;
        // Follows two tables: the first number of the first reward is an item id, and the first
        // number in that item's use_param is the hero id. With the reward [5001, 1] and use_param
        // [12] for item 5001, the result is 12. A missing row or an empty list gives 0.
        m_heroprotoid = m_protodata?.rewards is [{ list: [var card, ..] }, ..] && item_proto.Instance.FindById(card)?.use_param is [{ list: [var hero, ..] }, ..] ? hero : 0;
    }

    protected override void init() => m_animation = Node.Add<QorPlayAnimtion>();

    protected override void initFixLb()
    {
        testdesLb.Text = MallManager.Instance.IsCloseTest() ? Text("MALL_TEST_DES_STR") : "";
        m_rewardLb.Text = Text("FIRSTCHARGE_REWARD1_STR", HeroName);
    }

    protected override void registEvent()
    {
        m_btn.Node.OnClick(OnclickPrice);
        m_heroBtn.OnClick(OnclickHeroInfo);
        ShowRewards();
        Subscribe(Event.FIRST_CHARGEEVENT, UpdateCharge);
    }

    protected override void initWnd()
    {
        m_animation.PlayAndReset("FirstChargeWnd_jin");
        m_nameLb.Text = HeroName;
        if (model_config.Instance.FindById(HeroUtil.Row(m_heroprotoid)?.resId ?? 0)?.role_path is { Length: > 0 } modelName)
            m_heroSp.SpriteName = $"left_{modelName}";
        UpdateCharge();
    }

    /// <summary>Shows all rewards except the first one, which is the hero. The window shows the hero separately.</summary>
    void ShowRewards()
    {
        var rewards = ItemRow.Items(m_protodata?.rewards);
        foreach (var (i, slot) in m_itemcellGos.Index())
        {
            // Slot i shows reward i + 1. With three rewards, slots 0 and 1 show rewards 1 and 2,
            // and slot 2 is hidden.
            slot.Active = i + 1 < rewards.Count;
            if (slot.Active) m_itemcellGo.Create(slot).Add<BaseItemCell>().SetData(rewards[i + 1]);
        }
    }

    void UpdateCharge()
    {
        var state = (FirstChargeState)Charges.getFirstChargeState();
        if (state == FirstChargeState.HADGETFIRSTCHARGE)
        {
            m_showlimit = false;
            // Calls the base method directly, which skips the closing animation of the override.
            base.CloseWnd(false);
            return;
        }
        var (isReady, left) = (state == FirstChargeState.HAVEFIRSTCHARGE, Charges.getFirstChageFirstTime());
        // The countdown runs only while no reward is ready and time is left.
        m_showlimit = !isReady && left > 0;
        m_effect.Node.Active = isReady;
        if (isReady) m_effect.play();
        m_laterLb.Text = Text(isReady ? "FIRSTCHARGE_READY_STR" : "FIRSTCHARGE_REWARD2_STR");
        m_btn.SpriteName = isReady ? "anniu_3" : "anniu_2";
        m_btnLb.Text = isReady ? Text("TASK_COMPLETE_STR") : m_showlimit ? ServerDataTimeManager.Instance.getHaveDayInfoTime(left)
            : Text(Charges.OpenDocharge() ? "FIRSTCHARGE_BTNDES_STR" : "FIRSTCHARGE_PACKS_STR");
    }

    protected override void OnUpdate()
    {
        if (!m_showlimit) return;
        // Time is added after this check. With steps of 0.4, nowtime reaches 1.2 in the third
        // frame, and the text changes in the fourth.
        if (nowtime >= oncetime)
        {
            var left = Math.Max(0, Charges.getFirstChageFirstTime());
            m_showlimit = left > 0;
            m_btnLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
            nowtime = 0;
        }
        nowtime += World.Clock.Delta;
    }

    static void OnclickPrice()
    {
        if (Charges.getTipVisible()) Charges.send_charge_first_rewards_c2s();
        else ChargeManager.OpenShop();
    }

    void OnclickHeroInfo()
    {
        if (HeroUtil.Row(m_heroprotoid) is not null) HeroInfoManager.ShowGeneralInfo(BaseData.OfHero(m_heroprotoid));
    }

    /// <summary>
    /// The window closes only after the animation, which gets base.CloseWnd as its callback.
    /// </summary>
    public override void CloseWnd(bool formclickcloseBtn) => m_animation.Play("FirstChargeWnd_guan", () => base.CloseWnd(formclickcloseBtn));
}
