/*
 * Runs the amulet's button and animates its energy gauge. SetData builds the cells once and must
 * come before the other calls, since they read the team stored there. When energy is added,
 * OnAddEnergyNums sets a target, and OnUpdate lights one cell after another until m_curenergynum
 * reaches it. Spending energy skips the animation. On the button, Hold, OnDrag and Release share
 * m_ispressing and m_ishoverout to show or hide the description and to decide whether a command is
 * queued.
 */
namespace Client;

/// <summary>The amulet's button and its energy gauge. Holding the button shows the skill's description, and releasing it casts the skill.</summary>
[Template("Battle/BattleTeamSkill")]
public sealed partial class BattleCommandTeamSkillUI : WoxComponent
{
    const float INTERVAL_TIME = 0.2f, FULL_ENERGY_TIME = 0.3f;
    const int Cells = BattleDefine.BATTLE_TEAM_SKILL_COST_ENERGY_NUM;
    const float CellWidth = 23.5f;
    /// <summary>If the player releases a touch at least this far from its starting point, the skill is not cast.</summary>
    const int CancelDistance = 160;

    static readonly Color ready = new(255, 169, 77);

    [Node("teanskillcell/choosewd")] Node m_choosenode;
    [Node("teanskillcell/choosewd/skillnode/skillSp")] UISprite m_skillSp;
    [Node("teanskillcell/choosewd/skillnode/effect")] Node m_fulleffect;
    [Node("teanskillcell/choosewd/effectnode/normal")] UISprite m_normaleffectSp;
    [Node("teanskillcell/choosewd/effectnode/keep")] UISprite m_keepeffectSp;
    [Node("teanskillcell/choosewd/rallyLb")] UILabel rallyLb;
    [Node("energy/energypos")] Node m_energypos;
    [Node("energy/energypos/energycell")] Node m_energycellGo;

    readonly List<BattleCommandTeamEnergyCell> m_energycells = [];

    public Action<bool>? p_showSkillInfo;

    BattleTeamInfo m_teaminfo = null!;
    Vector2 m_touchstarttouchpos;
    bool m_ispressing, m_ishoverout, m_Isplayintaddaction;
    /// <summary>Whether the whole gauge is glowing, as it does for a moment after its last cell has lit up.</summary>
    bool isGlowing;
    /// <summary>
    /// The first is the count that the gauge shows, the second the count it is filling up to. They
    /// differ only while the gauge lags behind the summoner's energy.
    /// </summary>
    int m_curenergynum, m_finalenergynum;
    float m_steptime;

    Vector2 Touch => World.Ui.Touch.Position;

    public void SetData(BattleTeamInfo teaminfo)
    {
        m_teaminfo = teaminfo;
        // Shows the present energy at once, without lighting the cells one by one.
        m_curenergynum = teaminfo.p_summoner.GetCurEnergyNums();
        if (m_energycells.Count == 0) Build();
        m_skillSp.SpriteName = BattleAmulet.IconOf(teaminfo);
        InitCurEnergyState();
    }

    void Build()
    {
        m_energycellGo.Active = false;
        for (var i = 1; i <= Cells; i++)
        {
            var cell = m_energycellGo.Clone(m_energypos).GetOrAdd<BattleCommandTeamEnergyCell>();
            cell.SetData(i);
            cell.Node.Active = true;
            cell.Node.LocalPosition = new Vector3((i - 1) * CellWidth, 0, 0);
            m_energycells.Add(cell);
        }
        foreach (var effect in new[] { m_normaleffectSp, m_keepeffectSp }) BattleCommandUnitChooseLinkTip.Animate(effect, effect.Node.Name);
        rallyLb.Text = Text("BATTLE_TEAM_SKILL_STR");
        var hand = m_choosenode.GetOrAdd<UIPressDragDropItem>();
        (hand.OnPressCall, hand.OnDragCall) = (OnPress, _ => OnDrag());
    }

    public void OnAddEnergyNums()
    {
        // Raised even during a running fill, which then simply goes on to the new target instead
        // of starting again.
        m_finalenergynum = m_teaminfo.p_summoner.GetCurEnergyNums();
        // With no gain there is nothing to animate, so the gauge takes over the count directly,
        // even if it is lower.
        if (m_curenergynum >= m_finalenergynum)
        {
            m_curenergynum = m_finalenergynum;
            EndFill();
        }
        else if (!m_Isplayintaddaction)
        {
            m_Isplayintaddaction = true;
            isGlowing = false;
            m_steptime = 0;
            LightNextCell();
        }
    }

    public void OnSkillUsedCostEnergy()
    {
        // Setting both counts alike also stops a fill that is still running, which would otherwise
        // light cells for energy already spent.
        m_curenergynum = m_finalenergynum = m_teaminfo.p_summoner.GetCurEnergyNums();
        EndFill();
    }

    void LightNextCell()
    {
        if (m_curenergynum >= m_finalenergynum)
        {
            EndFill();
            return;
        }
        m_curenergynum++;
        // The remainder starts the second layer at the first cell: with twelve cells, point 12
        // lights index 11 and point 13 lights index 0.
        m_energycells[(m_curenergynum - 1) % Cells].PlayAddAction();
    }

