using BattleCheckInfoWndType = Client.BattleCheckInfoWnd.BattleCheckInfoWndType;

namespace Client;

/// <summary>
/// The widgets of a <see cref="BaseCreatureHead"/>. Changes in health are animated, and a long press opens a page about the fighter.
/// </summary>
[Template("Battle/BattleHead")]
public sealed partial class BaseCreatureHeadUI : WoxComponent
{
    const int AttackerDepthOffset = 5000, DepthStep = 20;
    const byte Attacking = 1, Defending = 2;
    /// <summary>Temporary health is only marked if it fills at least this fraction of the bar.</summary>
    const float MinMarkedFraction = 0.12f;

    [Node("pos")] Node m_posform;
    [Node("pos/attrtype")] Node m_attrtypeform;
    [Node("pos/attrtype/typesp")] UISprite m_attrtypeSp;
    [Node("pos/attrtype/typesp/unitsp")] UISprite m_unitSp;
    [Node("pos/BloodBg/BloodSp")] UISprite m_bloodSp;
    [Node("pos/BloodBg/BloodSp")] UIProgressBar m_bloodBar;
    [Node("pos/BloodBg/TemBloodSp")] UIProgressBar m_tembloodBar;
    [Node("pos/BloodBg/lent")] Node lent;
    [Node("pos/BloodBg/BloodeffectSp")] UISprite m_bloodeffectSp;
    [Node("pos/BloodBg/BloodeffectSp")] UIProgressBar m_bloolEffectBar;
    [Node("pos/hpLb")] UILabel m_hpLb;

    QorPlayAnimtion m_attrtypeAnim = null!;
    SkillCountdown m_countdown = null!;
    HpChangeTweenTypeTwo m_hptween = null!;
    BaseData m_herodata = null!;
    bool is_init;

    bool IsHero => m_herodata.getValueInt32(AttrKeyDefine.ATTR_TYPE) == CreatureDefine.TYPE_PLAYER;

    int Side => m_herodata.getValueInt32(AttrKeyDefine.ATTR_IS_ATTACK);

    BattleCore? Battle => BattleManager.Instance.p_BattleCore;

    BattleBaseController? Fighter => Battle?.getCreatureById(m_herodata.getValueInt64(AttrKeyDefine.ATTR_ID));

    public void setData(BaseData data)
    {
        m_herodata = data;
        if (!is_init) _init();
        initUI();
    }

    /// <summary>Called when the fighter's health has changed.</summary>
    /// <param name="args">If the first element is false, another change follows immediately, so the marker is not updated after the animation.</param>
    public void onHpChange(int key, object? oldValue, object? newValue, object?[] args)
    {
        hpTextSeconds = HpTextDuration;
        m_hptween.PlayForwad(m_herodata.getCurHp(), m_herodata.getCurFixHp(), m_herodata.getValueInt64(AttrKeyDefine.ATTR_HPMAX), true,
            args is [false, ..] ? null : updateHp);
    }

    // Empty methods that scripts can replace.
    public void setInSkillRoundEffect() { }
    public void setOutSkillRoundEffect() { }

