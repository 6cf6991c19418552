/*
 * Shows an amulet in compact form, with picture, name, main skill icon and level. initCell draws
 * everything, while an update of the same item redraws only the level.
 */
using static Shared.ItemAttrKey;

namespace Client;

[Template("Amulet/BaseAmuletCell")]
public sealed partial class BaseAmuletCell : NewQorBaseCell<ItemVo>
{
    [Node("bg")] Node m_bg;
    [Node("bg/AmuletTexture")] Node m_rolePicTexture;
    [Node("bg/NameLb")] UILabel m_nameLb;
    [Node("bg/LevelLb")] UILabel m_levelLb;
    [Node("bg/skillbg/skillicon")] UISprite m_skilliconSp;

    Action<BaseAmuletCell>? ClickAction;

    /// <summary>Sets the handler for taps. Without one, a tap shows the amulet's details.</summary>
    public void RegistFunc(Action<BaseAmuletCell> action) => ClickAction = action;

    protected override void registEvent()
    {
        m_bg.OnClick(() =>
        {
            // Checked at the time of the tap, so RegistFunc also works after the events have been
            // registered.
            if (ClickAction is not null) ClickAction(this);
            else PopWindowManager.Instance.open(WndNameDefine.AMULET_INFO_WND, [m_data]);
        });
        Subscribe(Event.ITEM_UPDATE, id =>
        {
            // An empty cell yields null here, which equals no id, so it ignores updates.
            if (m_data?.getValueInt64(ITEM_ATTR_ID) == id) ShowLevel(m_data);
        });
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        var proto = m_data.getValueInt32(ITEM_ATTR_PROTO);
        // Without a table row the picture is left as it is, and the name and icon lookups fall
        // back on their own.
        if (amulet_proto.Instance.FindById(proto) is { } row)
            m_rolePicTexture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getAmuletCodeLoadMat(row.picpath), null);
        m_nameLb.Text = AmuletManager.Instance.getAmuleteName(m_data);
        m_skilliconSp.SpriteName = AmuletManager.Instance.getAmuleteMainSkillIcon(proto);
        ShowLevel(m_data);
    }

    void ShowLevel(ItemVo amulet) => m_levelLb.Text = Text("CIRCUIT_LEVEL_STR", amulet.getValueInt32(ITEM_ATTR_LEVEL));
}