    void EndFill()
    {
        m_Isplayintaddaction = isGlowing = m_fulleffect.Active = false;
        InitCurEnergyState();
    }

    void InitCurEnergyState()
    {
        m_energycells.ForEach(cell => cell.SetState(m_curenergynum));
        // Depends on the summoner's real energy, while the cells follow the animated count, so the
        // button can look ready before the gauge has caught up.
        var canCast = m_teaminfo.p_summoner.GetIsCanCastSummonerSkill();
        foreach (var sprite in new[] { m_skillSp, m_normaleffectSp, m_keepeffectSp })
        {
            if (!canCast) UIUtils.setSpGray(sprite);
            else if (sprite == m_skillSp) UIUtils.setSpNormal(sprite);
            else sprite.Color = ready;
        }
    }

    protected override void OnUpdate()
    {
        if (!m_Isplayintaddaction) return;
        m_steptime += World.Clock.Delta;
        // Waits 0.2 seconds between cells, but 0.3 seconds while the full gauge glows.
        if (m_steptime <= (isGlowing ? FULL_ENERGY_TIME : INTERVAL_TIME)) return;
        m_steptime = 0;
        if (isGlowing) isGlowing = m_fulleffect.Active = false;
        else if (m_curenergynum == Cells)
        {
            isGlowing = m_fulleffect.Active = true;
            // Redraws the cells at the full count, which empties or blocks them for the second
            // layer. The return keeps the next point waiting until the glow has ended.
            InitCurEnergyState();
            return;
        }
        LightNextCell();
    }

    void OnPress(Node node, bool pressed)
    {
        UICenterManager.Instance.EndAutoPlay();
        if (pressed) Hold();
        else Release();
    }

    void Hold()
    {
        // A refused press leaves m_ispressing false, so the drag and release that follow are
        // ignored too.
        if (!BattleManager.Instance.p_BattleCore!.GetIsCanChooseUnit) return;
        m_ispressing = true;
        m_ishoverout = false;
        m_touchstarttouchpos = Touch;
        ShowPressed(true);
    }

    void Release()
    {
        if (!m_ispressing) return;
        m_ispressing = false;
        // Hides the description before the checks, so it disappears even if the skill is not cast.
        ShowPressed(false);
        if (IsBeyondCancelDistance || World.Ui.Touch.WasClickCanceled) return;
        if (m_teaminfo.p_summoner.GetIsCanCastSummonerSkill()) m_teaminfo.AddTeamSkillCommand();
        else Notify("ENERGY_UN_FULL_TIP_STR");
    }

    void OnDrag()
    {
        // Acts only when the finger crosses the limit. Moving from 150 to 170 hides the
        // description once, going on to 180 changes nothing, and returning to 150 shows it again.
        if (!m_ispressing || m_ishoverout == IsBeyondCancelDistance) return;
        m_ishoverout = !m_ishoverout;
        ShowPressed(!m_ishoverout);
    }

    bool IsBeyondCancelDistance => Vector2.Distance(m_touchstarttouchpos, Touch) >= CancelDistance;

    void ShowPressed(bool isHeld)
    {
        p_showSkillInfo?.Invoke(isHeld);
        (m_normaleffectSp.Node.Active, m_keepeffectSp.Node.Active) = (!isHeld, isHeld);
    }
}

/// <summary>
/// One of the twelve cells of the energy gauge. If the commander can have more than twelve points of energy, the additional points fill the same
/// cells a second time.
/// </summary>
[Template("Battle/BattleEnergyCell")]
public sealed partial class BattleCommandTeamEnergyCell : WoxComponent
{
    const int LayerSize = BattleDefine.BATTLE_TEAM_SKILL_COST_ENERGY_NUM, LastPictureIndex = 10;
    const float FlashTime = 0.5f;

    [Node("barsp")] UISprite m_barSp;
    [Node("cannotsp")] Node m_cannotform;
    [Node("effectsp")] Node m_effectnode;

    int m_index;

    /// <param name="index">The cell's position in the gauge, counted from 1.</param>
    public void SetData(int index)
    {
        m_index = index;
        // Cells 11 and 12 share the picture of cell 10.
        m_barSp.SpriteName = $"jiqirenjinengjindu{Math.Min(index, LastPictureIndex)}";
    }

    public void SetState(int energy)
    {
        var max = BattleManager.Instance.p_BattleCore!.getSelfTeamInfo().p_summoner.GetMaxEnergyValue();
        // Once the first layer is full, blocks the cells that the second layer can never reach.
        // With a maximum of 15, cells 4 to 12 are blocked, because 15 is less than 4 + 12.
        m_cannotform.Active = energy >= LayerSize && max < m_index + LayerSize;
        // From twelve points on, only the remainder counts: at 14 points, cells 1 and 2 are lit.
        m_barSp.Node.Active = !m_cannotform.Active && (energy < LayerSize ? energy : energy % LayerSize) >= m_index;
    }

    public void PlayAddAction()
    {
        m_barSp.Node.Active = true;
        m_cannotform.Active = false;
        m_effectnode.Active = true;
        // The flash outlasts the 0.2 seconds between two cells, so the flashes of neighbouring
        // cells overlap during a fill.
        CallLaterEvenIfInactive(FlashTime, () => m_effectnode.Active = false);
    }
}