    void _init()
    {
        is_init = true;
        m_attrtypeAnim = m_attrtypeform.Add<QorPlayAnimtion>();
        m_countdown = new(m_skillCdform.Add<QorPlayAnimtion>(), m_skillCdLb);
        m_hptween = m_posform.Add<HpChangeTweenTypeTwo>();
        m_hptween.SetHpChangeUI(m_bloodBar, m_tembloodBar, m_hpLb, m_bloolEffectBar);
        // Gives each marker its own range of depths. Otherwise, parts of one marker could be drawn between the parts of another one.
        var above = (Side == Attacking ? AttackerDepthOffset : 0) + m_herodata.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX) * DepthStep;
        foreach (var widget in Node.GetAll<UIWidget>(includeInactive: true)) widget.Depth += above;
        foreach (var part in new[] { m_posform, m_skillCdBtn }) part.OnClick(() => BattleUIWnd.OnFighterTapped(Fighter));
        m_posform.GetOrAdd<QorLongPressEvent>().p_pressAction = _ => OpenUnlessGuiding(BattleCheckInfoWndType.NULL);
        m_skillCdBtn.GetOrAdd<QorLongPressEvent>().p_pressAction = _ => OpenUnlessGuiding(BattleCheckInfoWndType.CD_SKILL);
    }

    void initUI()
    {
        m_bloodSp.SpriteName = m_bloodeffectSp.SpriteName = Side == Defending ? "jiugongge_difang_xueliang" : "jiugongge_jifang_xueliang";
        m_hpLb.Color = Side == Defending ? ColorDefine.RED : ColorDefine.BLUE;
        updateHp();
        m_attrtypeform.Active = IsHero;
        m_skillCdform.Active = !IsHero;
        if (IsHero)
        {
            var position = m_herodata.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX);
            HeroUtil.SetHeroUnitBgSp(m_attrtypeSp, position);
            HeroUtil.SetHeroUnitSmallSp(m_unitSp, m_herodata.getValueInt32(AttrKeyDefine.ATTR_PROTOID), position);
            _initAbnormal();
        }
        else
        {
            UpdateSkillCd(true);
            _initTexing();
        }
        updateBuff();
    }

    void updateHp()
    {
        var max = (float)Math.Max(1, m_herodata.getValueInt64(AttrKeyDefine.ATTR_HPMAX));
        m_hpLb.Text = $"{m_herodata.getCurHp()}";
        m_bloodBar.Value = MathF.Min(m_herodata.getCurFixHp() / max, 1);
        m_tembloodBar.Value = MathF.Min(m_herodata.getCurHp() / max, 1);
        lent.Active = IsHero && m_tembloodBar.Value - m_bloodBar.Value > MinMarkedFraction;
    }

    void OpenUnlessGuiding(BattleCheckInfoWndType page)
    {
        if (!GuideManager.Instance.getIsGuiding()) Open(page, null);
    }

    void Open(BattleCheckInfoWndType page, object? first) => BattleManager.Instance.DoOpenBattleBuffInfoWnd(Fighter, page, first);

    static T MakeCell<T>(Node model, Node row, Vector3 position) where T : Component, new()
    {
        var node = model.Clone(row);
        node.LocalPosition = position;
        node.Active = true;
        return node.Add<T>();
    }

    // The layout of the markers, which saves space if there are many markers. Overlapping markers move up. Health is only shown as a number for the
    // current target, and for a moment after a change.

    const float HpTextDuration = 1.6f;
    const float PanelWidth = 140, PanelHeight = 34, BuffIconHeight = 30, TraitIconHeight = 28;
    const float MaxRise = 96, RiseSmoothing = 0.3f;

    /// <summary>The remaining time, in seconds, for which health is shown as a number after a change.</summary>
    float hpTextSeconds;
    /// <summary>The height by which the marker must move up to avoid other markers.</summary>
    float wantedRise;
    /// <summary>The height by which the marker has moved up so far.</summary>
    float rise;

    float Top => Node.LocalPosition.Y + wantedRise + PanelHeight + (m_addBuffs.Count > 0 ? BuffIconHeight : 0);

    /// <summary>The height of the icons below the health bar, which show a monster's traits or a hero's wounds.</summary>
    float BottomIconHeight => hasTraits || m_abnormalform.Active ? TraitIconHeight : 0;

    protected override void OnUpdate()
    {
        if (!is_init) return;
        hpTextSeconds -= World.Clock.UnscaledDelta;
        m_hpLb.Node.Active = hpTextSeconds > 0 || Battle is { IsInSelfAction: true } battle && battle.GetChooseTarget() is { } aim && aim.p_data == m_herodata;
        wantedRise = Math.Min(MaxRise, RequiredRise());
        rise += (wantedRise - rise) * RiseSmoothing;
        m_posform.LocalPosition = m_posform.LocalPosition with { Y = rise };
    }

    /// <summary>Returns how far this marker must move up, so that it does not overlap the markers below it.</summary>
    float RequiredRise()
    {
        var position = Node.LocalPosition;
        var needed = 0f;
        foreach (var head in HeadManager.Instance.getAllhead())
        {
            if (head is not BaseCreatureHead { VisibleUI: { } other } || other == this) continue;
            var below = other.Node.LocalPosition;
            if (below.Y < position.Y && MathF.Abs(below.X - position.X) < PanelWidth) needed = Math.Max(needed, other.Top + BottomIconHeight - position.Y);
        }
        return needed;
    }
}
