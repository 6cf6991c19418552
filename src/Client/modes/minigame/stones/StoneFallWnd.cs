/*
 * Runs the stone game in a window, from the first stone to the result sent to the server. Each
 * frame, OnUpdate takes pauses out of the time, creates stones at intervals, moves the player and,
 * about twice a second, updates the caught objects that are still active. A stone reports back
 * through callbacks: EnterFunc tests whether it hits the player and applies its effect, and
 * DestroyCell returns its node to the pool. The game data is shared with StoneFallManager, which
 * also passes effects on to this window. Health below 0 loses, and running out of time wins.
 */
using static Shared.BattleDefine;

namespace Client;

/// <summary>The stone game: the player has to avoid falling stones until the time runs out.</summary>
public sealed partial class StoneFallWnd : RoadGameWnd
{
    const int HostHeroId = 20201;
    /// <summary>If the player has not moved for this many seconds, new stones start directly above the player.</summary>
    const float MaxStandingTime = 1.5f;
    const float onceTriggerTime = 0.5f, HurtSpriteTime = 0.2f;
    const float toppos = -277, bompos = -290;
    const string normalRoleStr = "jialilve", attackeedRoleStr = "jialilve2";

    [Argument] int level;
    [Node] UISprite RoleGo;
    [Node] Node prefabsGo;
    [Node] Node ParendNode;
    [Node] Node leftcollider;
    [Node] Node rightcollider;
    [Node] Node EffectGo;
    [Node("EffectGo/Sprite")] UISprite effectSp;
    [Node] UIProgressBar BarNode;
    [Node] Node EffectAnimator;
    [Node("tipNode/nameLb")] UILabel nameLb;

    internal StoneFallData m_data = null!;
    StoneFallFactoty m_factoty = null!;
    QorPlayAnimtion blastAnimation = null!;
    float addtime, addTriggerTime, standingTime, lastX;
    int m_defanceffect;
    /// <summary>The speed at which the character bobs up and down while walking. Negative on the way down.</summary>
    float speed = 100;
    bool pressScene;
    bool isWon;
    StoneMoveDirection m_direction;

    protected override MINIGFAMETYPE Kind => MINIGFAMETYPE.STONEFALL;
    protected override float LeftTime => m_data.getLeftTime();
    protected override BATTLE_RESULT TimeoutResult => BATTLE_RESULT.WIN;

    /// <summary>
    /// Sends the remaining health to the server, in thousandths of the maximum. A negative value means defeat. A stone can still hit the player after
    /// a victory, so a victory always sends at least 0.
    /// </summary>
    protected override void Report()
    {
        // With a maximum of 4, winning with 1 left sends 250. A defeat at -1 sends -250, and a
        // game that ends without a victory at 0 or more still sends -1.
        var left = (int)(HealthFraction * 1000);
        MiniGameManager.Instance.send_explore_mini_game_stone_fall_result_c2s(isWon ? Math.Max(0, left) : Math.Min(-1, left));
    }

    float HealthFraction => (float)m_data.m_hp / MiniGameDefance.Value(MiniGameDefance.STONE_MAXHP);

    /// <summary>
    /// Existing data is kept, so opening the window again does not reset health or stones.
    /// </summary>
    protected override void OnArguments() => m_data ??= StoneFallManager.Instance.CreateStoneData(level);

    protected override void init()
    {
        m_factoty = new StoneFallFactoty(prefabsGo);
        m_factoty.SetParentGo(ParendNode);
        prefabsGo.Active = EffectGo.Active = EffectAnimator.Active = false;
        blastAnimation = EffectAnimator.Add<QorPlayAnimtion>();
        base.init();
    }

    protected override void initFixLb() => nameLb.Text = Text($"HERO_{HostHeroId}_NAME");

    protected override void registEvent()
    {
        base.registEvent();
        leftcollider.OnPress((_, pressed) => Press(StoneMoveDirection.Left, pressed));
        rightcollider.OnPress((_, pressed) => Press(StoneMoveDirection.Right, pressed));
        EffectGo.OnClick(ClickEffect);
    }

    void Press(StoneMoveDirection direction, bool pressed) => (m_direction, pressScene) = (direction, pressed);

    protected override void initWnd()
    {
        // If the window is opened again during a game, the running game continues.
        if (m_data.m_startTime != 0) return;
        m_data.GameStart();
        // Starts with a full interval, so that the first stone appears without a wait. GameStart
        // has to come first, because the interval depends on the time left.
        addtime = StoneFallManager.Instance.getStoneAddTime();
        StartPlay();
        UpdateEffectUI();
    }

    protected override void OnGameOver(bool isWon) => this.isWon = isWon;

    protected override void OnUpdate()
    {
        m_data.ExcludePauses();
        base.OnUpdate();
        UpdateTimes();
        if (!m_gameStart) return;
        BuildStone();
        if (pressScene) MoveRole();
        // Pushing against the edge counts as standing too, because RoleMoveFunc then returns the
        // same X.
        standingTime = RoleGo.Node.LocalPosition.X == lastX ? standingTime + World.Clock.Delta : 0;
        lastX = RoleGo.Node.LocalPosition.X;
        TestTrigger();
    }

