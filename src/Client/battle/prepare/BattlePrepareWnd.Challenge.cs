namespace Client;

// The amulet, the cost of the battle, and the buttons for starting it and for going back.
public partial class BattlePrepareWnd
{
    [Node("rightbottom/challengeBtn")] Node m_challengeBtn;
    [Node("rightbottom/challengeBtn/btnLb")] UILabel m_challengeBtnLb;
    [Node("rightbottom/challengeBtn/cost")] Node m_costnode;
    [Node("rightbottom/challengeBtn/cost/costLb")] PriceLabel m_costLb;
    [Node("infonode/amuletnode")] Node m_amuletnode;
    [Node("infonode/amuletnode/bgsp")] Node m_amuletBtn;
    [Node("infonode/amuletnode/bgsp/iconsbgsp/iconsp")] UISprite m_amuletSp;
    [Node("infonode/amuletnode/bgsp/plusSp")] Node noAmulet;
    [Node("infonode/amuletnode/amuletLb")] UILabel m_amuletLb;

    /// <summary>The ID of the chosen amulet, or 0 if there is none.</summary>
    long m_amulet_itemid;

    protected override void registEvent()
    {
        m_challengeBtn.OnClick(OnClickChallenge);
        m_treatmentBtn.OnClick(OnClickQuickTreat);
        m_amuletBtn.OnClick(OnClickAmulet);
        SubscribeToHeroes();
        World.Ui.Touch.AnyPress += OnAnyPress;
        AtEnd(() => World.Ui.Touch.AnyPress -= OnAnyPress);
        Subscribe(Event.AMULETE_CHOOSE_CHANGE, amulet =>
        {
            m_amulet_itemid = amulet;
            _initAmulet();
        });
    }

    void _initAmulet()
    {
        m_amuletnode.Active = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.AMULET).Count > 0;
        var amulet = ItemManager.Instance.getItemData(m_amulet_itemid);
        (m_amuletSp.Node.Active, noAmulet.Active) = (amulet is not null, amulet is null);
        m_amuletLb.Text = amulet is null ? Text("BATTLE_PREPARE_AMULET_UN_CHOOSE_STR") : AmuletManager.Instance.getAmuleteName(amulet);
        if (amulet is not null) m_amuletSp.SpriteName = AmuletManager.Instance.getAmuleteMainSkillIcon(amulet.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
    }

    void OnClickAmulet() => PopWindowManager.Instance.open(WndNameDefine.AMULET_CHOOSE_WND, [m_amulet_itemid]);

    /// <summary>Shows the cost in stamina. Does not check whether the player has enough, since the server does that.</summary>
    void ShowCost()
    {
        m_costnode.Active = m_data.GetIsShowCostPhy();
        if (m_costnode.Active) m_costLb.Show(ResourceTypeDefine.PHYSICAL, m_data.GetCostPhyValue());
    }

    void OnClickChallenge()
    {
        if (m_hadchoosedheros.Count == 0) NotifyError("BATTLE_PREPARE_NO_CHOOSE_HERO");
        else if (CanBeTreated && GetChoosedIsHaveDeadHero())
            TreatManager.Instance.OfferInfirmary("HEROSTATTU_SERIOUSINJURY_1_STR", "EXPLORE_PREPARE_DEAD_NO_BUILDING_TIP");
        else if (CanBeTreated && GetChoosedIsHaveTreatingHero()) TreatManager.Instance.ShowCureTip();
        else Challenge();
    }

    void Challenge()
    {
        battle_location[] team = [.. slots.Where(static slot => slot.GetIsHadHeroData()).Select(static (slot, i) => new battle_location((byte)(i + 1), slot.p_herodata!.p_heroid))];
        m_data.Mode.RememberTeam(team);
        BattleManager.Instance.send_battle_start_c2s(team, m_amulet_itemid);
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        // Stops the countdown. A touch would stop it, but the back key does not count as one, so the battle could start while the player is asked
        // whether to leave.
        StopCountdown();
        if (!m_data.Mode.TryAskBeforeClosing()) m_data.Mode.Back(() => base.CloseWnd(formclickcloseBtn));
    }

    public override void CloseAllWnd()
    {
        if (!m_data.Mode.TryAskBeforeClosing())
        {
            base.CloseAllWnd();
            return;
        }
        SoundManager.Instance.playUIEffectSound("back.mp3");
        SoundManager.Instance.playSceneSound();
    }

    // If the team is the same as in the last battle, the battle starts automatically after a few seconds. Any touch stops this countdown

    const int CountdownSeconds = 3;

    const double LowHealthRatio = 0.5;

    /// <summary>The real time at which the battle starts automatically. Null if the battle only starts when the player presses the button.</summary>
    double? startTime;

    void BeginCountdown() => startTime = m_data.Mode.StartsByItself && IsSameTeam && !MayNeedHealing ? World.Clock.RealTime + CountdownSeconds : null;

    /// <summary>
    /// Whether the player may want to heal the team first, because the enemy is a boss or a hero has little health. In this case, the battle does not
    /// start automatically.
    /// </summary>
    bool MayNeedHealing => m_data.GetDifficultyType() is ModeStages.BossStage or ModeStages.DangerousStage
        || m_hadchoosedheros.Exists(static hero => hero.p_herodata is { } data && TreatManager.HealthFractionOf(data) < LowHealthRatio);

    /// <summary>Whether a different window is open above this one. The tutorial's finger does not count as a window.</summary>
    bool IsCovered => PopWindowManager.Instance.OpenWindowNames.LastOrDefault(static name => name != WndNameDefine.GUIDE_WND_NAME) != MyWndname;

    /// <summary>Whether the line-up is the same as in the last battle, or already contains all heroes that the player could choose.</summary>
    bool IsSameTeam => m_hadchoosedheros.Count > 0
        && (m_hadchoosedheros.Count == m_data.GetAllHeroDatas().Count || m_hadchoosedheros.Select(static hero => hero.p_heroid).SequenceEqual(m_data.Mode.LastTeam));

    void OnAnyPress(Node? touched, bool isPressed) => StopCountdown();

    void StopCountdown()
    {
        if (startTime is null) return;
        startTime = null;
        ShowChallengeLabel();
    }

    void ShowChallengeLabel(int seconds = 0)
    {
        var label = Text(m_data.GetIsPveBattle() ? "BATTLE_PREPARE_GO_BTN" : "BATTLE_PVP_PREPARE_GO_BTN");
        m_challengeBtnLb.Text = seconds > 0 ? $"{label} ({seconds})" : label;
    }

    protected override void OnUpdate()
    {
        if (startTime is not { } start) return;
        var left = start - World.Clock.RealTime;
        if (GuideManager.Instance.IsTeaching || IsCovered) StopCountdown();
        else if (left > 0) ShowChallengeLabel((int)Math.Ceiling(left));
        else
        {
            StopCountdown();
            OnClickChallenge();
        }
    }
}
