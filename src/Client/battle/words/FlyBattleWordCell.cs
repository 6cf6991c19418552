using static Shared.BattleDefine;
using static Client.FlyBattleWordCellData;
using static Client.FlyBattleWordNumLb;

namespace Client;

/// <summary>A text that pops up above a fighter, rises and fades: damage, healing, a miss, or words such as the name of a buff.</summary>
[Template("UI/NewFlyBlood")]
public sealed partial class FlyBattleWordCell : WoxComponent
{
    const float BLOOD_TOTAL_SCALE_TIME = 0.3f;
    const float BLOOD_SCALE_BIG_VALUE = 1.5f;
    const float BLOOD_SCALETOPOS_PAUSE_TIME = 0.6f;
    const float BLOOD_BUFF_FLY_TIME = 0.6f;
    const float BLOOD_ALPHA_DELAY_TIME = 1;
    const float Rise = 100;
    public const int WordHeight = 42;
    const int ArrowGap = 16, OffsetAboveNumbers = 85;
    /// <summary>
    /// The minimum distance between the middle of a text and the top of the screen, so that the text does not cover the boss's panel.
    /// </summary>
    const int BossPanelHeight = 135;

    [Node("Blood")] Node m_bloodform;
    [Node("Blood/criticalnode")] Node criticalnode;
    [Node("Blood/missnode")] Node missnode;
    [Node("Blood/normalnode")] Node m_normalnode;
    [Node("Blood/normalnode/normalnumLb")] Node normalnumLb;
    [Node("Buff")] Node m_buffform;
    [Node("Buff/buffLb")] UILabel m_buffLb;
    [Node("Buff/rowsp")] UISprite m_buffRowSp;

    FlyBattleCriticalWord m_criticalshow = null!;
    FlyBattleMissWord m_missshow = null!;
    FlyBattleWordNumLb m_normalnumLb = null!;

    public FlyBattleWordCellData p_data { get; private set; } = null!;

    public Action<FlyBattleWordCell>? p_onShowEndCall { get; set; }

    protected override void onCreated()
    {
        m_criticalshow = criticalnode.Add<FlyBattleCriticalWord>();
        m_missshow = missnode.Add<FlyBattleMissWord>();
        m_normalnumLb = normalnumLb.Add<FlyBattleWordNumLb>();
        m_criticalshow.p_onShowEndCall = m_missshow.p_onShowEndCall = m_normalnumLb.p_showEndCall = onNumShowEnd;
    }

    /// <summary>Shows a new text. The cell can be reused once the text has disappeared.</summary>
    public void setData(FlyBattleWordCellData data)
    {
        p_data = data;
        initPos();
        Node.LocalScale = Vector3.One;
        var isDamage = data.type == NewBattleFlyType.Damage;
        (m_bloodform.Active, m_buffform.Active) = (isDamage, !isDamage);
        if (isDamage) ShowDamage((int)data.args[0], data.args[1]);
        else ShowWord();
    }

    /// <summary>The distance that the text can rise before it covers the boss's panel.</summary>
    public float Room => MaxY - Node.LocalPosition.Y - (m_buffform.Active ? OffsetAboveNumbers : 0);

    /// <summary>The vertical position of the words, relative to the middle of the screen.</summary>
    public float Height => Node.LocalPosition.Y + m_buffform.LocalPosition.Y;

    /// <summary>Whether the words of this cell and the other cell overlap. Always false if both belong to the same fighter.</summary>
    public bool Covers(FlyBattleWordCell other) =>
        other.p_data.key != p_data.key && m_buffform.Active && other.m_buffform.Active && MathF.Abs(Height - other.Height) < WordHeight - 1
        && MathF.Abs(Node.LocalPosition.X - other.Node.LocalPosition.X) < (m_buffLb.Width + other.m_buffLb.Width) / 2 + ArrowGap;

    float MaxY => World.Ui.View.Height / 2 - BossPanelHeight;

    public void AddLocalPosChange(Vector3 step)
    {
        p_data.localposchangepos += step;
        initPos();
    }

    public void Follow()
    {
        if (p_data.Follow()) initPos();
    }

    public void UpdatePosWhenCameraPosChange()
    {
        p_data.ResetTargetPos();
        initPos();
    }

    void initPos()
    {
        Node.Position = p_data.targetpos;
        // Keeps the text low enough to leave space for words above the number.
        Node.LocalPosition = Node.LocalPosition with { Y = Math.Min(Node.LocalPosition.Y, MaxY - OffsetAboveNumbers) } + p_data.localposchangepos;
    }

