namespace Client;

// Lets the player choose the heroes for an errand, and shows the team's chances, time and price.
public sealed partial class SallyInfoWnd
{
    const int HERO_WIDTH = 195;

    static readonly Color EnoughColor = new(88, 215, 102);

    [Node("SallyHadChooseCell")] Node hadChooseCell;
    [Node("SallyEmptyCell")] Node emptyCell;
    [Node("infonode/heronode/titleLb")] UILabel forceLb;
    [Node("infonode/heronode/taskrate/taskstrLb")] UILabel taskstrLb;
    [Node("infonode/heronode/taskrate/taskrateLb")] UILabel taskrateLb;
    [Node("infonode/heronode/taskrate/ratebar")] UIProgressBar rateBar;
    [Node("infonode/heronode/taskrate/ratebar/foreSp")] UISprite rateFill;
    [Node("infonode/heronode/heropos")] Node heropos;
    [Node("infonode/rewardnode/normalpos/ratenode/rateLb")] UILabel normalRateLb;
    [Node("infonode/rewardnode/extrapos/ratenode/rateLb")] UILabel extraRateLb;
    [Node("infonode/actionnode/timenode/timeLb")] UILabel timeLb;
    [Node("infonode/actionnode/goBtn")] Node goBtn;
    [Node("infonode/actionnode/goBtn/cost/costsp")] Node costsp;
    [Node("infonode/actionnode/goBtn/cost/costLb")] PriceLabel costLb;

    readonly List<BaseData> m_hadchoosedheros = [];
    NodePool? emptySlots, team;

    List<long> ChosenIds => m_hadchoosedheros.ConvertAll(IdOf);

    static long IdOf(BaseData hero) => hero.getValueInt64(ATTR_ID);

    public bool GetIsHadChoosedHeroId(long heroId) => m_hadchoosedheros.Exists(hero => IdOf(hero) == heroId);

    public bool GetIsMeetCondition(SallyInfoVo condition) => condition.IsMetBy(m_hadchoosedheros);

    public bool GetIsCanShowSkill(BaseSkillData skill) =>
        m_data.p_infos.Exists(condition => !condition.IsHidden && condition.p_ids.Contains(skill.m_skillId) && skill.m_skilllevel >= condition.p_level);

    public void OnChooseCell(BaseData hero) => OnChooseCellByType(hero, false);

    /// <param name="isauto">Whether the game chooses the hero automatically. If so, the player is not asked anything.</param>
    public void OnChooseCellByType(BaseData hero, bool isauto)
    {
        var id = IdOf(hero);
        if (GetIsHadChoosedHeroId(id)) OnChooseHeroData(hero);
        else if (SallyManager.Instance.GetHeroIsInSally(id))
        {
            if (!isauto) SallyManager.Instance.ShowPullOutTip(id);
        }
        else if (isauto) OnChooseHeroData(hero);
        else HeroListManager.Instance.ClickHeroStateCell(hero, () => AddToTeam(hero), false, ExploreState: true, CureState: true, SallyState: false, RoomState: false);
    }

    /// <summary>Adds or removes the hero. Returns false if the team is full.</summary>
    public bool OnChooseHeroData(BaseData hero)
    {
        if (m_hadchoosedheros.RemoveAll(chosen => IdOf(chosen) == IdOf(hero)) == 0)
        {
            if (m_hadchoosedheros.Count >= m_protodata.limit_nums)
            {
                Notify("SALLY_HAD_CHOOSE_NUM_OVER");
                return false;
            }
            m_hadchoosedheros.Add(hero);
        }
        (m_herogrid.GetCellById(IdOf(hero)) as SallyChooseCell)?.UpdateChooseState();
        OnChooseNumsChange();
        return true;
    }

    static bool IsAvailable(long hero) =>
        HeroListManager.Instance.GetHeroStatu(hero, null) is HeroDefine.HeroStatu.SeriousInjury or HeroDefine.HeroStatu.Room or HeroDefine.HeroStatu.Normal;

