using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>Shows how much the player has of the four resources on the main screen.</summary>
public sealed partial class MainUIResUI : WoxComponent
{
    static readonly int[] shown = [PHYSICAL, GOLD, ELECTOR, ESSENCE];

    readonly List<MainUIResCell> m_rescells = [];

    public void InitUI()
    {
        if (m_rescells.Count > 0) return;
        for (var i = 0; i < shown.Length; i++)
        {
            var cell = Node.Child($"resnode{i + 1}").Add<MainUIResCell>();
            cell.setResType(shown[i]);
            m_rescells.Add(cell);
        }
    }
}

/// <summary>A resource on the main screen. Stamina has a limit and a bar, the others only a number. Clicking shows how to get more.</summary>
[Template("MainUI/MainRes")]
public sealed partial class MainUIResCell : RollingAmount
{
    [Node("numLb")] UILabel m_numLb;
    [Node("iconSp")] UISprite m_iconSp;
    [Node("resbgsp/barbgsp")] UIProgressBar m_bar;
    [Node("resbgsp/barbgsp/barsp/effectnode")] Node m_fullEffect;

    int m_restype;
    long m_limitResValue;

    protected override UILabel Label => m_numLb;
    protected override long Owned => ItemUtil.getItemNum(m_restype);
    protected override bool PulsesForOne => false;

    public void setResType(int restype)
    {
        if (m_restype != 0) return;
        m_restype = restype;
        FlyWordManager.Instance.addResGo(restype, m_iconSp.Node, Node);
        MainCharManager.Instance.registerPropertyFunc(getTabType(restype), resChange);
        if (LimitChangeEvent(restype) is { } change) Subscribe(change, ShowWithLimit);
        Node.OnClick(() => BuyResonManager.Instance.OpenGetMoreWindow(m_restype));
        m_iconSp.SpriteName = ItemUtil.getSmallIconPath(restype);
        m_bar.Node.Active = restype == PHYSICAL;
        ShowWithLimit();
    }

    protected override void Show(long amount)
    {
        if (m_restype != PHYSICAL)
        {
            m_numLb.Text = NumberTexts.Of(amount);
            return;
        }
        m_numLb.Text = AmountText(amount, m_limitResValue);
        m_bar.Value = m_limitResValue > 0 ? (float)amount / m_limitResValue : 0;
        m_fullEffect.Active = amount >= m_limitResValue;
    }

    protected override void onEnabled()
    {
        if (m_restype != 0) SetResValue();
    }

    protected override void onDestroyed()
    {
        if (m_restype != 0)
        {
            Global.mainCharMgr?.unregisterPropertyFunc(getTabType(m_restype), resChange);
            Global.flyWordMgr?.removeResGo(m_restype, m_iconSp.Node, Node);
        }
    }

    static Event? LimitChangeEvent(int restype) => restype switch
    {
        PHYSICAL => Event.BUILDING_EFFECT_PHY_LIMIT_CHANGE,
        ELECTOR => Event.BUILDING_EFFECT_ELECTOR_LIMIT_CHANGE,
        ESSENCE => Event.BUILDING_EFFECT_ESSENCE_LIMIT_CHANGE,
        _ => null,
    };

    void ShowWithLimit()
    {
        m_limitResValue = ItemUtil.GetResMaxLimit(m_restype);
        SetResValue();
    }

    void resChange(int key, object? old, object? value, object?[]? parames) => OnChange(old, value);
}