    void ShowDamage(int kind, long value)
    {
        var isCritical = kind is HP_EFFECT_TYPE_CRITICAL or HP_EFFECT_TYPE_CURE_CRITICAL;
        criticalnode.Active = isCritical;
        missnode.Active = kind == HP_EFFECT_TYPE_MISS;
        m_normalnode.Active = !isCritical && !missnode.Active;
        if (missnode.Active) m_missshow.playAction();
        else if (isCritical) m_criticalshow.setData(value, kind == HP_EFFECT_TYPE_CRITICAL ? FlyBattleWordNumType.DAMAGE : FlyBattleWordNumType.CURE);
        else
        {
            m_normalnumLb.setShowType(NumberType(kind), false);
            m_normalnumLb.setData(value, true);
        }
    }

    static FlyBattleWordNumType NumberType(int kind) =>
        kind == HP_EFFECT_TYPE_SHIELD_SUCK ? FlyBattleWordNumType.SHIELD
        : GetIsRecoverHpType(kind) ? FlyBattleWordNumType.CURE : FlyBattleWordNumType.DAMAGE;

    void ShowWord()
    {
        m_buffRowSp.Node.Active = false;
        // Moves the words back to their start, since the animation of the previous words in this cell has moved them up.
        m_buffform.LocalPosition = new Vector3(0, OffsetAboveNumbers, 0);
        if (Word() is not { } text)
        {
            onNumShowEnd();
            return;
        }
        m_buffLb.Text = text;
        if (p_data.type == NewBattleFlyType.Buff) ShowArrow();
        PlayWord();
    }

    /// <summary>Returns the words to show, or null if there are none.</summary>
    string? Word() => p_data.type switch
    {
        NewBattleFlyType.BraveShow => Text(p_data.args[0] != 0 ? "BATTLE_BROVE_FLY_SHOW_STR" : "BATTLE_BROVE_FLY_HIDE_STR"),
        NewBattleFlyType.Guard => Text("BATTLE_EFFECT_GUARD_TIP_STR"),
        NewBattleFlyType.Resist => Text("BATTLE_BUFF_RESIST_STR"),
        NewBattleFlyType.Buff => buff_proto.Instance.FindById((int)p_data.args[0]) is { } buff
            ? Text(p_data.args[1] != 0 ? buff.fly_name : buff.caster_fly_name) : null,
        NewBattleFlyType.EFFECT => effect_show_proto.Instance.FindById((int)p_data.args[0]) is { } effect
            && KeyOf(effect, (NewBattleEffectFlyContentType)p_data.args[1]) is { Length: > 0 } key ? Text(key) : null,
        _ => null,
    };

    static string KeyOf(effect_show_protoItem effect, NewBattleEffectFlyContentType content) => content switch
    {
        NewBattleEffectFlyContentType.CASTER_ADD => effect.caster_fly_name,
        NewBattleEffectFlyContentType.TARGET_ADD => effect.target_fly_name,
        NewBattleEffectFlyContentType.CASTER_AFFECT => effect.caster_affect_fly_name,
        NewBattleEffectFlyContentType.TARGET_AFFECT => effect.target_affect_fly_name,
        NewBattleEffectFlyContentType.CASTER_END => effect.caster_end_fly_name,
        NewBattleEffectFlyContentType.TARGET_END => effect.target_end_fly_name,
        NewBattleEffectFlyContentType.CASTER_COST => effect.caster_cost_fly_name,
        NewBattleEffectFlyContentType.TARGET_COST => effect.target_cost_fly_name,
        _ => "",
    };

    void ShowArrow()
    {
        var buff = buff_proto.Instance.FindById((int)p_data.args[0])!;
        m_buffRowSp.SpriteName = buff.type == 2 ? "xiajiantou" : "shangjiantou";
        m_buffRowSp.Node.Active = buff.showrow == 1;
        m_buffRowSp.Node.LocalPosition = m_buffRowSp.Node.LocalPosition with
        {
            X = m_buffLb.Node.LocalPosition.X + m_buffLb.Width / 2 + ArrowGap,
        };
    }

    void PlayWord()
    {
        const float half = BLOOD_TOTAL_SCALE_TIME / 2;
        UIUtils.addScaleTween(m_buffform, 0, half, 0, 1, BLOOD_SCALE_BIG_VALUE, TweenMethod.Linear, false);
        UIUtils.addScaleTween(m_buffform, 1, half, half, BLOOD_SCALE_BIG_VALUE, 1, TweenMethod.Linear, false);
        m_buffform.LocalScale = Vector3.One;
        UIUtils.addpositionTween(m_buffform, 0, BLOOD_TOTAL_SCALE_TIME + BLOOD_SCALETOPOS_PAUSE_TIME, TweenMethod.EaseIn, BLOOD_BUFF_FLY_TIME, Math.Clamp(Room, 0, Rise), 0, TweenStyle.Once, false);
        UIUtils.addAlphaTween(m_buffform, 0, BLOOD_ALPHA_DELAY_TIME, BLOOD_BUFF_FLY_TIME, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(onNumShowEnd);
    }

    void onNumShowEnd() => p_onShowEndCall?.Invoke(this);
}