    /// <summary>If the hero is already in the team for another errand, asks the player first.</summary>
    void AddToTeam(BaseData hero)
    {
        if (SallyManager.Instance.GetSallyLevelDataHeroIsInPredestine(IdOf(hero)) is not { } other || other.p_id == m_data.p_id)
        {
            OnChooseHeroData(hero);
            return;
        }
        DialogManager.Instance.showDialog(Text("SALLY_CANNOT_GO_RESION_11"), _ =>
        {
            other.RemoveHeroId(IdOf(hero));
            OnChooseHeroData(hero);
        });
    }

    void ShowEmptySlots()
    {
        emptySlots ??= new NodePool(() =>
        {
            var slot = emptyCell.Clone(heropos);
            slot.Child("herobgSp").OnClick(static () => Notify("SALLY_HERO_NEED_SHANGZHEN_STR"));
            return slot;
        });
        emptySlots.Show(m_protodata.limit_nums, static (slot, i, _) => slot.LocalPosition = new(HERO_WIDTH * i, 0, 0));
    }

    void OnChooseNumsChange()
    {
        team ??= new NodePool(() =>
        {
            var cell = hadChooseCell.Clone(heropos).Add<SallyHadChooseCell>();
            (cell.p_getIsCanShow, cell.p_onChooseCellCall) = (GetIsCanShowSkill, OnChooseCell);
            cell.SetHeroTemplateGo(heroCell, skillCell);
            return cell.Node;
        });
        team.Show(m_hadchoosedheros.Count, (cell, i, _) =>
        {
            cell.LocalPosition = new(HERO_WIDTH * i, 0, 0);
            cell.Get<SallyHadChooseCell>()!.SetData(m_hadchoosedheros[i]);
        });
        foreach (var cell in m_infogrid.GetAllCells().OfType<SallyInformationCell>()) cell.UpdateIsMeetCondition(false);
        _initAction();
    }

    void _initAction()
    {
        var force = m_hadchoosedheros.Sum(static hero => hero.getValueInt64(ATTR_FIGHTFORCE));
        var now = Text("SALLY_INFO_CUR_FIGHT_STR", force);
        forceLb.Text = Text("SALLY_INFO_RECOMENT_FIGHT_STR", m_protodata.recommend_fight,
            force < m_protodata.recommend_fight ? HtmlUtils.getUIColorText(now, ColorDefine.UnFinishConditionHtmlColor) : now);
        var plan = SallyPlan.Of(m_protodata, force, m_data.p_infos.Where(GetIsMeetCondition).Select(static met => (met.p_type, met.p_value)), SallyManager.Instance.GetCommonValue);
        ShowRate(taskrateLb, plan.Rate / 10, plan.Rate >= Units.PerMille, ColorDefine.NORMALWHITE);
        (rateBar.Value, rateFill.SpriteName) = ((float)plan.Rate / Units.PerMille, plan.Rate >= Units.PerMille ? "fill_leaf" : "fill_ember");
        ShowRate(normalRateLb, Math.Min(100, plan.Rate / 10), plan.Rate >= Units.PerMille, EnoughColor);
        ShowRate(extraRateLb, Math.Clamp((plan.Rate - Units.PerMille) / 10, 0, 100), plan.Rate >= 2 * Units.PerMille, EnoughColor);
        timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(plan.Seconds);
        timeLb.Color = plan.IsQuicker ? ColorDefine.NORMALGREEN : ColorDefine.NORMALWHITE;
        costLb.Show(ResourceTypeDefine.PHYSICAL, plan.Stamina);
    }

    static void ShowRate(UILabel label, int percent, bool isEnough, Color enough) =>
        (label.Text, label.Color) = (Text("COMMON_PERCENT_STR", percent), isEnough ? enough : ColorDefine.UnFinishConditionColor);

    void onClickGo()
    {
        if (m_hadchoosedheros.Count == 0) NotifyError("SALLY_CANNOT_GO_NO_CHOOSE_STR");
        else if (m_data.CheckStillOffered(m_data.Offer)) SallyManager.Instance.send_sally_go_c2s(m_data.p_id, [.. ChosenIds]);
    }
}
