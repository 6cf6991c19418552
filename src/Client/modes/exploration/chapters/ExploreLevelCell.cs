using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>A level on the map of its chapter: a lamp tower, lit when it is open, and the trail from the one before.</summary>
public sealed partial class ExploreLevelCell : QorBaseCell
{
    static readonly Color openTrail = new(197, 75, 75), closedTrail = new(71, 73, 92);

    /// <summary>The place of any level on the page.</summary>
    public Func<int, Vector3> p_getLevelPos = null!;
    public Action<int, Action?>? p_doChooseCall;

    [Node("bgsp")] UISprite bgsp;
    [Node("bgsp/levelsp")] UISprite levelsp;
    [Node("bgsp/levelLb")] UILabel levelLb;
    [Node("disp")] UISprite disp;
    [Node("disp/yuansp")] UISprite yuansp;
    [Node("disp/yuansp")] UITweenRotation m_turning;
    [Node("choosenode")] Node choosenode;
    [Node("pathsp")] UISprite pathsp;
    [Node("lucknode")] Node lucknode;

    int m_levelId;
    explore_section_protoItem m_protodata = null!;
    bool is_choosed, m_currentstate;

    bool IsOpen => ExploreManager.Instance.GetLevelIsOpen(m_levelId);

    public override object GetData() => m_levelId;

    public override object GetDataId() => m_levelId;

    public override void SetData(object data)
    {
        (m_levelId, is_choosed) = ((int)data, false);
        m_protodata = explore_section_proto.Instance.FindById(m_levelId)!;
        levelLb.Text = ExploreManager.Instance.GetLevelShowStr(m_levelId);
        levelsp.SpriteName = explore_difficulty_proto.Instance.FindById(m_protodata.difficulty)?.levelicon ?? "";
        _initLockState();
        _initPath();
    }

    public void SetIsChoose(bool isChoose)
    {
        is_choosed = isChoose;
        _initBgSp();
    }

    public bool GetIsShowOpenState() => m_currentstate;

    public void ShowNewOpenEffect() => _initLockState();

    protected override void onCreated()
    {
        base.onCreated();
        bgsp.Node.OnClick(OnClick);
    }

    void _initLockState()
    {
        m_currentstate = IsOpen;
        lucknode.Active = !m_currentstate;
        pathsp.Color = m_currentstate ? openTrail : closedTrail;
        _initBgSp();
    }

    void _initBgSp()
    {
        var (isOpen, isChosen) = (IsOpen, IsOpen && is_choosed);
        choosenode.Active = isChosen;
        bgsp.SpriteName = isChosen ? "tansuo_guankadi2" : isOpen ? "tansuo_guankadi1" : "tansuo_guankadi";
        if (isOpen) disp.SpriteName = isChosen ? "dizuo_zhuangjiedizuo3" : "dizuo_zhuangjiedizuo";
        m_turning.Enabled = isChosen;
        foreach (var part in (UISprite[])[disp, yuansp])
        {
            if (isOpen) UIUtils.setSpNormal(part);
            else UIUtils.setSpGray(part);
        }
    }

    /// <summary>The trail belongs to the later level and leads back to the one before.</summary>
    void _initPath()
    {
        var before = explore_section_proto.Instance._table.Find(row =>
            row.own_chapter == m_protodata.own_chapter && row.difficulty == m_protodata.difficulty && row.index == m_protodata.index - 1);
        pathsp.Node.Active = before is not null;
        if (before is null) return;
        var way = p_getLevelPos(int.Parse(before.id, CultureInfo.InvariantCulture)) - p_getLevelPos(m_levelId);
        SitePath.Lay(pathsp.Node, way, pathsp);
    }

    void OnClick()
    {
        if (IsOpen) p_doChooseCall?.Invoke(m_levelId, () => PopWindowManager.Instance.open(WndNameDefine.EXPLORE_LEVELINFO_WND, [m_levelId, Node.Position]));
        else FlyWordManager.Instance.showSystemTipsWithLanguageKey("EXPLORE_LEVEL_UN_OPEN_STR");
    }
}