    void BuildStone()
    {
        addtime += World.Clock.Delta;
        if (addtime < StoneFallManager.Instance.getStoneAddTime()) return;
        // Also restarts when the maximum number of stones is reached, so a freed place waits for
        // the next interval to end.
        addtime = 0;
        if (StoneFallManager.Instance.NeedCreateStone()) CreateStone();
    }

    void CreateStone()
    {
        var cell = m_factoty.CreateStone().Get<StoneCell>()!;
        cell.setDestory(DestroyCell);
        cell.setTrigger(EnterFunc);
        cell.SetData(m_factoty.CreateStoneData());
        // The pattern covers both stone types, so the standing time is required for either of
        // them.
        if (standingTime > MaxStandingTime && cell.GetStoneData() is NormalStone or BigStone) cell.SetX(lastX);
        StoneFallManager.Instance.AddStone(cell.GetStoneData());
        // Activated last, once the cell has its callbacks, data and position. Until then, the pool
        // still counts the node as free.
        cell.Node.Active = true;
    }

    void EnterFunc(StoneCell cell)
    {
        // The centers must be closer than half the summed widths: with widths of 80 and 40, a
        // distance of 59 is a hit and 60 is a miss.
        if (MathF.Abs(RoleGo.Node.LocalPosition.X - cell.Node.LocalPosition.X) >= (RoleWidth() + cell.getSpWidth()) * 0.5f) return;
        var stone = cell.GetStoneData();
        stone.effectStart(m_data);
        if (stone.m_EventTirgger) m_data.m_effectStone.Add(stone);
        UpdateEffectUI();
        DestroyCell(cell);
    }

    void DestroyCell(StoneCell cell)
    {
        StoneFallManager.Instance.RemoveStone(cell.GetStoneData());
        m_factoty.DestroyCell(cell.Node);
    }

    public void ClearAllStone()
    {
        foreach (var stone in ParendNode.Children) m_factoty.DestroyCell(stone);
    }

    void MoveRole()
    {
        var position = RoleGo.Node.LocalPosition;
        var height = position.Y + speed * World.Clock.Delta;
        // At the limits only the direction changes, and the height stays for one frame. At speed
        // 100 and 0.02 seconds per frame, -278 would become -276, so the next frame goes down to
        // -280 instead.
        if (height is > bompos and < toppos) position.Y = height;
        else speed = -speed;
        RoleGo.Node.LocalAngles = new Vector3(0, m_direction == StoneMoveDirection.Right ? 180 : 0, 0);
        RoleGo.Node.LocalPosition = StoneFallManager.Instance.RoleMoveFunc(position, m_direction);
    }

    public float getRoleHeight() => RoleGo.Height;
    public float RoleWidth() => RoleGo.Width;

    public void RoleIsAttack()
    {
        RoleGo.SpriteName = attackeedRoleStr;
        After(HurtSpriteTime, () => RoleGo.SpriteName = normalRoleStr);
    }

    void ClickEffect()
    {
        m_data.m_useeffect();
        UpdateUseStone();
    }

    void TestTrigger()
    {
        addTriggerTime += World.Clock.Delta;
        if (addTriggerTime <= onceTriggerTime) return;
        addTriggerTime = 0;
        // Runs backward, because RemoveAt shifts the later entries. An effect that has ended is
        // removed at the next check, up to about half a second later.
        for (var i = m_data.m_effectStone.Count - 1; i >= 0; i--)
        {
            if (m_data.m_effectStone[i] is { m_EventTirgger: true } active)
            {
                active.UpdateDef(m_data);
                continue;
            }
            m_data.m_effectStone.RemoveAt(i);
            UpdateEffectUI();
        }
    }

    public void AddDefanceEffect()
    {
        // Key 0 means that no effect is shown, so a second shield does not add another one.
        if (m_defanceffect == 0) m_defanceffect = UIParticleEffectManager.Instance.addUIParticleFX(MyWndname, "", "UI_xyx_hudun", RoleGo.Node, 0, yOffset: 60);
    }

    public void RemoveDefanceEffect()
    {
        if (m_defanceffect != 0) UIParticleEffectManager.Instance.removeFXByKey(m_defanceffect);
        m_defanceffect = 0;
    }

    public void UseStoneEffect()
    {
        EffectAnimator.Active = true;
        blastAnimation.Play("EffectAnimator", () => EffectAnimator.Active = false);
    }

    void UpdateEffectUI()
    {
        UpdateUseStone();
        UpdateHp();
    }

    void UpdateUseStone()
    {
        EffectGo.Active = m_data.m_useeffectStone is not null;
        if (m_data.m_useeffectStone?.resstr is { } picture) effectSp.SpriteName = picture;
    }

    void UpdateHp()
    {
        BarNode.Value = Math.Max(0, HealthFraction);
        // A health of exactly 0 shows an empty bar, but the game goes on.
        if (m_data.m_hp < 0) GameOverFunc(BATTLE_RESULT.LOSE);
    }

    protected override void onDestroyed() => RemoveDefanceEffect();
}
