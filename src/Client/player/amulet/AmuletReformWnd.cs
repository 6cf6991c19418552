/*
 * Shows an amulet's current additional skills next to those on offer, and sends the player's
 * choice to the server. The rows are built once in onInitLoadCompleted and refilled by
 * UpdateContent, which decides by the skills stored under ITEM_ATTR_TBD_SKILLIDS whether an offer
 * is open. A paid reform leaves the window open, and the item update that follows brings the new
 * offer into view. Saving or abandoning sends a request and closes the window.
 */
using static Shared.ItemAttrKey;
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>Lets the player pay for new random skills for an amulet. Afterwards, the player accepts the new skills or keeps the old ones.</summary>
public sealed partial class AmuletReformWnd() : AmuletFramedWnd("AMULET_REFORMBTN_STR")
{
    const float EffectDelay = 0.5f;

    [Asset(PathManager.BASEAMULETSKILLCELL_PATH)] Template skillCell;
    [Node("ContentNode/previewBtn")] Node m_previewBtn;
    [Node("ContentNode/Content/amulettex")] Node amulettex;
    [Node("ContentNode/Content/NormalNode/{0..2}")] Node[] m_normalNode;
    [Node("ContentNode/Content/ReformNode")] Node m_reformNode;
    [Node("ContentNode/Content/ReformNode/{0..2}")] Node[] reformPlaces;
    [Node("ContentNode/Content/ReformNode/effect")] UIEffect m_effect;
    [Node("BottomNode/ReformBtn")] Node m_ReformBtn;
    [Node("BottomNode/ReformBtn/Label")] UILabel m_reformLb;
    [Node("BottomNode/ReformBtn/Resource/icon")] UISprite m_resourceIcon;
    [Node("BottomNode/ReformBtn/Resource/Label")] PriceLabel m_resourceLb;
    [Node("BottomNode/SaveBtn")] Node m_saveBtn;
    [Node("BottomNode/AbandonBtn")] Node m_abondonBtn;
    [Node("ResourceNode/{0,1}")] Node[] resources;

    static readonly System.Numerics.Vector3 normalposition = new(0, -196, 0), reformposition = new(-100, -196, 0);

    AmuletReformCell[] m_normallist = [], m_Reformlist = [];

    int Slot => m_data.getValueInt32(ITEM_ATTR_SLOT);

    /// <summary>Whether the player pays with an item instead of gold. The servers always use the item if the player has one.</summary>
    static bool IsPaidByItem => ItemManager.Instance.getItemNumByProto(CommonValueOf(AmuletDefance.REFORMITEMCOUNT)) > 0;

    /// <summary>
    /// The item payment costs exactly one item. Otherwise the gold price comes from
    /// amulet_common_proto, or is 0 if the entry is missing.
    /// </summary>
    static int Price => IsPaidByItem ? 1 : CommonValueOf(AmuletDefance.REFORMGOLD);

    protected override void onInitLoadCompleted() => (m_normallist, m_Reformlist) = (MakeRows(m_normalNode), MakeRows(reformPlaces));

    protected override void registEvent()
    {
        m_abondonBtn.OnClick(OnClickAbondon);
        m_saveBtn.OnClick(onClickSave);
        m_ReformBtn.OnClick(onClickReform);
        m_previewBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.AMULET_SKILL_WND, [m_data]));
        Subscribe(Event.ITEM_UPDATE, id =>
        {
            // This is how new skills appear after a reform, since AmuletManager does nothing on
            // the reform's success message. Updates of other items are ignored.
            if (id == m_data.getValueInt64(ITEM_ATTR_ID)) UpdateContent();
        });
        RefreshOnChange(UpdateExpenditure);
    }

    protected override void initWnd()
    {
        AmuletSkillWnd.ShowResources(resources);
        ShowPicture(amulettex);
        UpdateContent();
    }

    static int CommonValueOf(string id) => amulet_common_proto.Instance.Find(id)?.value ?? 0;

    AmuletReformCell[] MakeRows(Node[] slots) =>
    [
        .. slots.Select((slot, index) =>
        {
            var row = skillCell.Create(slot).Add<AmuletReformCell>();
            // The index travels through the row's skill cell to the tip, where it selects the
            // grade for the next level. Left at 0, each row would ask for the first skill's grade.
            row.setSkillStage(index);
            return row;
        }),
    ];

    void UpdateContent()
    {
        var offered = AmuletManager.SkillsOf(m_data, ITEM_ATTR_TBD_SKILLIDS);
        var isOffered = offered.Count > 0;
        // Saving, abandoning and the offered rows only make sense while an offer exists, so they
        // appear and disappear together.
        m_saveBtn.Active = m_abondonBtn.Active = m_reformNode.Active = isOffered;
        m_ReformBtn.LocalPosition = isOffered ? reformposition : normalposition;
        m_reformLb.Text = Text(isOffered ? "AMULET_REFORMBTNAGAIN_STR" : "AMULET_REFORMBTN_STR");
        ShowSkills(m_normallist, AmuletManager.SkillsOf(m_data, ITEM_ATTR_MINOR_SKILLIDS));
        // Without an offer, the reform rows keep their old content, which is not visible because
        // m_reformNode is inactive.
        if (!isOffered) return;
        DelayCall(EffectDelay, m_effect.play);
        ShowSkills(m_Reformlist, offered);
        // Runs after the skills are set, so the rows animate in with the new content. With a delay
        // of 0.1 seconds per row, they wait 0, 0.1 and 0.2 seconds.
        foreach (var (i, row) in m_Reformlist.Index()) row.UpdateMove(i);
    }

    static void ShowSkills(AmuletReformCell[] rows, List<BaseSkillData> skills)
    {
        // Zip stops at the shorter sequence, so with two skills the third row is not touched.
        foreach (var (row, skill) in rows.Zip(skills)) row.SetData(skill);
    }

    void UpdateExpenditure()
    {
        m_resourceIcon.SpriteName = ItemUtil.getSmallIconPath(IsPaidByItem ? ITEM_PROTO_ID_AMULETREFORMID : GOLD);
        // The value under REFORMITEMCOUNT is used as the proto id of the paying item, as in
        // IsPaidByItem, and not as an amount.
        m_resourceLb.Show(IsPaidByItem ? CommonValueOf(AmuletDefance.REFORMITEMCOUNT) : GOLD, Price);
    }

    void onClickReform() => DialogManager.Instance.showDialog(
        Text("AMULETPROTOINFOTIPS_STR", ItemUtil.getItemName(IsPaidByItem ? ITEM_PROTO_ID_AMULETREFORMID : GOLD), Price),
        _ => AmuletManager.Instance.send_amulet_reform_c2s(Slot));

    /// <summary>
    /// The window can close at once, because AmuletManager plays the sound and shows the notice
    /// when the server confirms.
    /// </summary>
    void onClickSave()
    {
        AmuletManager.Instance.send_amulet_save_reform_c2s(Slot);
        CloseWnd(true);
    }

    void OnClickAbondon() => DialogManager.Instance.AskBeforeLoss(Text("AMULET_ABANDON_TIPS_STR"), () =>
    {
        AmuletManager.Instance.send_amulet_abandon_reform_result_c2s(Slot);
        CloseWnd(true);
    });
}
