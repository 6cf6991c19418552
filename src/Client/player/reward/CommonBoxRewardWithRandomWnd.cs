namespace Client;

/// <summary>Shows the contents of a reward box. One of the rewards can be random. Scripts provide the rewards for each type of box.</summary>
[Template("MessageBox/CommonRewardBoxWithRandomWnd")]
public sealed partial class CommonBoxRewardWithRandomWnd : BaseWnd
{
    [Node("bode/closeBtn")] Node closeBtn;
    [Node("bode/itemform")] Node m_rewardform;
    [Node("bode/random")] Node m_randomform;
    [Node("bode/random/randombtn")] Node m_randomSp;
    [Node("bode/getBtn")] Node m_getrewardBtn;

    Template m_itencellGo = null!;
    bool m_isinit;

    public int m_type { get; private set; }
    public object?[] m_typeparam { get; private set; } = [];

    /// <summary>Sets the box to show. Also called when the window is opened again for a different box.</summary>
    protected override void InitData(object?[] list)
    {
        if (list is [int type, ..]) SetData(m_itencellGo, type, list is [_, object?[] parameters, ..] ? parameters : []);
    }

    public void SetData(Template itemgo, int type, object?[] typeparams)
    {
        if (!m_isinit) init();
        m_isinit = true;
        m_itencellGo = itemgo;
        m_type = type;
        m_typeparam = typeparams;
        initWnd();
    }

    protected override void init()
    {
        // The back key presses the button that is stored in m_closeBtn.
        m_closeBtn = closeBtn;
        initFixLb();
        registEvent();
    }

    protected override void registEvent()
    {
        m_getrewardBtn.OnClick(onGetReward);
        m_randomSp.OnClick(onClickRandom);
        closeBtn.OnPress(onPressCloseWnd);
    }

    protected override void initWnd()
    {
        initRewardCells();
        initBottom();
    }

    void initRewardCells()
    {
        var items = getShowItemdata();
        m_randomform.Active = getIsHaveRandomReward();
        var (first, step) = items.Count switch { 1 => (22, 100), 2 => (-56, 164), _ => (-120, 200) };
        if (!m_randomform.Active) first += 100;
        foreach (var old in m_rewardform.Children.ToArray()) old.Destroy();
        ItemRow.Show(items, m_itencellGo, m_rewardform, (first, step));
    }

    // Placeholders that scripts can replace.

    List<ItemVo> getShowItemdata() => [];
    bool getIsHaveRandomReward() => false;
    void onGetReward(Node go) { }
    void onClickRandom(Node go) { }
    void initBottom() { }

    void onPressCloseWnd(Node go, bool pressed)
    {
        if (pressed) return;
        SoundManager.Instance.playUIEffectSound("back.mp3");
        Hide();
    }
}
