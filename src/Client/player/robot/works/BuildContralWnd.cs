/*
 * Builds one dial per material from a template node in init, and initWnd then gives each dial its
 * material. A dial reports back through two callbacks: one recalculates the chance and the
 * production time, the other highlights the material. Build checks the dials, stores the amounts
 * in BuildManager and sends the request. The window doesn't close itself at that point:
 * BuildManager hides it when the servers' reply arrives.
 */
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>The window for making a robot. The player sets the amounts of the three materials with a dial for each.</summary>
public sealed partial class BuildContralWnd : BaseWnd
{
    const int TipGap = 60;
    const string BackgroundSprite = "tianjiacailiaodi", LitBackgroundSprite = "tianjiacailiaodi_1";

    /// <summary>
    /// Dials, icons and backgrounds are matched to this array by position, and setRes and the
    /// request in Build use the same order. Changing the order here alone would pair amounts with
    /// the wrong material.
    /// </summary>
    static readonly int[] materials = [ALPHA, BETA, GAMMA];

    [Argument] int m_buildId;
    [Argument] int m_makerIndex;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("{LeftTopNode,RightTopNode,LeftBottomNode}/CellPos")] Node[] m_cellPos;
    [Node("ContralNumCell")] Node m_numCell;
    [Node("ContentNode/chanceLb")] UILabel chanceLb;
    [Node("RightBottomNode/Node/timeLb")] UILabel timeLb;
    [Node("RightBottomNode/Node/Buildbtn")] Node m_buildBtn;
    [Node("RightBottomNode/Node/recordBtn")] Node m_recordBtn;
    [Node("ContentNode/Node{1..3}/icon")] UITweenScale[] m_icons;
    [Node("ContentNode/Node{1..3}/bg")] UISprite[] m_grounds;

    /// <summary>
    /// Empty until init has run, so setRes has no effect before then.
    /// </summary>
    ContralNumCell[] m_dials = [];

    /// <summary>Sets the dials to the amounts used for an earlier robot.</summary>
    public void setRes(int alpha, int beta, int gamma)
    {
        foreach (var (dial, amount) in m_dials.Zip([alpha, beta, gamma])) dial.setnormalval(amount);
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "BUILD_LIST_WND", ExplainDefine.ExplainType.BUILIDLIST).setResType(GAMMA, BETA, ALPHA);
        m_dials = [.. m_cellPos.Select(MakeDial)];
        m_numCell.Active = false;
    }

    protected override void registEvent()
    {
        foreach (var (i, icon) in m_icons.Index())
        {
            TipsManager.Instance.ShowItemTipOnTouch(icon.Node, materials[i], TipGap);
            // The highlight set by ChangeIconAction lasts as long as the icon's animation, because
            // the background is only restored when the tween finishes.
            icon.SetFinished(() => ResetIcon(i));
        }
        m_buildBtn.OnClick(Build);
        m_recordBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.BUILDRECORD_WND));
    }

    protected override void initWnd()
    {
        foreach (var (dial, material) in m_dials.Zip(materials)) dial.SetData(material);
    }

    /// <summary>
    /// Shows the production time and the chance of a robot with three to five stars. Both depend on the current amounts of materials.
    /// </summary>
    void ShowTimeAndChance()
    {
        var units = m_dials.Sum(static dial => dial.GetValue());
        // If the building isn't found, the speed bonus counts as 0.
        var speed = BuildingManager.Instance.GetBuildingVo(m_buildId)?.getEffectValue((int)BuildingDefine.BuildingEffectType.EQUIP_SPEED) ?? 0;
        // The chance rises linearly from 0 at the smallest possible sum of materials to 100 at the
        // largest. Integer division drops any fraction.
        chanceLb.Text = Text("BUILD_CHANCE_STR", Text("COMMON_PERCENT_STR", BuildManager.HighStarsChance(units)));
        timeLb.Text = TimeUtils.formatTime(BuildRules.ProductionSeconds(units, speed));
    }

    ContralNumCell MakeDial(Node parent)
    {
        var node = m_numCell.Clone(parent);
        (node.Active, node.LocalPosition) = (true, default);
        var dial = node.Add<ContralNumCell>();
        dial.addClickAction(ChangeIconAction);
        dial.Turned += ShowTimeAndChance;
        return dial;
    }

    /// <summary>Highlights the background of the material whose dial the player turns.</summary>
    void ChangeIconAction(int material)
    {
        var hopper = Array.IndexOf(materials, material);
        // IndexOf returns -1 for a material without a dial here, which would be an invalid index
        // below.
        if (hopper < 0) return;
        m_grounds[hopper].SpriteName = LitBackgroundSprite;
        m_icons[hopper].Restart();
    }

    void ResetIcon(int hopper)
    {
        m_icons[hopper].Reset();
        m_grounds[hopper].SpriteName = BackgroundSprite;
    }

    void Build()
    {
        // One dial without enough material is enough to stop the request, and then no amounts are
        // stored either.
        if (!Array.TrueForAll(m_dials, static dial => dial.IsenoughRes))
        {
            Notify("BUILD_RESOURCELESS_STR");
            return;
        }
        // Stored before the servers reply, so getResource returns these amounts from now on.
        foreach (var dial in m_dials) BuildManager.Instance.UpdateResourceData(dial.GetCellType(), dial.GetValue());
        BuildManager.Instance.send_robot_start_make_c2s(m_buildId, (byte)m_makerIndex, (ushort)m_dials[0].GetValue(), (ushort)m_dials[1].GetValue(), (ushort)m_dials[2].GetValue());
    }
}
